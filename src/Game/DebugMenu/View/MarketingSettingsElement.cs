using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>A canvas that no screen owns: its widgets live while it is switched on.</summary>
public class OwnCanvasVisual : Component, ICanvasVisual, IPlacement, IFollower
{
    /// <summary>Finds the widgets on the canvas, and shows and hides them together with it.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    public CanvasVisualAnalyticsData CanvasAnalyticsData => new(Placement, "");

    public Component CanvasBehaviour => this;

    public ScreenComponentCaller ComponentCaller => _caller;

    public CanvasVisualShowInfo? ShowData { get; private set; }

    public string Placement
    {
        get => MarketingBuilder.MarketingKey;
        set { }
    }

    protected override void OnEnabled()
    {
        ShowData = new CanvasVisualShowInfo();
        _caller.ShowFor(this, Object, this);
    }

    protected override void OnDisabled() => this.StopFollowing();
}

/// <summary>The list of the debug menu.</summary>
public sealed class MarketingSettingsElement : OwnCanvasVisual
{
    [Authored] private Button _closeButton = null!;

    public event Action? OnClose;

    public void SwitchActivity(bool isActive) => Object.Active = isActive;

    protected override void OnEnabled()
    {
        this.Hear(_closeButton, () => OnClose?.Invoke());
        base.OnEnabled();
    }
}
