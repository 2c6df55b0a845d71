using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Says for a moment what a feature is good for that has just opened.</summary>
public sealed class FeatureNews : Component, IScreenComponent
{
    [Authored(Own = true)] private NewsPlate _plate = null!;

    [Authored] private TextUniversal _words = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var doors = FeatureDoorsManager.Instance;
        doors.OnPresented += Tell;
        this.AtEnd(() => doors.OnPresented -= Tell);
    }

    private void Tell(FeatureDoor door)
    {
        if (door.News.Length == 0) return;
        _words.SetText(door.News, true);
        _plate.Tell();
    }
}
