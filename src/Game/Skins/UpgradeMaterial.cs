namespace Farmstead.Skins;

/// <summary>
/// The clothes that the player has twice, as many as take a piece to its next level: the least worthy first, and nothing better
/// than the piece itself. The last one of a kind is only ever used up when the player chooses it.
/// </summary>
public sealed class UpgradeMaterial
{
    private readonly List<SkinRewardEntity> _pieces = [];

    public UpgradeMaterial(LocalCharacterSkinExt improved)
    {
        var (piece, reward) = (improved.Skin, improved.LocalReward);
        if (reward.IsDefault || reward.IsMaxLevel(piece)) return;
        var missing = reward.ExpOfLevel(reward.Level(piece) + 1) - improved.LocalSave.Exp;
        var doubles = piece.Handler.PurchasedSkinEntities.Values.SelectMany(alike => FindDoubles(alike, piece))
            .Where(other => other.Skin.Reward.RewardWeight <= piece.Reward.RewardWeight)
            .OrderBy(static other => other.Skin.Reward.RewardWeight).ThenBy(static other => other.LocalSave.Exp);
        foreach (var other in doubles)
        {
            if (missing <= 0) break;
            _pieces.Add(other.Skin);
            missing -= other.LocalSave.Exp;
        }
        MissingCount = CountAlike(reward, missing);
    }

    public IReadOnlyList<SkinRewardEntity> Pieces => _pieces;

    /// <summary>How many pieces as good as this one the player has still to find for the next level.</summary>
    public int MissingCount { get; }

    public bool IsEnough => _pieces.Count > 0 && MissingCount == 0;

    /// <summary>How many new pieces, each as good as the improved one, bring so much experience.</summary>
    public static int CountAlike(IItemSkinReward improved, float exp) =>
        (int)MathF.Ceiling(Math.Max(exp, 0) / improved.ExpOfLevel(0));

    /// <summary>All pieces among some alike that could be used up, but for the best one if no other would be left.</summary>
    private static IEnumerable<LocalCharacterSkinExt> FindDoubles(
        List<SkinRewardEntity> alike, SkinRewardEntity improved) => alike
        .Where(other => other != improved && other is { Reward.IsDefault: false, IsUsed: false })
        .Select(static other => other.Exts.GetExt<LocalCharacterSkinExt>()!).OrderBy(static other => other.LocalSave.Exp)
        .Take(alike.Count - 1);
}
