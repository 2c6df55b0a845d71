using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.DebugMenu;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Services;

namespace Farmstead.Start;

/// <summary>
/// Makes the game one in which there is much to show: later, further on, and without lessons or offers that interrupt.
/// </summary>
public sealed class TovraDemoCheatImpl : CheatImpl
{
    /// <summary>How often each offer counts as already seen in the demo: more often than any offer is shown.</summary>
    private const int SeenEnough = 999;

    /// <summary>How far the demo moves the game's clock.</summary>
    [Authored] private TimeInfo _demoTime;

    /// <summary>Special offers of the game that count as already seen in the demo.</summary>
    [Authored] private List<OffersListContainer> _offersContainer = [];

    /// <summary>The level in which the demo begins. Those before it count as finished.</summary>
    [Authored, WonLevels] private int _demoLevel;

    public override void ActivateCheat() => Prepare().Forget();

    private async Task Prepare()
    {
        try
        {
            CommonDateManager.Instance.AddDebugTime(_demoTime.Time);
            var provider = LevelsManager.Instance.MainProvider;
            (provider as LocalLevelProvider)?.TutorialController?.CompleteAll();
            if (provider.Save.CompletedLevelsCount.Value < _demoLevel) await GoOn(provider);
            if (MissionsMarathonManager.Instance.Entity.Value is { State.Value: MarathonEntityState.Locked } marathon)
                marathon.SaveData.FinishTime = CommonDateManager.Instance.Now;
            foreach (var config in _offersContainer.SelectMany(static list => list.Offers))
            {
                var offer = OffersManager.Instance.GetOfferByConfig(config);
                offer.SaveData.ShowsCount = SeenEnough;
                offer.MarkShowed();
            }
        }
        catch (Exception failure)
        {
            Log.Error(failure, "Preparing a demonstration");
        }
    }

    private async Task GoOn(LevelProvider provider)
    {
        if (provider.Config.LevelInfoByNumber(_demoLevel + 1) is not ({ } level, { } location)) return;
        await LevelDebugging.GoTo(level, location);
        provider.GetCurrentLevel<Level>()?.Complete();
    }
}
