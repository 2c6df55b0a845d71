namespace Farmstead.Skins;

/// <summary>
/// The clothes that the player can do without, as many as take a piece to its next level: the least worthy first, doubles before
/// the last one of its kind, and nothing better than the piece itself.
/// </summary>
public sealed class UpgradeMaterial
{
    private readonly List<SkinRewardEntity> _pieces = [];

    public UpgradeMaterial(LocalCharacterSkinExt improved)
    {
        var (piece, reward) = (improved.Skin, improved.LocalReward);
        if (reward.IsDefault || reward.IsMaxLevel(piece)) return;
        var missing = reward.ExpOfLevel(reward.Level(piece) + 1) - improved.LocalSave.Exp;
        var others = piece.Handler.PurchasedSkinEntities.Values.SelectMany(alike => FindUsable(alike, piece))
            .Where(other => other.Piece.Skin.Reward.RewardWeight <= piece.Reward.RewardWeight)
            .OrderBy(static other => other.Piece.Skin.Reward.RewardWeight).ThenBy(static other => other.IsLast)
            .ThenBy(static other => other.Piece.LocalSave.Exp).Select(static other => other.Piece);
        foreach (var other in others)
        {
            if (missing <= 0) break;
            if (!other.IsSpare(_pieces)) continue;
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

    /// <summary>
    /// The pieces among some alike that could be used up. The last one is marked: without it, the player's collection would lack
    /// it.
    /// </summary>
    private static IEnumerable<(LocalCharacterSkinExt Piece, bool IsLast)> FindUsable(
        List<SkinRewardEntity> alike, SkinRewardEntity improved) => alike
        .Where(other => other != improved && other is { Reward.IsDefault: false, IsUsed: false })
        .Select(static other => other.Exts.GetExt<LocalCharacterSkinExt>()!).OrderBy(static other => other.LocalSave.Exp)
        .Select((other, index) => (other, index == alike.Count - 1));
}
