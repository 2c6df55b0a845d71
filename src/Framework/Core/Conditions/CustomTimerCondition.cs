using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Holds once a given time has passed since the condition was made.</summary>
public sealed class CustomTimerCondition(TimeSpan targetDuration) : OneCommonConditionBase
{
    private DateTime _end = CommonDateManager.Instance.Now + targetDuration;

    public override IConditionController ConditionController => MainGameBehaviour.Instance;

    protected override bool IsSuccessImpl
    {
        get
        {
            _end = CommonDateManager.Instance.LimitWait(_end, targetDuration);
            return CommonDateManager.Instance.Now >= _end;
        }
    }
}
