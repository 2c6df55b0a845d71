using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>Lets festivals be celebrated in the level, and pays back what was left of them in the level before.</summary>
public sealed class FestivalLevelExt : LocalLevelExt, ILevelRewardExt
{
    private const string VolumeKey = "festival";

    /// <summary>The decoration of the level while any festival runs.</summary>
    [Authored] private SceneObject? _decoration;

    /// <summary>The music that plays during festivals in place of the level's own.</summary>
    [Authored] private AudioSystemUnit? _music;

    /// <summary>
    /// Where a festival's balloon that comes alone rises, in shares of the way from the left edge to the right one: between the
    /// stalls, so that it covers no price. Several balloons spread out.
    /// </summary>
    [Authored] public MinMaxFloat BalloonLane { get; private set; } = new(0.45f, 0.55f);

    public void FillRewards(CommonRewardsList rewards)
    {
        foreach (var entity in FestivalManager.Instance.Entities)
            if (entity.ActivateExt.SaveData.RefundCount > 0 && entity.Exts.GetExt<TicketEntityExt>() is { } tickets)
                rewards.MergeReward(new CommonRewardEntity(tickets.DefaultReward, entity.ActivateExt.SaveData.RefundCount));
    }

    public void RewardsCollected()
    {
        foreach (var entity in FestivalManager.Instance.Entities) entity.ActivateExt.RefundFinish();
    }

    public override void PrepareForTransfer() => FestivalManager.Instance.DeactivateWithRefundAll();

    public override void StartLevel()
    {
        // Away from the farm a festival stands still, and what is heard is that place's own music.
        if (!LevelsManager.Instance.IsOnFarm) return;
        this.Follow(FestivalManager.Instance.ActiveCount, count => Celebrate(count > 0));
        foreach (var entity in FestivalManager.Instance.Entities)
        {
            this.Follow(entity.ActivateExt.IsActive, isActive => DressStalls(entity, isActive));
            entity.Exts.GetExt<FarewellEntityExt>()?.SayWhatIsOwed();
            entity.Exts.GetExt<SpawnVipMiniGameEntityExt>()?.PayWhatIsOwed();
        }
    }

    public override void PreFinishLevel()
    {
        this.StopFollowing();
        StopMusic();
    }

    protected override void DisposeImpl() => StopMusic();

    private void Celebrate(bool isOn)
    {
        LocalGameManager.Instance.GameSequential.IsPlayerBusy.SetValue(FestivalManager.Key, isOn);
        _decoration?.Active = isOn;
        LocalLevel.LevelMusic?.Volumes.SetValue(VolumeKey, isOn ? 0 : 1);
        if (!isOn) StopMusic();
        else LocalLevel.MusicInstead ??= AudioUtils.Play(_music);
    }

    /// <summary>Stalls bear the colours of all festivals that run.</summary>
    private void DressStalls(FestivalEntity entity, bool isActive)
    {
        foreach (var effect in LocalLevel.StationsController.Stations
            .SelectMany(static stall => stall.Object.GetBelow<ColoredEffectView>(includeInactive: true)))
        {
            if (isActive) effect.AddColor(entity.Id, entity.GetColor(FestivalInfoTag.Rockets));
            else effect.RemoveColor(entity.Id);
        }
    }

    private void StopMusic()
    {
        AudioUtils.Stop(LocalLevel.MusicInstead);
        LocalLevel.MusicInstead = null;
    }
}
