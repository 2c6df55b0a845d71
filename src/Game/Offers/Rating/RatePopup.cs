using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Offers;

public sealed class RatePopupShowInfo : PopupShowInfo
{
    /// <summary>Why the player was asked how they like the game, for the statistics.</summary>
    public string ShowReason { get; init; } = "";
}

/// <summary>A popup in which the player gives the game one to five stars.</summary>
public sealed class RatePopup : PopupBase
{
    [Authored] private RateStarUiElement _starTemplate = null!;
    [Authored] private SceneObject _starRoot = null!;
    [Authored] private int _starsCount = 5;

    /// <summary>How many stars are chosen when the popup opens.</summary>
    [Authored] private int _startSelectedStar;

    /// <summary>How many stars it takes for the player to be led to the game's page.</summary>
    [Authored] private int _minStarsCountToCompleteRate = 5;

    /// <summary>What the popup shows once a star is chosen.</summary>
    [Authored] private ObjectsSwitcher _rateSwitcher = new();

    /// <summary>The button that ends the question.</summary>
    [Authored] private Button _rateButton = null!;

    /// <summary>The button for players who would rather not choose any star: it shows something else.</summary>
    [Authored] private Button? _notRateButton;

    /// <summary>The part of the popup that is shown to players who give few stars.</summary>
    [Authored] private CanvasGroup? _notRatedCanvasGroup;

    /// <summary>Seconds in which the part for players who give few stars appears.</summary>
    [Authored] private float _timeToShowNotRated;

    /// <summary>Parts of the popup that react to the chosen star.</summary>
    [Authored] private List<RatePopupExt> _exts = [];

    /// <summary>Plays whenever a star is pressed.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _starClickAnimation = new();

    private readonly List<RateStarUiElement> _stars = [];
    private Tween? _notRatedFade;
    private string _showReason = "";
    private int _currentRate;

    /// <summary>Whether a star is chosen.</summary>
    public bool IsRated => _currentRate > 0;

    public override void Create()
    {
        base.Create();
        _starClickAnimation.Create();
        foreach (var ext in _exts) ext.Create(this);
        for (var i = 0; i < _starsCount; i++)
        {
            var (star, rate) = (_starTemplate.Instantiate(_starRoot), i + 1);
            star.OnStarClicked += () =>
            {
                Select(rate);
                _starClickAnimation.Show();
            };
            _stars.Add(star);
        }
    }

    protected override void ShowImpl()
    {
        _showReason = (ShowData as RatePopupShowInfo)?.ShowReason ?? "";
        RateManager.Instance.RememberShow();
        foreach (var star in _stars) star.Initialize(this);
        this.Hear(_rateButton, Answer);
        _notRatedCanvasGroup?.Alpha = 0;
        this.Hear(_notRateButton, () => _notRatedFade ??= _notRatedCanvasGroup?.FadeTo(1, _timeToShowNotRated));
        foreach (var ext in _exts) ext.Initialize();
        Select(Math.Min(_startSelectedStar, _stars.Count));
    }

    protected override void HideImpl()
    {
        foreach (var ext in _exts) ext.Dispose();
        foreach (var star in _stars) star.Dispose();
        _notRatedFade?.Kill();
        _notRatedFade = null;
        _starClickAnimation.Close();
    }

    /// <summary>Who has chosen stars has answered, also without the button.</summary>
    protected override void CloseButtonClicked()
    {
        RateManager.Instance.InvokeRateEvent(IsRated ? _currentRate : AnalyticsKeys.RateUs.CloseMark, _showReason);
        if (IsRated) RateManager.Instance.RememberRate();
    }

    private void Select(int rate)
    {
        _currentRate = rate;
        _rateSwitcher.SwitchActivity(IsRated);
        for (var i = 0; i < _stars.Count; i++) _stars[i].Refresh(i < rate);
        foreach (var ext in _exts) ext.ApplyRateSelect(rate - 1);
    }

    private void Answer()
    {
        if (!IsRated) return;
        RateManager.Instance.InvokeRateEvent(_currentRate, _showReason);
        if (_currentRate < _minStarsCountToCompleteRate) RateManager.Instance.RememberRate();
        else RateManager.Instance.TryRateApp(force: true);
        ClosePopup();
    }
}

/// <summary>One of the stars that the player can give the game.</summary>
public sealed class RateStarUiElement : Component, IFollower
{
    [Authored] private Button _startButton = null!;
    [Authored] private Image _picture = null!;
    [Authored] private Sprite _enableStarSprite = null!;
    [Authored] private Sprite _disableStarSprite = null!;

    /// <summary>Plays when the star lights up.</summary>
    [Authored] private DynamicUiElementsSequence? _lighting;

    [Authored] private ScreenComponentCaller _componentCaller = new();

    private bool _isLit;

    public event Action? OnStarClicked;

    public void Initialize(ICanvasVisual popup)
    {
        _componentCaller.ShowFor(this, Object, popup);
        this.Hear(_startButton, () => OnStarClicked?.Invoke());
    }

    public void Dispose() => this.StopFollowing();

    public void Refresh(bool isLit)
    {
        _picture.Sprite = isLit ? _enableStarSprite : _disableStarSprite;
        if (isLit && !_isLit) _lighting?.AnimateShow();
        _isLit = isLit;
    }
}

/// <summary>An extension of the popup in which players rate the game; it answers to the chosen star.</summary>
public abstract class RatePopupExt : OwnedPart<RatePopup>
{
    /// <param name="index">The chosen star, from 0; -1 while none is chosen.</param>
    public abstract void ApplyRateSelect(int index);
}

/// <summary>Tells an animator which star was chosen, so that a figure is glad or sorry.</summary>
public sealed class AnimatorReactionRatePopupExt : RatePopupExt
{
    private static readonly int RateStarIndex = Animator.IdOf("RateStarIndex");

    [Authored] private Animator _animator = null!;

    public override void ApplyRateSelect(int index) => _animator.SetInteger(RateStarIndex, index);
}

/// <summary>Shows other objects for each star that can be chosen in the window where players rate the game.</summary>
public sealed class SwitchStateRatePopupExt : RatePopupExt
{
    [Authored] private SwitcherValueContainer<int> _states = new();

    public override void ApplyRateSelect(int index) => _states.ApplyState(index);
}

/// <summary>Shows another picture for each star that the player can choose when rating the game.</summary>
public sealed class SwitchableReactionRatePopupExt : RatePopupExt
{
    [Authored] private ValueContainer<Sprite, int> _rateStateInfos = new();
    [Authored] private Image _rateVisualImage = null!;

    public override void ApplyRateSelect(int index)
    {
        if (_rateStateInfos.TryGetValue(index, out var picture)) _rateVisualImage.Sprite = picture;
    }
}
