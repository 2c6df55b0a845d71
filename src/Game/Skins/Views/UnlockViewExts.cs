using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Skins;

// What the view of a piece of clothing offers while the player does not have the piece.

/// <summary>
/// A part of the view of a piece of clothing that the player does not have: it ends when they get the piece or the view shows
/// another one.
/// </summary>
public abstract class LockedSkinUiElementExt : SkinViewExt
{
    protected FollowPhase Locked { get; } = new();

    public override void SetNewEntity(SkinRewardEntity entity)
    {
        if (entity.CurrentSkinState.Value != SkinState.Locked) return;
        Bound.Hear(entity.CurrentSkinState, Locked.StopFollowing);
        InitLockedSkinImpl(entity);
    }

    public override void ClearOldEntity(SkinRewardEntity entity)
    {
        base.ClearOldEntity(entity);
        Locked.StopFollowing();
    }

    protected abstract void InitLockedSkinImpl(SkinRewardEntity entity);
}

/// <summary>Writes how many adverts for the piece of clothing were watched.</summary>
public sealed class AdTextSkinUiElementExt : LockedSkinUiElementExt
{
    [Authored] private TextUniversal _adProgressText = null!;

    /// <summary>The text of the adverts for the piece of clothing: {0} of {1} are watched.</summary>
    [Authored] private string _adProgressTextFormat = "{0}/{1}";

    protected override void InitLockedSkinImpl(SkinRewardEntity entity)
    {
        if (entity.Exts.GetExt<AdSkinGetExt>() is { CurrentValue: { } watched } adverts)
            Locked.Follow(watched, count => _adProgressText.SetText(_adProgressTextFormat, count, adverts.TargetCount));
    }
}

/// <summary>Shows how often the player has done the task that brings the piece of clothing.</summary>
public sealed class FilledProgressSkinUiElementExt : LockedSkinUiElementExt
{
    [Authored] private ProgressUiElementBase _progress = null!;
    [Authored] private TextUniversal _progressText = null!;

    /// <summary>The text of the task for the piece of clothing: {0} of {1} times.</summary>
    [Authored] private string _progressTextFormat = "{0}/{1}";

    protected override void InitLockedSkinImpl(SkinRewardEntity entity)
    {
        if (entity.Exts.GetExt<FilledProgressSkinExt>() is not { } deeds) return;
        Locked.Follow(deeds.CurrentValue, count =>
        {
            _progress.ApplyProgress((float)count / deeds.TargetValue);
            _progressText.SetText(_progressTextFormat, count, deeds.TargetValue);
        });
    }
}

/// <summary>
/// One button by which the player gets a piece of clothing. The first handler that fits decides what a press does.
/// </summary>
public sealed class ComplexUnlockSkinView : LockedSkinUiElementExt
{
    [Authored] public MultiStateUiController ActionButton { get; private set; } = null!;
    [Authored] private List<ComplexUnlockViewExt> _successHandlers = [];

    protected override void CreateImpl()
    {
        foreach (var handler in _successHandlers) handler.Create(this);
    }

    protected override void InitLockedSkinImpl(SkinRewardEntity entity) => Locked.Hear(ActionButton, Unlock);

    private void Unlock() => _successHandlers.Find(static handler => handler.IsValid)?.SuccessActionUnlock();
}

/// <summary>A handler for what happens when the player has done what the button for a piece of clothing asks for.</summary>
public abstract class ComplexUnlockViewExt : OwnedPart<ComplexUnlockSkinView>
{
    /// <summary>The sound and the vibration when the player has got the piece of clothing.</summary>
    [Authored] protected GameImpactInfo OpenImpact { get; private set; } = new();

    /// <summary>
    /// Whether this code is meant for the shown piece of clothing and the way in which the player pays for it.
    /// </summary>
    public abstract bool IsValid { get; }

    protected SkinRewardEntity Piece => Owner.SkinElement.Entity!;

    public abstract void SuccessActionUnlock();
}

/// <summary>Gives the player the piece of clothing as soon as they have done what the button asks for.</summary>
public sealed class DefaultComplexUnlockViewExt : ComplexUnlockViewExt
{
    public override bool IsValid => true;

    public override void SuccessActionUnlock()
    {
        Piece.Collect(Owner.ActionButton.ChangeInfo);
        OpenImpact.Impact();
    }
}

/// <summary>A handler of the button for a piece of clothing that is only meant for some ways to pay.</summary>
public abstract class ValidComponentsComplexUnlockExt : ComplexUnlockViewExt
{
    /// <summary>
    /// The states of the button, such as the one for an advert, in which this handler gets the player the piece of clothing.
    /// </summary>
    [Authored] private List<MultiButtonStateComponent> _validComponents = [];

    public override bool IsValid => _validComponents.Contains(Owner.ActionButton.PaidState!);
}

/// <summary>Counts a watched advert for a piece of clothing. The last one brings the piece.</summary>
public sealed class AdProgressComplexUnlockExt : ValidComponentsComplexUnlockExt
{
    public override bool IsValid => base.IsValid && Adverts is not null;

    private AdSkinGetExt? Adverts => Piece.Exts.GetExt<AdSkinGetExt>();

    public override void SuccessActionUnlock()
    {
        if (Adverts!.AddProgress(1, Owner.ActionButton.ChangeInfo)) OpenImpact.Impact();
    }
}

/// <summary>Opens the game's page on a social network. Soon after, the player has the piece of clothing.</summary>
public sealed class SocialComplexUnlockExt : ValidComponentsComplexUnlockExt
{
    public const string SocialKey = "social_open";

    /// <summary>Seconds from the visit to the social network until the player has the piece of clothing.</summary>
    [Authored] private float _getSocialSkinRewardDelay = 1;

    public override bool IsValid => base.IsValid && Page is not null;

    private SkinGetSocialExt? Page => Piece.Exts.GetExt<SkinGetSocialExt>();

    public override void SuccessActionUnlock()
    {
        if (!NetworkManager.Instance.HasNetwork.Value)
        {
            ToastManager.Instance.ShowNoNetwork();
            return;
        }
        ScreensManager.Instance.BlockUi(SocialKey);
        SocialManager.Instance.OpenUrl(Page!.UrlType);
        // The piece of clothing to give is remembered at once, since the wardrobe may be closed when its time comes.
        var (piece, changeInfo) = (Piece, Owner.ActionButton.ChangeInfo);
        DelayManager.Instance.ExecuteInTimeUnscaled(_getSocialSkinRewardDelay, () =>
        {
            ScreensManager.Instance.UnBlockUi(SocialKey);
            piece.Collect(changeInfo);
            LocalSkinsHandler.Instance.WearIfBetter(piece.Reward);
            OpenImpact.Impact();
        });
    }
}
