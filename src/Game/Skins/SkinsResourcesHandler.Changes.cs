/*
 * Changes which pieces of one kind the player has, and keeps the lists, the indexes and the worn
 * piece in step. AddResourceImpl turns the locked entity, whose index is -1, into an owned copy;
 * RemoveResourceImpl takes a copy out, sets its index back to -1 and disposes its entity. The
 * debug helpers go through Collect and UnCollect instead of touching the lists.
 */
using Farmstead.Economy;

namespace Farmstead.Skins;

/// <summary>Giving and taking.</summary>
public abstract partial class SkinsResourcesHandler<TSelf, TData>
{
    public void UnlockAll() => GiveEach(_availableSkins.Values.Where(skin => !HasResource(skin)));

    public void AddAll() => GiveEach(_availableSkins.Values);

    /// <summary>
    /// RemoveResourceImpl keeps the last copy of a default piece.
    /// </summary>
    public virtual void ReturnSkinsToDefault()
    {
        foreach (var piece in PurchasedSkinEntities.Values.SelectMany(static alike => alike)) piece.UnCollect(DebugSkinChangeInfo);
    }

    protected override void AddResourceImpl(TData addData, ResourceChangeInfo changeInfo)
    {
        var id = EntityFor(addData).Id;
        if (!Purchased.TryGetValue(id, out var pieces)) Purchased[id] = pieces = [];
        if (pieces.Count > 0 && !CanCollectDuplicate)
        {
            FailCollectDuplicate(GetEntityForId(id, 0)!, changeInfo);
            return;
        }
        // A piece that the player already has stays what it is: they get another one.
        var entity = GetEntityForId(id, -1)!;
        // The index is the place that the piece takes in the list: after copies 0 and 1 comes 2.
        entity.SaveData.Index = pieces.Count;
        pieces.Add((TData)entity.SaveData);
        // This data now belongs to an owned copy and must no longer stand for the locked piece.
        _lockedSkinData.Remove(id);
        RefreshSkinState(entity);
        if (!entity.Reward.IsDefault) ShowAsNew(entity, changeInfo);
    }

    protected override void RemoveResourceImpl(TData removeData, ResourceChangeInfo changeInfo)
    {
        var id = EntityFor(removeData).Id;
        if (!Purchased.TryGetValue(id, out var pieces)) return;
        // Whoever takes away a kind rather than a piece means the newest one.
        var removed = removeData.Index < 0 ? pieces[^1] : removeData;
        var entity = EntityFor(removed, _availableSkins[id]);
        // There must be something to wear.
        if (entity.Reward.IsDefault && pieces.Count == 1) return;

        // Noted before anything changes, as it decides below whether the default piece is put on.
        var isWorn = entity.IsUsed;
        pieces.Remove(removed);
        // An id stays only while it has pieces, since taking the newest from an empty list would
        // fail. Indexes must have no gaps: if 0 of 0 and 1 went and 1 kept its number, the next
        // piece added would be 1 too.
        if (pieces.Count == 0) Purchased.Remove(id);
        else FixIndexes(id, pieces);
        _skinEntities.Remove(removed);
        removed.Index = -1;
        if (isWorn && DefaultSkinEntity is { } first) Wear(first, entity);
        else RefreshSkinState(entity);
        // Listeners hear of it before the entity is disposed.
        TellRemoved(entity);
        entity.Dispose();
    }

    /// <summary>The player gets one more of what there can only be one of.</summary>
    protected virtual void FailCollectDuplicate(SkinRewardEntity entity, ResourceChangeInfo changeInfo) { }

    protected void ShowAsNew(SkinRewardEntity entity, ResourceChangeInfo changeInfo)
    {
        // Marked first, so that listeners to OnAddNewSkin find the mark set.
        entity.SetNew(true);
        Report("skin_unlock", entity, ("unlock_type", string.IsNullOrEmpty(changeInfo.Purpose) ? UntrackedPurpose : changeInfo.Purpose));
        OnAddNewSkin?.Invoke(entity);
    }

    protected void TellRemoved(SkinRewardEntity entity)
    {
        if (entity.IsNewSkin.Value) OnChangeAnyNew?.Invoke();
        OnRemoveSkin?.Invoke(entity);
    }

    private void GiveEach(IEnumerable<ISkinReward> skins)
    {
        // The array settles the choice before the first piece is given, as UnlockAll's filter asks
        // what the player has.
        foreach (var skin in skins.ToArray()) skin.LockedData.Collect(DebugSkinChangeInfo);
    }
}
