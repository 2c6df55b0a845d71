using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>Something that is called out during a race when its moment comes.</summary>
public abstract class AnnouncerData
{
    /// <summary>
    /// Sentences for this moment of the race, one of them each time: {0} is the number that they name, {1} the rival who has that
    /// many, and {2} how many win.
    /// </summary>
    [Authored(Text = true)] private List<string> _texts = [];

    /// <summary>
    /// The picture beside a sentence that is called out, so that one knows at a glance what it is about; left out, the race's
    /// catch.
    /// </summary>
    [Authored] public Sprite? Picture { get; private set; }

    public string RandomText => _texts.GetRandomElement() ?? "";

    /// <summary>
    /// Watches a race for the moment at which something is to be called out, until whoever asked for that ends.
    /// </summary>
    /// <param name="call">Called in the moment.</param>
    public abstract void Watch(Competition race, IFollower follower, Action<AnnouncerCall> call);
}

/// <summary>A sentence about the race to call out, which may have to wait until the player can see it.</summary>
/// <param name="Number">What the texts name, as it is by then; none when it is no longer so.</param>
/// <param name="Who">The rival of whom the texts speak, if they do.</param>
public sealed record AnnouncerCall(AnnouncerData Data, Func<int?> Number, Member? Who = null)
{
    /// <summary>The same each time that it is called out, so that it is not taken for something new.</summary>
    public string Words { get; } = Data.RandomText;

    /// <summary>For how many seconds the player has seen it so far.</summary>
    public double SeenFor { get; set; }
}

/// <summary>The player falls behind.</summary>
public sealed class PlaceDownData : AnnouncerData
{
    /// <summary>The shortest time between two calls of the race's announcer that the player has fallen behind.</summary>
    [Authored(Needed = true)] private TimeInfo _timeBetweenShows;

    public override void Watch(Competition race, IFollower follower, Action<AnnouncerCall> call)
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
            call(new AnnouncerCall(this, () => race.Player.CurrentPlace.Value!.Index >= place.Index ? 0 : null));
        });
    }
}

/// <summary>The player is near the race's target. The texts have {0} for what is missing.</summary>
public sealed class ReachTargetData : AnnouncerData
{
    /// <summary>The numbers of missing fish at which it is called out that the player is near the race's target.</summary>
    [Authored(Needed = true)] private List<int> _leftCount = [];

    public override void Watch(Competition race, IFollower follower, Action<AnnouncerCall> call)
    {
        follower.Hear(race.Player.MemberData.CurrentProgress, () =>
        {
            // A short race begins with as few missing fish as a long one ends with.
            if (_leftCount.Contains(Left()) && Left() <= race.Info.TargetValue / 2)
                call(new AnnouncerCall(this, () => Left() > 0 ? Left() : null));
        });

        int Left() => race.Info.TargetValue - race.Player.ValueProgress;
    }
}

/// <summary>The rival who is furthest needs only a few more to win.</summary>
public sealed class RivalNearData : AnnouncerData
{
    /// <summary>The numbers of missing fish at which it is called out that a rival is near the race's target.</summary>
    [Authored(Needed = true)] private List<int> _leftCount = [];

    public override void Watch(Competition race, IFollower follower, Action<AnnouncerCall> call)
    {
        foreach (var rival in race.OpponentMembers)
        {
            follower.Hear(rival.MemberData.CurrentProgress, () =>
            {
                if (_leftCount.Contains(race.Info.TargetValue - rival.ValueProgress)) call(new AnnouncerCall(this, Count, rival));
            });

            int? Count() => rival == race.FirstRival && rival.ValueProgress < race.Info.TargetValue ? rival.ValueProgress : null;
        }
    }
}

/// <summary>The player has half of what is needed to win.</summary>
public sealed class TargetMiddleData : AnnouncerData
{
    /// <summary>From this share of the race's target on, it is too late to call out that the player has half of it.</summary>
    private const double NoLongerHalf = 0.6;

    public override void Watch(Competition race, IFollower follower, Action<AnnouncerCall> call)
    {
        var isSaid = IsThere();
        follower.Hear(race.Player.MemberData.CurrentProgress, () =>
        {
            if (isSaid || !IsThere()) return;
            isSaid = true;
            call(new AnnouncerCall(this, () => race.Player.ValueProgress < race.Info.TargetValue * NoLongerHalf ? 0 : null));
        });

        bool IsThere() => race.Player.ValueProgress >= race.Info.TargetValue / 2;
    }
}
