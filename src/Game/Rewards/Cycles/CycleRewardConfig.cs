using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Rewards;

/// <summary>
/// Rewards that the player can take again and again: for nothing, for an advert or for a price, with waits in between.
/// </summary>
public sealed class CycleRewardConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The name of the cycle of rewards in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>The round of states that the cycle of rewards goes through, from the first one on.</summary>
    [Authored] public StateContainer StateContainer { get; private set; } = null!;

    /// <summary>What a cycle of rewards gives, how it looks, and whatever else features add to it.</summary>
    [Authored] public List<InfoExt> InfoExts { get; private set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in StateContainer.FindUnreached()) yield return mistake;
        foreach (var (i, state) in StateContainer.States.Index())
        {
            IEnumerable<StateData> waits = state switch
            {
                FreeStateData free => [free.CooldownState],
                ResetStateData reset => reset.AwaitStates,
                _ => [],
            };
            foreach (var strange in waits.Except(StateContainer.States))
                yield return $"{state.StateName} waits for {strange.AssetPath}, which is not in this round.";
            if (i == 0 && !StateContainer.States.Any(
                other => other != state && other.DefaultTransitions.Concat(other.AnytimeExitTransitions).Contains(state)))
                yield return $"{state.StateName} would never come again: no other state leads to it.";
            if (i > 0 && state is CycleRewardStateData { CanEntryInCompleted: false } and not ResetStateData)
                yield return $"{state.StateName} needs \"canEntryInCompleted\": else the round is stuck there after the next start of the game.";
        }
    }
}

/// <summary>Adds something to a cycle of rewards.</summary>
public abstract class InfoExt;

/// <summary>An addition to a cycle of rewards that makes a part of its own for each running cycle.</summary>
public interface ICreatableInfoExt
{
    EntityExt CreateEntityExt { get; }
}

/// <summary>How a cycle of rewards looks in one place of the interface.</summary>
public sealed class ViewInfoExt : InfoExt
{
    /// <summary>The place of the interface in which the cycle of rewards has this look; see <see cref="ViewTag"/>.</summary>
    [Authored(Words = typeof(ViewTag))] public string Tag { get; private set; } = ViewTag.Default;

    [Authored, ResourceLink(typeof(CycleRewardView))] public ResourceAssetLink ViewPrefab { get; private set; } = new();
}

/// <summary>The places that show cycles of rewards.</summary>
public static class ViewTag
{
    public const string Default = "Default";
    public const string Banner = "Banner";
}
