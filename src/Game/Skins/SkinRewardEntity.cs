using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Skins;

/// <summary>A piece that the player has, or one that they do not have yet.</summary>
public sealed class SkinRewardEntity(ISkinReward reward, SkinExtendData saveData, ISkinHandler handler)
{
    public ISkinReward Reward { get; } = reward;

    public SkinExtendData SaveData { get; } = saveData;

    public ISkinHandler Handler { get; } = handler;

    public ChangeableValue<SkinState> CurrentSkinState { get; } = new();

    public string Id => Reward.Id;

    public int Index => SaveData.Index;

    public bool IsUsed => CurrentSkinState.Value == SkinState.Used;

    public void Collect(ResourceChangeInfo changeInfo) => Handler.AddSkin(this, changeInfo);

    public void UnCollect(ResourceChangeInfo changeInfo) => Handler.RemoveSkin(this, changeInfo);

    public void Use() => Handler.Use(Id, Index);

    /// <summary>Says what it is.</summary>
    public void FillAnalytics(Dictionary<string, object> parameters)
    {
        parameters["skin_name"] = Reward.AnalyticsName.ToLowerInvariant();
        parameters["skin_type"] = Reward.SkinType.ToLowerInvariant();
        parameters["skin_rarity"] = Reward.AnalyticsRarity.ToLowerInvariant();
    }
}
