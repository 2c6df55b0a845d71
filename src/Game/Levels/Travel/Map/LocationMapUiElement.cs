using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>How far the player has come, seen from one level on the map.</summary>
/// <param name="CanShowCurrent">The map marks where the player is.</param>
/// <param name="IsEnabled">Whether the player has been in the level, or may go there now.</param>
/// <param name="Index">The level's place within the location.</param>
/// <param name="SignShift">How much further from the road, and higher, the sign stands than others.</param>
public readonly record struct LocationMapUiInfo(
    CommonLevelInfo LevelInfo, bool IsCurrent, bool IsComplete, bool IsLocked, bool IsNextLevel, bool CanShowCurrent,
    bool IsEnabled, int Index, Vector2 SignShift);

/// <summary>A level on the map.</summary>
public sealed class LocationMapUiElement : Component
{
    [Authored] private TextUniversal? _levelName;

    /// <summary>The level's number, such as 1-2. Other texts of the same group show it as well.</summary>
    [Authored] private TextUniversal? _levelNumber;

    /// <summary>Answers a press with the level's name once the player has come there, or where a sign says that, with how it stands there.</summary>
    [Authored] private ClosedButton? _nameButton;

    /// <summary>The answer of the level in which the player is.</summary>
    [Authored(Text = true)] private string _hereText = "";

    /// <summary>The answer of a level that the player has finished.</summary>
    [Authored(Text = true)] private string _doneText = "";

    /// <summary>What marks the level on the map while the player is there.</summary>
    [Authored] private SwitchableUiElementBase? _currentSwitcher;

    /// <summary>What stands on the road; left out, the own rectangle.</summary>
    [Authored] private Rectangle? _rectTransform;

    /// <summary>The level's own picture.</summary>
    [Authored] private SwitchableUiImageElement? _switchableUiImage;

    /// <summary>What marks the level on the map once the player has come there.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    /// <summary>What marks the level on the map when everything is done there.</summary>
    [Authored] private SwitchableUiElementBase? _completeSwitchable;

    /// <summary>Plays when the level opens.</summary>
    [Authored] private DynamicUiElement? _dynamic;

    /// <summary>Plays when the map has come here.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _focusAnimation = new();

    [Authored] private Rectangle? _scalingRoot;

    [Authored] private Rectangle? _nameRoot;

    /// <summary>The sign with the level's name. It stands on the outer side of the road, where that bends.</summary>
    [Authored] private Rectangle? _sign;

    /// <summary>How far beside the level the sign begins.</summary>
    [Authored] private float _signDistance;

    [Authored] private ElementInfo _completeInfo = new();
    [Authored] private ElementInfo _currentInfo = new();
    [Authored] private ElementInfo _lockedInfo = new();
    [Authored] private ElementInfo _nextInfo = new();

    [Authored] private ScreenComponentCaller _caller = new();

    private LocationMapUiInfo _info;

    public CommonLevelInfo? LevelInfo => _info.LevelInfo;

    public bool IsCurrent => _info.IsCurrent;

    public int Index => _info.Index;

    public Rectangle Rect => _rectTransform ?? Rectangle;

    public void Initialize(LocationMapUiInfo info, ICanvasVisual visualRoot)
    {
        _info = info;
        _caller.Root ??= Object;
        _caller.Show(visualRoot);
        if (info.LevelInfo.GetInfoImpl<LocalLevelInfoImpl>() is { } level)
        {
            _switchableUiImage?.SetupEnabledSprite(level.Icon);
            _levelName?.SetText(level.Name, true);
            _nameButton?.Words = _sign is not { Object.Active: true } ? level.Name : info.IsComplete ? _doneText : _hereText;
            _levelNumber?.SetText(level.LevelNumberText, false);
        }
        _currentSwitcher?.SwitchActivity(false);
        _switchable?.SwitchActivity(info.IsEnabled);
        _switchableUiImage?.SwitchActivity(info.IsEnabled);
        _completeSwitchable?.SwitchActivity(info.IsComplete);

        var look = info switch
        {
            { IsComplete: true } => _completeInfo,
            { IsLocked: true } => _lockedInfo,
            { IsNextLevel: true } => _nextInfo,
            _ => _currentInfo,
        };
        _scalingRoot?.LocalScale = new Vector3(look.IconScale);
        _nameRoot?.AnchoredPosition = look.NamePosition;
        if (_sign is not null) PutBesideRoad(_sign);
    }

    /// <summary>Called when the map has come here.</summary>
    public void Focus()
    {
        _currentSwitcher?.SwitchActivity(_info is { CanShowCurrent: true, IsCurrent: true });
        _focusAnimation.Show();
    }

    /// <summary>Shows that everything is done in the level, which the player is just leaving.</summary>
    public void Complete() => _completeSwitchable?.SwitchActivity(true);

    /// <summary>Lets the level open, and calls back.</summary>
    public void AnimationEnable(Action? callback)
    {
        _switchable?.SwitchActivity(true);
        if (_dynamic is null) callback?.Invoke();
        else _dynamic.StartAnimation(AnimationTargetValueType.Start, AnimationTargetValueType.Target, callback);
    }

    public void Dispose()
    {
        _caller.Hide();
        _focusAnimation.Close();
        _dynamic?.StopAnimating(true);
        _info = default;
    }

    private void PutBesideRoad(Rectangle sign)
    {
        var isLeft = Rect.AnchoredPosition.X < 0;
        var distance = _signDistance + _info.SignShift.X;
        sign.Pivot = new Vector2(isLeft ? 1 : 0, 0.5f);
        sign.AnchoredPosition = new Vector2(isLeft ? -distance : distance, _info.SignShift.Y);
    }

    protected override void OnCreated()
    {
        _dynamic?.Setup();
        _focusAnimation.Create();
    }

    /// <summary>How a level looks on the map in one state.</summary>
    [Authored]
    public sealed class ElementInfo
    {
        public float IconScale { get; set; } = 1;

        public Vector2 NamePosition { get; set; }
    }
}
