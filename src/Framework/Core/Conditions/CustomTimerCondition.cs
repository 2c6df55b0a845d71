using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Holds once so much time has passed since it was made.</summary>
public sealed class CustomTimerCondition(TimeSpan targetDuration) : OneCommonConditionBase
{
    private readonly DateTime _startTime = CommonDateManager.Instance.Now;

    public override IConditionController ConditionController => MainGameBehaviour.Instance;

    protected override bool IsSuccessImpl => CommonDateManager.Instance.Now - _startTime >= targetDuration;
}
