using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A plate that is shown for a while whenever there is news, so that the level's screen is calm otherwise.</summary>
public sealed class NewsPlate : Component, IScreenComponent
{
    [Authored] private SwitchableUiElementBase _switcher = null!;

    /// <summary>
    /// For how many seconds the player sees the plate with news on the farm after the last news. Time with a popup open does
    /// not count.
    /// </summary>
    [Authored] private int _seconds = 10;

    private int _left;
    private bool _isStaying;

    /// <summary>Whether a popup lies over the level. The plate would stick out behind it, and comes again afterwards.</summary>
    private bool _isCovered;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public ChangeableValue<bool> IsTelling { get; } = new();

    /// <summary>Whether the plate is seen for as long as its news goes on, also when it has told the latest.</summary>
    public bool IsStaying
    {
        get => _isStaying;
        set
        {
            if (value == _isStaying) return;
            _isStaying = value;
            Refresh();
        }
    }

    public void Show()
    {
        this.EverySecond(Pass);
        var speakers = ToastManager.Instance.OtherSpeakers;
        Func<bool> speaks = () => IsTelling.Value;
        speakers.Add(speaks);
        this.AtEnd(() => speakers.Remove(speaks));
        Refresh();
    }

    /// <summary>Shows the plate with the latest news for its usual time.</summary>
    public void Tell()
    {
        _left = _seconds;
        Refresh();
    }

    /// <summary>Hides the plate with a piece of news before its time is over.</summary>
    public void End()
    {
        _left = 0;
        Refresh();
    }

    protected override void OnUpdate()
    {
        if (ScreensManager.Instance.IsScreenCovered == _isCovered) return;
        _isCovered = !_isCovered;
        Refresh();
    }

    private void Pass()
    {
        if (_left == 0 || _isCovered) return;
        _left--;
        Refresh();
    }

    private void Refresh()
    {
        IsTelling.Value = _left > 0;
        _switcher.SwitchActivity((IsTelling.Value || _isStaying) && !_isCovered);
    }
}
