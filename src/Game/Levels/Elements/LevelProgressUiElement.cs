using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows how far the stations of the level have come together.</summary>
public sealed class LevelProgressUiElement : Component, IScreenComponent
{
    [Authored] private ProgressUiElementBase _progress = null!;

    private ChangeableValue<float>? _followed;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not LevelScreenShowInfo info) return;
        _followed = info.Level.SaveData.FullProgression;
        _followed.OnValueChangedEvent += _progress.ApplyProgress;
        _progress.ApplyProgress(_followed.Value);
    }

    public void Hide()
    {
        _followed?.OnValueChangedEvent -= _progress.ApplyProgress;
        _followed = null;
    }
}
