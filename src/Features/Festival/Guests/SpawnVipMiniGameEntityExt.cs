using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

public sealed class SpawnVipMiniGameSaveData
{
    /// <summary>Whether the first guest of honour in this festival has been waited for.</summary>
    public bool HasFirstSpawnDelayRolled { get; set; }

    /// <summary>How many guests of honour were called and have not left their gift yet.</summary>
    public int OwedGifts { get; set; }

    /// <summary>Whether the player has ever called a guest of honour, and so needs no more words about it.</summary>
    public bool HasCalled { get; set; }
}

/// <summary>Lets guests of honour come while the festival runs. Whoever has been called is served to the end.</summary>
public sealed class SpawnVipMiniGameEntityExt(SpawnVipMiniGameConfigExt configExt) : FestivalEntityAddLevelExt
{
    /// <summary>More than can wait in a level. A damaged save may owe millions, which would take hours to pay.</summary>
    private const int MostOwed = 10;

    /// <summary>Follows the level until the festival's part in the level ends.</summary>
    private readonly FollowPhase _levelTime = new();

    public SpawnVipMiniGameConfigExt ConfigExt => configExt;

    public SpawnVipMiniGameSaveData SaveData { get; private set; } = null!;

    /// <summary>Draws the gift that a guest of honour leaves.</summary>
    public CommonRewardEntity? DrawGift() => configExt.Rewards.RandomInfo() is { } drawn
        ? new CommonRewardEntity(drawn.Reward, drawn.RewardValue.RandomValue) : null;

    /// <summary>
    /// Pays the gift of a guest of honour who was still to be served when the game was closed, or the player travelled on.
    /// </summary>
    public void PayWhatIsOwed()
    {
        SaveData.OwedGifts = Math.Min(SaveData.OwedGifts, MostOwed);
        for (; SaveData.OwedGifts > 0; SaveData.OwedGifts--)
            DrawGift()?.Collect(ResourceChangeInfo.Free(TipsPoint.PlacementName, TipElement.Purpose));
    }

    protected override void CreateImpl() => SaveData = Entity.Manager.SaveData.SpawnVipMiniGameSaves.ExtractValue(Entity.Id);

    protected override void InitializeImpl()
    {
        // The festival's start and end are heard here before the base class hears them: the part of the guests of honour in
        // the level begins with what is reset here.
        this.Hear(Entity.ActivateExt.IsActive, IsActiveOnValueChanged);
        base.InitializeImpl();
    }

    protected override LocalLevelExt CreateLevelExt()
    {
        var ext = new SpawnVipMiniGameLevelExt(this);
        _levelTime.Follow(ext.CanFinish, VipCanFinishOnValueChanged);
        return ext;
    }

    protected override void DisposeLevelImpl()
    {
        _levelTime.StopFollowing();
        base.DisposeLevelImpl();
    }

    private void VipCanFinishOnValueChanged(bool canFinish) => CanRemoveActiveExt.Value = canFinish;

    private void IsActiveOnValueChanged() => SaveData.HasFirstSpawnDelayRolled = false;
}
