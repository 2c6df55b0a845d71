using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows how far the stations of the level have come together.</summary>
public sealed class LevelProgressUiElement : Component, IScreenComponent
{
    [Authored] private ProgressUiElementBase _progress = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is LevelScreenShowInfo info)
            this.Follow(info.Level.SaveData.FullProgression, _progress.ApplyProgress);
    }
}
