using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>Lets a reward show its piece of clothing in a look of its own, in place of the one of the piece.</summary>
public sealed class OverrideSkinUiRewardInfoExt : RewardUiInfoExt
{
    /// <summary>The look is put together once for each piece, under this name.</summary>
    [Authored] public string InfoId { get; private set; } = "";

    /// <summary>What is left out comes from the piece.</summary>
    [Authored] public SkinUiInfo OverrideInfo { get; private set; } = new();
}

/// <summary>Shows the piece of clothing that is a reward as the wardrobe does.</summary>
public sealed class SkinRewardUiExt : RewardUiExt
{
    /// <summary>Filled with the picture of the piece.</summary>
    [Authored] private SceneObject _skinRoot = null!;

    /// <summary>Whether the piece moves once the reward has appeared.</summary>
    [Authored] private bool _withEndAnimation;

    /// <summary>How the piece looks here; see <see cref="SkinUiInfoTag"/>.</summary>
    [Authored(Words = typeof(SkinUiInfoTag))] private string _uiInfoTag = SkinUiInfoTag.Reward;

    private SkinView? _skin;

    public override void FinishShow()
    {
        if (_withEndAnimation && _skin?.TryGetExt<AnimationSkinUiExt>(out var joy) == true) joy.PlayShowAnimation();
    }

    protected override void InitializeImpl()
    {
        if (RewardView.Reward is not ISkinReward reward) return;
        _skin = SkinViews.Create(reward.LockedData, _skinRoot, FindLook(reward), RewardView.VisualRoot);
        var place = _skin.Rectangle;
        (place.AnchorMin, place.AnchorMax) = (Vector2.Zero, Vector2.One);
        (place.OffsetMin, place.OffsetMax) = (Vector2.Zero, Vector2.Zero);
    }

    protected override void DisposeImpl()
    {
        if (_skin is null) return;
        SkinViews.Release([_skin]);
        _skin = null;
    }

    private SkinUiInfo FindLook(ISkinReward reward)
    {
        var usual = reward.SkinUiInfo(_uiInfoTag);
        if (RewardView.UIInfo.GetExt<OverrideSkinUiRewardInfoExt>() is not { } other) return usual;
        var look = SkinUiInfoContainer.Instance.GetInfo(reward.Id, other.InfoId, null);
        look.SetupFromInfo(other.OverrideInfo);
        look.SetupFromInfo(usual);
        return look;
    }
}
