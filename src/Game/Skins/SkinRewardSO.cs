using Farmstead.Cafe;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>Something to wear. Whatever amount is given, it is one piece.</summary>
public abstract class SkinRewardSO<THandler, TData> : CustomizableRewardSO<THandler, TData>, ISkinReward
    where THandler : SkinsResourcesHandler<THandler, TData>, new()
    where TData : SkinExtendData, new()
{
    /// <summary>What the player reads.</summary>
    [Authored(Text = true)] private string _skinName = "";

    /// <summary>The kind, as its store is called.</summary>
    [Authored] private string _skinType = "";

    public override string RewardType => _skinType;

    public override string Name => _skinName;

    public string SkinType => _skinType;

    public virtual string AnalyticsRarity => "common";

    public bool IsDefault { get; set; }

    public abstract SkinInfo SkinInfo { get; }

    public ISkinHandler SkinHandler => Handler;

    public override bool CanCollect => Handler.CanCollectDuplicate || !Handler.HasResource(this);

    public override string TextForValue(double value) => _skinName;

    public SkinRewardEntity SkinEntity(int index) => Handler.GetEntityForId(Id, index)
        ?? throw new InvalidOperationException($"{FileName} is missing among the \"availableSkins\" of {Handler.Config.Name}.");

    protected override TData DataForAdd(double value) => (TData)SkinEntity(-1).SaveData;
}

/// <summary>A piece of Robin's clothing.</summary>
public abstract class ItemSkinReward<THandler> : SkinRewardSO<THandler, CharacterSkinExtendData>, IItemSkinReward
    where THandler : CharacterSkinsHandler<THandler>, new()
{
    [Authored] private CharacterSkinInfo _skinInfo = new();

    public override SkinInfo SkinInfo => _skinInfo;

    public CharacterSkinInfo CharacterSkinInfo => _skinInfo;

    public override string AnalyticsRarity => _skinInfo.Rarity?.AnalyticsName ?? base.AnalyticsRarity;

    public abstract SkinType AttachedSkinType { get; }

    public override float RewardWeight => _skinInfo.Rarity?.Weight ?? base.RewardWeight;

    public int Level(SkinRewardEntity entity) =>
        _skinInfo.Rarity?.UiInfo(null).ExpSettings?.DummyProgression.LevelForValue(((CharacterSkinExtendData)entity.SaveData).Exp) ?? 0;
}

public sealed class HeadSkinReward : ItemSkinReward<HeadSkinHandler>
{
    public override HeadSkinHandler Handler => HeadSkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Head;
}

public sealed class BodySkinReward : ItemSkinReward<BodySkinHandler>
{
    public override BodySkinHandler Handler => BodySkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Chest;
}

public sealed class AccessorySkinReward : ItemSkinReward<AccessorySkinHandler>
{
    public override AccessorySkinHandler Handler => AccessorySkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Arms;
}

public sealed class ToolSkinReward : ItemSkinReward<ToolSkinHandler>
{
    public override ToolSkinHandler Handler => ToolSkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Kit;
}
