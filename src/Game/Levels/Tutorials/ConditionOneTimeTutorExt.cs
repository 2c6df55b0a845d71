namespace Farmstead.Levels;

/// <summary>
/// A tutorial that is done for good in the moment in which its conditions hold for the first time: whatever follows it stays
/// open.
/// </summary>
public sealed class ConditionOneTimeTutorExt : TutorialExt
{
    protected override void ApplyData(TutorialExtData data) { }

    protected override void ClearData() { }

    protected override void ActivateTutorial()
    {
        base.ActivateTutorial();
        CompleteAndHide();
    }
}
