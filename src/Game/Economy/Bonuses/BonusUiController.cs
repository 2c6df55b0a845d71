using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Shows a button on the screen for the bonus that can be had now.</summary>
public sealed class BonusUiController : Component, IScreenComponent
{
    [Authored] private SceneObject _bonusRoot = null!;

    private BonusUiElement? _element;

    /// <summary>The bonus that is on its way out, and makes room for the next one.</summary>
    private BonusUiElement? _leaving;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not LevelScreenShowInfo info) return;
        SetBonus(info.BonusManager.AvailableBonus.Value, info, isAnimated: false);
        this.Hear(info.BonusManager.AvailableBonus, bonus => ChangeBonus(bonus, info));
    }

    public void Hide()
    {
        Return(ref _leaving);
        Return(ref _element);
    }

    private void ChangeBonus(AvailableBonus? bonus, LevelScreenShowInfo info)
    {
        Return(ref _leaving);
        (_leaving, _element) = (_element, null);
        if (_leaving is null) SetBonus(bonus, info, isAnimated: true);
        else _leaving.AnimateHide(() =>
        {
            Return(ref _leaving);
            SetBonus(bonus, info, isAnimated: true);
        });
    }

    private void SetBonus(AvailableBonus? bonus, LevelScreenShowInfo info, bool isAnimated)
    {
        if (bonus is null) return;
        info.Level.ShowLimitedOffer(bonus.Config.AnalyticsName);
        _element = PoolUtils.GetFromPool(bonus.Config.IngameUiElement, _bonusRoot);
        _element.Initialize(bonus, VisualRoot, () => ScreensManager.Instance.ShowPopup<BonusPopupBase>(
            bonus.Config.Popup, new BonusPopupShowInfo { Bonus = bonus, BonusManager = info.BonusManager }), isAnimated);
    }

    private static void Return(ref BonusUiElement? element)
    {
        if (element is null) return;
        element.Dispose();
        PoolUtils.ReturnObject(element);
        element = null;
    }
}

/// <summary>The button of a bonus. A ring runs out with its time, and near the end it hurries.</summary>
public sealed class BonusUiElement : Component, IFollower
{
    [Authored] private Image _sprite = null!;
    [Authored] private Image _progress = null!;
    [Authored] private Button _button = null!;

    /// <summary>The animation with which a bonus comes onto the screen and leaves it.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHide = new();

    /// <summary>Plays near the end of the bonus's time.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _finalIdleAnimation = new();

    /// <summary>Shows and hides the smaller parts of a bonus's button together with it.</summary>
    [Authored] private ScreenComponentCaller _screenComponentCaller = new();

    private bool _isFinal;

    public void Initialize(AvailableBonus bonus, ICanvasVisual screen, Action clickCallback, bool isAnimated)
    {
        _isFinal = false;
        _showHide.Create();
        _finalIdleAnimation.Create();
        _showHide.Show(isForce: !isAnimated);
        _sprite.Sprite = bonus.Config.Icon;
        _screenComponentCaller.ShowFor(this, Object, screen);
        this.Hear(_button, clickCallback);
        this.Follow(bonus.TimeLeft, timeLeft => Refresh(bonus, timeLeft));
    }

    /// <summary>
    /// Takes the bonus's button off the screen. It can no longer be pressed, and the callback runs when it is gone.
    /// </summary>
    public void AnimateHide(Action callback)
    {
        this.StopFollowing();
        _finalIdleAnimation.Close();
        _showHide.Hide(callback);
    }

    public void Dispose()
    {
        this.StopFollowing();
        _showHide.Close();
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
