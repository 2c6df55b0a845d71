using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>Something that is called out during a race when its moment comes.</summary>
public abstract class AnnouncerData
{
    /// <summary>What is said; one of them each time.</summary>
    [Authored(Text = true)] private List<string> _texts = [];

    public string RandomText => _texts.GetRandomElement() ?? "";

    /// <summary>Watches a race for as long as the follower does.</summary>
    /// <param name="call">Called in the moment, with the number that the texts name.</param>
    public abstract void Watch(Competition race, IFollower follower, Action<AnnouncerData, int> call);
}

/// <summary>The player falls behind.</summary>
public sealed class PlaceDownData : AnnouncerData
{
    /// <summary>It is not said again before.</summary>
    [Authored] private TimeInfo _timeBetweenShows;

    public override void Watch(Competition race, IFollower follower, Action<AnnouncerData, int> call)
    {
        var (last, next) = (race.Player.CurrentPlace.Value!.Index, DateTime.MinValue);
        follower.Hear(race.Player.CurrentPlace, place =>
        {
            var dates = CommonDateManager.Instance;
            var isWorse = place!.Index > last;
            last = place.Index;
            next = dates.LimitWait(next, _timeBetweenShows.Time);
            if (!isWorse || next > dates.Now) return;
            next = dates.Now + _timeBetweenShows.Time;
            call(this, 0);
        });
    }
}

/// <summary>The player is near the target. The texts have {0} for what is missing.</summary>
public sealed class ReachTargetData : AnnouncerData
{
    /// <summary>It is said when so much is missing.</summary>
    [Authored] private List<int> _leftCount = [];

    public override void Watch(Competition race, IFollower follower, Action<AnnouncerData, int> call) =>
        follower.Hear(race.Player.MemberData.CurrentProgress, () =>
        {
            var left = race.Info.TargetValue - race.Player.ValueProgress;
            if (_leftCount.Contains(left)) call(this, left);
        });
}

/// <summary>The player has half of what is needed.</summary>
public sealed class TargetMiddleData : AnnouncerData
{
    public override void Watch(Competition race, IFollower follower, Action<AnnouncerData, int> call)
    {
        var isSaid = IsThere();
        follower.Hear(race.Player.MemberData.CurrentProgress, () =>
        {
            if (isSaid || !IsThere()) return;
            isSaid = true;
            call(this, 0);
        });

        bool IsThere() => race.Player.ValueProgress >= race.Info.TargetValue / 2;
    }
}
