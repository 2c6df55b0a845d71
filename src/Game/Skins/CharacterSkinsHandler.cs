using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Skins;

/// <summary>Keeps one kind of Robin's clothes, and knows when the player could do something with them.</summary>
public interface ICharacterSkinsHandler : ISkinHandler
{
    /// <summary>Whether there is something better to wear, or something to be made.</summary>
    ChangeableValue<bool> CanNotifySection { get; }

    /// <summary>Whether there is something better to wear.</summary>
    ChangeableValue<bool> CanNotifyButton { get; }

    /// <summary>The piece of clothing that earns most; none when that is worn.</summary>
    LocalCharacterSkinExt? Best { get; }

    /// <summary>The drawings for pieces of this kind, also those that the player does not have.</summary>
    IReadOnlyList<BlueprintSkinExt> Blueprints { get; }

    LocalCharacterSkinExt? UsedLocal { get; }

    /// <summary>Called when all of Robin's clothes are known, those of other kinds as well.</summary>
    void LocalInitialize(LocalSkinsHandler skins);
}

/// <summary>Keeps one kind of Robin's clothes, and hints at what is better than the piece that is worn.</summary>
public abstract class CharacterSkinsHandler<TSelf> : SkinsResourcesHandler<TSelf, CharacterSkinExtendData>, ICharacterSkinsHandler
    where TSelf : CharacterSkinsHandler<TSelf>, new()
{
    private LocalSkinsHandler _skins = null!;

    public ChangeableValue<bool> CanNotifySection { get; } = new();

    public ChangeableValue<bool> CanNotifyButton { get; } = new();

    public LocalCharacterSkinExt? Best { get; private set; }

    public IReadOnlyList<BlueprintSkinExt> Blueprints { get; private set; } = [];

    public LocalCharacterSkinExt? UsedLocal => UsedSkinEntity?.Exts.GetExt<LocalCharacterSkinExt>();

    public override bool CanCollectDuplicate => true;

    public void LocalInitialize(LocalSkinsHandler skins)
    {
        _skins = skins;
        Blueprints = [.. BlueprintHandler.Instance.AvailableSkinsRewards.Values.Where(blueprint => blueprint.SkinType == SkinType)
            .Select(static blueprint => blueprint.SkinEntity(0).Exts.GetExt<BlueprintSkinExt>()!)];
        // This event comes whenever the player gets, loses, wears or improves a piece of clothing.
        skins.KitsController.OnKitProfitChanged += RefreshHints;
        foreach (var blueprint in Blueprints) this.Hear(blueprint.CanCreate, RefreshHints);
        RefreshHints();
    }

    protected override void SkinEntityCreateImpl(SkinRewardEntity entity) => entity.Exts.AddExt(new LocalCharacterSkinExt());

    private void RefreshHints()
    {
        if (UsedLocal is not { } worn) return;
        var pieces = PurchasedSkinEntities.Values.SelectMany(static alike => alike)
            .Select(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()!).ToList();
        Best = FindBest(pieces);
        foreach (var piece in pieces)
        {
            piece.CanNotify.Value = piece == Best;
            piece.CanUpgrade.Value = piece == worn && new UpgradeMaterial(worn).IsEnough;
        }
        CanNotifyButton.Value = Best is not null;
        CanNotifySection.Value = Best is not null || Blueprints.Any(static blueprint => blueprint.CanCreateNew);
    }

    /// <summary>
    /// Finds the piece of clothing that earns most; none when that is worn. A rarer piece may bring less than a common one that
    /// was made better or belongs to a set.
    /// </summary>
    private LocalCharacterSkinExt? FindBest(List<LocalCharacterSkinExt> pieces)
    {
        var kits = _skins.KitsController;
        // Players may have hundreds of pieces of clothing alike, which all earn the same.
        return pieces.DistinctBy(static piece => (piece.LocalReward, piece.LocalReward.Level(piece.Skin)))
            .Where(piece => kits.FindIncomeChange(piece) > 0 && _skins.IsBetter(piece))
            .MaxBy(piece => kits.FindIncomeChange(piece));
    }
}

public sealed class HeadSkinHandler : CharacterSkinsHandler<HeadSkinHandler>
{
    public override string Prefix => "head";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl =>
        StovanicSave.Instance.GetData<HeadSkinSaveData>()!;
}

public sealed class BodySkinHandler : CharacterSkinsHandler<BodySkinHandler>
{
    public override string Prefix => "body";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl =>
        StovanicSave.Instance.GetData<BodySkinSaveData>()!;
}

public sealed class AccessorySkinHandler : CharacterSkinsHandler<AccessorySkinHandler>
{
    public override string Prefix => "accessory";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl =>
        StovanicSave.Instance.GetData<AccessorySkinSaveData>()!;
}

public sealed class ToolSkinHandler : CharacterSkinsHandler<ToolSkinHandler>
{
    public override string Prefix => "tool";

    protected override SkinsResourcesSaveData<CharacterSkinExtendData> SaveDataImpl =>
        StovanicSave.Instance.GetData<ToolSkinSaveData>()!;
}
