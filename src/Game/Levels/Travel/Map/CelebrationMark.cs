using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A mark which shows for good that the village has celebrated the player.</summary>
public sealed class CelebrationMark : Component, IScreenComponent
{
    [Authored] private SceneObject _mark = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _mark.Active = LevelsManager.Instance.MainProvider.Save.IsCelebrated;
}
