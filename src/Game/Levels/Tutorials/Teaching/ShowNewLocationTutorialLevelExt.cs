/*
 * Points at the button to other levels as its single step, and completes the lesson when that
 * button is clicked.
 */
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Shows where the way to a new location begins.</summary>
public sealed class ShowNewLocationTutorialLevelExt : RoadTutorialExt
{
    protected override void SubscribeShowed()
    {
        // Has to run first, since the base call fills LocationButton.
        base.SubscribeShowed();
        if (LocationButton is not { } button) return;
        button.OnClickedEvent += CompleteAndHide;
        this.AtEnd(() => button.OnClickedEvent -= CompleteAndHide);
    }

    protected override void CalculateStep() => SetStep(0);

    protected override void RefreshTutorialInfoImpl()
    {
        if (LocationButton is not null) PointAtWidget(0, LocationButton);
    }
}
