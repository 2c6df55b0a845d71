using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Tasks;

namespace Farmstead.Cards;

/// <summary>Offers in the morning what the player has reached in a pass and not taken.</summary>
public abstract class PassMorningGift : MorningGift
{
    protected abstract BattlePass? Pass { get; }

    /// <summary>Rewards that bring the pass forward, which may reach further steps.</summary>
    protected virtual IEnumerable<CommonRewardEntity> Points => [];

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        var steps = FindReached();
        foreach (var step in steps)
        {
            // What the player lacks may have changed since the pass began.
            foreach (var gift in step.Rewards) gift.Choose();
            step.HoldFor(reader);
        }
        return Points.Concat(steps.SelectMany(static step => step.LeftRewards));
    }

    public override void Take(ResourceChangeInfo change)
    {
        var steps = FindReached();
        TakePoints(change);
        foreach (var step in steps) step.TakeUnseen(change);
    }

    protected virtual void TakePoints(ResourceChangeInfo change) { }

    private List<PassLineElement> FindReached()
    {
        if (Pass is not { } pass) return [];
        var progress = pass.SaveData.CurrentProgress.Value + Points.Sum(static points => points.Value);
        return [.. pass.Lines.Where(static line => line.IsActive.Value).SelectMany(static line => line.Elements)
            .Where(step => step.SaveData.State.Value != LineElementState.Collected && step.ProgressForOpen <= progress
                && CanBring(step.LeftRewards))];
    }
}

/// <summary>The morning gift of the village pass.</summary>
public sealed class VillageMorningGift : PassMorningGift
{
    protected override BattlePass Pass => LevelBattlePass.Instance.Pass;
}

/// <summary>The morning gift of the season, with the missions that are done.</summary>
public sealed class SeasonMorningGift : PassMorningGift
{
    protected override BattlePass? Pass => RegularBattlePass.Instance.CurrentPass.Value;

    protected override IEnumerable<CommonRewardEntity> Points =>
        DoneMissions.SelectMany(static mission => mission.UncollectedRewards);

    private static IEnumerable<DailyMissionEntity> DoneMissions => DailyMissionsManager.Instance.CurrentMissions
        .Where(static mission => mission.TaskState == TaskState.ReadyToCollect);

    protected override void TakePoints(ResourceChangeInfo change)
    {
        foreach (var mission in DoneMissions.ToArray())
            while (mission.TryCollect(change)) { }
    }
}

/// <summary>The morning gift of what was left over in a season that has ended.</summary>
public sealed class LateSeasonMorningGift : MorningGift
{
    public override bool ComesByItself => true;

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader) =>
        RegularBattlePass.Instance.LateGifts.Look() is var gifts && CanBring(gifts) ? gifts : [];

    public override void Take(ResourceChangeInfo change)
    {
        foreach (var gift in Look(new FollowPhase()).ToArray()) gift.Collect(change);
        RegularBattlePass.Instance.LateGifts.Forget();
    }
}
