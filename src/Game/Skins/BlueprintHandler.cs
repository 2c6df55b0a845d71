using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Skins;

/// <summary>
/// Keeps the player's blueprints for clothes. Those alike are one entry with a count, which stays when the last one is used.
/// </summary>
public sealed class BlueprintHandler : SkinsResourcesHandler<BlueprintHandler, BlueprintExtendData>
{
    public override string Prefix => "blueprint";

    protected override SkinsResourcesSaveData<BlueprintExtendData> SaveDataImpl =>
        StovanicSave.Instance.GetData<BlueprintSaveData>()!;

    public override void Initialize()
    {
        base.Initialize();
        foreach (var blueprint in AvailableSkinsRewards.Values.OfType<BlueprintReward>())
            foreach (var piece in blueprint.TypedSkinInfo.MergeRewards.OfType<IItemSkinReward>())
                piece.CharacterSkinInfo.BlueprintReward = blueprint;
    }

    /// <summary>The first drawing for something new that lacks one piece, if that can be found by now.</summary>
    public NearlyWhole? FindNearlyWhole()
    {
        foreach (var alike in PurchasedSkinEntities.Values)
            if (alike[0].Exts.GetExt<BlueprintSkinExt>()?.FindNearlyWhole() is { } whole) return whole;
        return null;
    }

    public override void ReturnSkinsToDefault()
    {
        foreach (var alike in PurchasedSkinEntities.Values)
            while (alike[0].SaveData is BlueprintExtendData { Count: > 0 }) alike[0].UnCollect(DebugSkinChangeInfo);
    }

    protected override void SkinEntityCreateImpl(SkinRewardEntity entity) => entity.Exts.AddExt(new BlueprintSkinExt());

    protected override void FailCollectDuplicate(SkinRewardEntity entity, ResourceChangeInfo changeInfo)
    {
        ChangeCount(entity, 1);
        ShowAsNew(entity, changeInfo);
    }

    protected override void RemoveResourceImpl(BlueprintExtendData removeData, ResourceChangeInfo changeInfo)
    {
        // Whoever takes a drawing away may name only its kind, so the player's own entry is looked up.
        var entity = GetEntityForId(EntityForData(removeData).Id, 0)!;
        if (entity.SaveData is not BlueprintExtendData { Index: >= 0, Count: > 0 }) return;
        ChangeCount(entity, -1);
        ApplyRemoveSkin(entity);
    }

    private static void ChangeCount(SkinRewardEntity entity, int change)
    {
        var blueprint = entity.Exts.GetExt<BlueprintSkinExt>()!;
        blueprint.BlueprintSave.Count += change;
        blueprint.RefreshCanCreate();
        entity.InvokeRefresh();
    }
}
