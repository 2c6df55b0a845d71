using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Has a button on the screen for the bonus that can be had now.</summary>
public sealed class BonusUiController : Component, IScreenComponent
{
    [Authored] private SceneObject _bonusRoot = null!;

    private BonusUiElement? _element;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is LevelScreenShowInfo info)
            this.Follow(info.BonusManager.AvailableBonus, bonus => SetBonus(bonus, info));
    }

    public void Hide() => ReturnElement();

    private void SetBonus(AvailableBonus? bonus, LevelScreenShowInfo info)
    {
        ReturnElement();
        if (bonus is null) return;
        info.Level.ShowLimitedOffer(bonus.Config.AnalyticsName);
        _element = PoolUtils.GetFromPool(bonus.Config.IngameUiElement, _bonusRoot);
        _element.Initialize(bonus, () => ScreensManager.Instance.ShowPopup<BonusPopupBase>(
            bonus.Config.Popup, new BonusPopupShowInfo { Bonus = bonus.Config, BonusManager = info.BonusManager }));
    }

    private void ReturnElement()
    {
        if (_element is null) return;
        _element.Dispose();
        PoolUtils.ReturnObject(_element);
        _element = null;
    }
}

/// <summary>The button of a bonus. A ring runs out with its time, and near the end it hurries.</summary>
public sealed class BonusUiElement : Component, IFollower
{
    [Authored] private Image _sprite = null!;
    [Authored] private Image _progress = null!;
    [Authored] private Button _button = null!;

    /// <summary>Plays near the end.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _finalIdleAnimation = new();

    private bool _isFinal;

    public void Initialize(AvailableBonus bonus, Action clickCallback)
    {
        _isFinal = false;
        _finalIdleAnimation.Create();
        _sprite.Sprite = bonus.Config.Icon;
        this.Hear(_button, clickCallback);
        this.Follow(bonus.TimeLeft, timeLeft => Refresh(bonus, timeLeft));
    }

    public void Dispose()
    {
        this.StopFollowing();
        _finalIdleAnimation.Close();
    }

    private void Refresh(AvailableBonus bonus, float timeLeft)
    {
        _progress.Amount = bonus.TimerRatio;
        if (_isFinal || timeLeft >= bonus.Config.StartFinalAnimationTimeLeft) return;
        _isFinal = true;
        if (_finalIdleAnimation.IsValid) _finalIdleAnimation.Show(null);
    }
}
