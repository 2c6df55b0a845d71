using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Skins;

// What the view of a piece of clothing offers while the player does not have the piece.

/// <summary>Works as long as the player does not have the piece, or until the view shows another one.</summary>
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

/// <summary>Writes how many of the adverts for the piece were watched.</summary>
public sealed class AdTextSkinUiElementExt : LockedSkinUiElementExt
{
    [Authored] private TextUniversal _adProgressText = null!;

    /// <summary>The text on the way to clothes for adverts: {0} of {1} are watched.</summary>
    [Authored] private string _adProgressTextFormat = "{0}/{1}";

    protected override void InitLockedSkinImpl(SkinRewardEntity entity)
    {
        if (entity.Exts.GetExt<AdSkinGetExt>() is { CurrentValue: { } watched } adverts)
            Locked.Follow(watched, count => _adProgressText.SetText(_adProgressTextFormat, count, adverts.TargetCount));
    }
}

/// <summary>Shows how often the task for the piece was done.</summary>
public sealed class FilledProgressSkinUiElementExt : LockedSkinUiElementExt
{
    [Authored] private ProgressUiElementBase _progress = null!;
    [Authored] private TextUniversal _progressText = null!;

    /// <summary>The text on the way to clothes that come after many times: {0} of {1} times.</summary>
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

/// <summary>The one button that brings the piece. The first handler that fits decides what a press does.</summary>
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

/// <summary>Handles the press when the player has done what the button asks for.</summary>
public abstract class ComplexUnlockViewExt : OwnedPart<ComplexUnlockSkinView>
{
    [Authored] protected GameImpactInfo OpenImpact { get; private set; } = new();

    /// <summary>Whether this handler is meant for the piece and for the way in which it is paid.</summary>
    public abstract bool IsValid { get; }

    protected SkinRewardEntity Piece => Owner.SkinElement.Entity!;

    public abstract void SuccessActionUnlock();
}

/// <summary>Gives the piece at once.</summary>
public sealed class DefaultComplexUnlockViewExt : ComplexUnlockViewExt
{
    public override bool IsValid => true;

    public override void SuccessActionUnlock()
    {
        Piece.Collect(Owner.ActionButton.ChangeInfo);
        OpenImpact.Impact();
    }
}

/// <summary>Only meant for some ways to pay.</summary>
public abstract class ValidComponentsComplexUnlockExt : ComplexUnlockViewExt
{
    /// <summary>The button's states for which this handler is meant.</summary>
    [Authored] private List<MultiButtonStateComponent> _validComponents = [];

    public override bool IsValid => _validComponents.Contains(Owner.ActionButton.PaidState!);
}

/// <summary>Counts the watched adverts. The last one brings the piece.</summary>
public sealed class AdProgressComplexUnlockExt : ValidComponentsComplexUnlockExt
{
    public override bool IsValid => base.IsValid && Adverts is not null;

    private AdSkinGetExt? Adverts => Piece.Exts.GetExt<AdSkinGetExt>();

    public override void SuccessActionUnlock()
    {
        if (Adverts!.AddProgress(1, Owner.ActionButton.ChangeInfo)) OpenImpact.Impact();
    }
}

/// <summary>Opens the game's page on a social network, and gives the piece soon after.</summary>
public sealed class SocialComplexUnlockExt : ValidComponentsComplexUnlockExt
{
    public const string SocialKey = "social_open";

    /// <summary>Seconds from the visit until the piece is there.</summary>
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
        // Remembered at once, since the wardrobe may be closed when its time comes.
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
