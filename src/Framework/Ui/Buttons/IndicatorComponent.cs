using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A dot or badge that says that something waits.</summary>
public sealed class IndicatorComponent : Component, IFollower
{
    /// <summary>Objects that are there while something waits behind the button, and others while nothing does.</summary>
    [Authored] private ObjectsSwitcher _indicatorSwitcher = new();

    /// <summary>Shows and hides the news mark on a button.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _indicatorAnimation = new();

    private bool _isInitialized;
    private bool _isHeldBack;

    /// <summary>
    /// Whether the news mark is for something that the player owns already: then it stays on and takes no turns with other
    /// marks.
    /// </summary>
    [Authored] public bool IsLasting { get; set; }

    /// <summary>
    /// Whether the news mark, once it has its turn, stays until the player has pressed the button: what lies there is worth it.
    /// </summary>
    [Authored] public bool StaysUntilPressed { get; private set; }

    /// <summary>Something waits behind the button, so its dot is on.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>The dot is not seen while other buttons have their turn.</summary>
    public bool IsHeldBack
    {
        get => _isHeldBack;
        set
        {
            if (value == _isHeldBack) return;
            _isHeldBack = value;
            if (IsNotification.Value) Apply(true);
        }
    }

    /// <summary>Lets the dot follow its value from now on.</summary>
    public void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        this.Follow(IsNotification, Apply);
    }

    public void Dispose()
    {
        if (!_isInitialized) return;
        _isInitialized = false;
        this.StopFollowing();
        _indicatorAnimation.Close();
    }

    /// <summary>Lets the dot show whether something waits, also while it follows no value.</summary>
    public void SetNotification(bool isNotification)
    {
        IsNotification.Value = isNotification;
        if (!_isInitialized) Apply(isNotification);
    }

    protected override void OnCreated() => _indicatorAnimation.Create();

    private void Apply(bool isNotification)
    {
        var isSeen = isNotification && !IsHeldBack;
        if (isSeen) _indicatorAnimation.Show();
        else _indicatorAnimation.Hide();
        _indicatorSwitcher.SwitchActivity(isSeen);
    }
}

/// <summary>Lets the dot follow its value while the screen is shown.</summary>
public sealed class IndicatorComponentScreenElement : Component, IScreenComponent
{
    /// <summary>The sign for news; left out, the one on this same object.</summary>
    [Authored] private IndicatorComponent? _indicatorComponent;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => (_indicatorComponent ??= Get<IndicatorComponent>())?.Initialize();

    public void Hide() => _indicatorComponent?.Dispose();
}

/// <summary>Switches the dot on whenever the screen is shown.</summary>
public sealed class AutoPlayIndicatorComponent : Component, IScreenComponent
{
    /// <summary>The notification mark that moves; left out, the indicator's own object.</summary>
    [Authored] private IndicatorComponent? _indicator;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if ((_indicator ??= Get<IndicatorComponent>()) is { } indicator) indicator.IsNotification.Value = true;
    }
}

/// <summary>A button with such a dot.</summary>
public class IndicatorUiButton : ButtonBase
{
    [Authored] private IndicatorComponent? _indicatorComponent;

    protected void SetIndicatorValue(bool isNotification)
    {
        if (_indicatorComponent is not null) _indicatorComponent.IsNotification.Value = isNotification;
    }
}
