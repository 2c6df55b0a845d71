using Farmstead.Core;
using Farmstead.Money;
using Keys = Farmstead.Outside.AnalyticsKeys.Skins;

namespace Farmstead.Skins;

/// <summary>
/// A piece of clothing that the player has, or one that they do not have yet. Collected, the latter becomes the former.
/// </summary>
public sealed class SkinRewardEntity : IFollower
{
    public SkinRewardEntity(ISkinReward reward, SkinExtendData saveData, ISkinHandler handler)
    {
        (Reward, SaveData, Handler) = (reward, saveData, handler);
        Exts = ExtController.Of<SkinEntityExt, SkinRewardEntity>(this);
        foreach (var ext in reward.SkinConfigExts)
            if (ext is ICreateSkinEntityExt creator) Exts.AddExt(creator.CreateNewEntity);
        Exts.Create();
    }

    /// <summary>Raised when something about the piece of clothing has changed that can be seen.</summary>
    public event Action? OnEntityRefreshed;

    public ISkinReward Reward { get; }

    public SkinExtendData SaveData { get; }

    public ISkinHandler Handler { get; }

    public ExtController<SkinEntityExt> Exts { get; }

    public ChangeableValue<SkinState> CurrentSkinState { get; } = new();

    /// <summary>Whether the player has not looked at the piece of clothing yet.</summary>
    public ChangeableValue<bool> IsNewSkin => SaveData.IsNewSkin;

    public string Id => Reward.Id;

    /// <summary>The place of the piece of clothing among those alike; -1 for one that the player does not have.</summary>
    public int Index => SaveData.Index;

    public bool IsUsed => CurrentSkinState.Value == SkinState.Used;

    public void Initialize()
    {
        Exts.Initialize();
        this.Follow(CurrentSkinState, InvokeRefresh);
    }

    public void Dispose()
    {
        this.StopFollowing();
        Exts.Dispose();
    }

    public void InvokeRefresh() => OnEntityRefreshed?.Invoke();

    public void Collect(ResourceChangeInfo changeInfo) => Handler.AddSkin(this, changeInfo);

    public void UnCollect(ResourceChangeInfo changeInfo) => Handler.RemoveSkin(this, changeInfo);

    public void Use() => Handler.Use(Id, Index);

    public void SetNew(bool isNew) => Handler.SetNew(Id, Index, isNew);

    /// <summary>Adds to an event which piece of clothing it is about.</summary>
    public void FillAnalytics(Dictionary<string, object> parameters)
    {
        parameters[Keys.SkinNameParam] = Reward.ExtendAnalyticsName(this).ToLowerInvariant();
        parameters[Keys.SkinTypeParam] = Reward.SkinType.ToLowerInvariant();
        parameters[Keys.SkinRarityParam] = Reward.AnalyticsRarity.ToLowerInvariant();
    }
}
