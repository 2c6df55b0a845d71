using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A mark that stays on the screen once the village has held its celebration for the player.</summary>
public sealed class CelebrationMark : Component, IScreenComponent
{
    [Authored] private SceneObject _mark = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _mark.Active = LevelsManager.Instance.MainProvider.Save.IsCelebrated;
}
