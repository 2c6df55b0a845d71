using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>Lets the player earn pieces of a kind of clothing step by step, one after another.</summary>
public sealed class OneProgressHandlerConfigExt : SkinHandlerConfigExt, ICreateHandlerExt
{
    /// <summary>The pieces that are earned before all others.</summary>
    [Authored] public List<RewardSO> FirstPriorityProgressSkins { get; private set; } = [];

    [Authored] public List<RewardSO> AvailableProgressSkins { get; private set; } = [];

    public SkinHandlerExt CreateExt => new OneProgressSkinHandlerExt(this);

    public override IEnumerable<string> FindMistakes() => FirstPriorityProgressSkins.Concat(AvailableProgressSkins)
        .Where(static reward => reward is not ISkinReward).Select(static reward => $"{reward.FileName} cannot be worn.");
}

/// <summary>Keeps which piece of clothing is being earned, and how much of it.</summary>
public sealed class OneProgressSkinHandlerExt(OneProgressHandlerConfigExt config) : SkinHandlerExt
{
    /// <summary>The progress at which a piece is complete.</summary>
    public const int TargetValue = 100;

    private const string DefaultSkinsListKey = "default";

    private List<RewardSO> _first = config.FirstPriorityProgressSkins;
    private List<RewardSO> _available = config.AvailableProgressSkins;

    /// <summary>The list from which pieces are earned just now.</summary>
    public string CurrentListKey { get; private set; } = DefaultSkinsListKey;

    public int CurrentValue => Save.CurrentProgress.Value;

    public bool IsComplete => CurrentValue >= TargetValue;

    /// <summary>Whether another piece could be earned in place of the present one.</summary>
    public bool HasOther => _first.Concat(_available).Distinct().Count(SkinUtils.IsMissing) > 1;

    private ProgressHandlerSaveData Save => Handler.ProgressSaveData;

    /// <summary>The piece that is being earned; none when the player has all of them.</summary>
    public ISkinReward? GetProgressSkin()
    {
        var current = _first.Concat(_available)
            .FirstOrDefault(reward => reward.Id == Save.LastProgressRewardId);
        return current is not null && SkinUtils.IsMissing(current) ? (ISkinReward)current : RefreshProgressSkin();
    }

    /// <summary>
    /// Lets other pieces be earned for a while, such as those of a festival. What was begun before is given up for them.
    /// </summary>
    public void SetupSkinsLists(List<RewardSO> first, List<RewardSO> available, string key) =>
        (_first, _available, CurrentListKey) = (first, available, key);

    /// <summary>Goes back to the usual pieces.</summary>
    public void ResetSkinsLists() =>
        SetupSkinsLists(config.FirstPriorityProgressSkins, config.AvailableProgressSkins, DefaultSkinsListKey);

    public void AddProgress(int points) => Save.CurrentProgress.Value += points;

    /// <summary>Takes over the steps of another kind, whose last piece came from elsewhere meanwhile.</summary>
    public void TakeOver(OneProgressSkinHandlerExt other)
    {
        AddProgress(other.CurrentValue);
        other.AddProgress(-other.CurrentValue);
    }

    /// <summary>Gives a whole piece to a player who quit before taking it: it was earned all the same.</summary>
    public void CollectWholePiece()
    {
        if (!IsComplete || GetProgressSkin() is not { } reward) return;
        reward.LockedData.Collect(new ResourceChangeInfo("start"));
        ResetProgressSkin();
    }

    /// <summary>Begins the next piece.</summary>
    public void ResetProgressSkin()
    {
        Save.CurrentProgress.Value = 0;
        RefreshProgressSkin();
    }

    /// <summary>Chooses another piece than the last, as long as there is one in either list.</summary>
    private ISkinReward? RefreshProgressSkin()
    {
        var last = _first.Concat(_available)
            .FirstOrDefault(reward => reward.Id == Save.LastProgressRewardId && SkinUtils.IsMissing(reward));
        var chosen = FindOther(_first, last) ?? FindOther(_available, last) ?? last;
        Save.LastProgressRewardId = chosen?.Id ?? "";
        return chosen as ISkinReward;
    }

    private static RewardSO? FindOther(List<RewardSO> wanted, RewardSO? last) =>
        wanted.FindAll(reward => reward != last && SkinUtils.IsMissing(reward)).GetRandomElement();
}

public static class SkinUtils
{
    /// <summary>Whether the player could get the piece at this point of the road, and has none like it yet.</summary>
    public static bool IsMissing(RewardSO reward) =>
        reward.CanCollect && FirstFinds.CountPlacesTo(reward) == 0
            && (reward is not ISkinReward skin || !skin.SkinHandler.HasResource(skin));

    /// <summary>The piece of a kind that is being earned.</summary>
    public static bool TryGetOneProgressSkin(ISkinHandler handler, [NotNullWhen(true)] out ISkinReward? reward) =>
        (reward = handler.Exts.GetExt<OneProgressSkinHandlerExt>()?.GetProgressSkin()) is not null;
}
