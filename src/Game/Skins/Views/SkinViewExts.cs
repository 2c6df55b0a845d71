using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Skins;

// The parts that the view of any piece of clothing can have.

/// <summary>Does something when the piece is pressed.</summary>
public abstract class ActionSkinUiElementExt : SkinViewExt
{
    [Authored] private Button? _actionButton;

    protected override void InitializeImpl() => this.Hear(_actionButton, OnActionButtonClicked);

    protected abstract void OnActionButtonClicked();
}

/// <summary>Shows the picture of the piece.</summary>
public sealed class ImageSkinUiElementExt : SkinViewExt
{
    [Authored] private Image _skinImage = null!;

    /// <summary>Which picture of the piece is shown.</summary>
    [Authored] private string _infoTag = "";

    /// <summary>
    /// Whether a piece that the player does not have yet is shown by its picture for that, if it has one.
    /// </summary>
    [Authored] private bool _hidesMissing;

    public override void Refresh()
    {
        if (SkinElement.Entity is not { Reward: var reward }) return;
        var missing = _hidesMissing && SkinElement.CurrentState == SkinState.Locked ? reward.InactiveSprite : null;
        _skinImage.Sprite = missing ?? reward.UiInfo(_infoTag).Sprite;
    }
}

/// <summary>Writes the name of the piece.</summary>
public sealed class SkinUiNameElementExt : SkinViewExt
{
    [Authored] private TextUniversal _nameText = null!;

    public override void SetNewEntity(SkinRewardEntity entity) => _nameText.SetText(entity.Reward.ValueText, true);
}

/// <summary>Writes the file name of the piece, for whoever makes clothes.</summary>
public sealed class SkinFilenameViewExt : SkinViewExt
{
    [Authored] private TextUniversal _nameText = null!;

    public override void SetNewEntity(SkinRewardEntity entity) => _nameText.SetText(entity.Reward.FileName, false);
}

/// <summary>Plays an animation whenever somebody wants the piece to be noticed.</summary>
public sealed class AnimationSkinUiExt : SkinViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _animation = new();

    public void PlayShowAnimation() => _animation.Show();

    protected override void CreateImpl() => _animation.Create();

    protected override void InitializeImpl() => _animation.ForceHide();

    protected override void DisposeImpl() => _animation.Close();
}

/// <summary>Plays an animation when the player is led to the piece.</summary>
public sealed class FindAnimationSkinUiElementExt : SkinViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _findAnimation = new();

    public void PlayFindAnimation() => _findAnimation.Show();

    protected override void CreateImpl() => _findAnimation.Create();

    /// <summary>The view may have been taken away while its animation played.</summary>
    protected override void InitializeImpl() => _findAnimation.ForceShow();

    protected override void DisposeImpl() => _findAnimation.Close();
}

/// <summary>Shows an object until the player has looked at the piece, or at another one like it.</summary>
public sealed class NewSkinUiElementExt : SkinViewExt
{
    [Authored] private SwitchableUiElementBase _newSwitcher = null!;

    public override void Refresh() => _newSwitcher.SwitchActivity(
        SkinElement.Entity is { } shown && SkinViews.IsUnseen(shown.Handler.PiecesOf(shown.Id)));
}

/// <summary>Shows an object while the player has the piece.</summary>
public sealed class UnlockedSkinUiElementExt : SkinViewExt
{
    [Authored] private SwitchableUiElementBase _unlockedSwitcher = null!;

    public override void Refresh() => _unlockedSwitcher.SwitchActivity(SkinElement.CurrentState != SkinState.Locked);
}

/// <summary>Lets Robin put on the piece when it is pressed.</summary>
public sealed class SelectionSkinUiElementExt : ActionSkinUiElementExt
{
    protected override void OnActionButtonClicked()
    {
        if (SkinElement is not { Entity: { } piece, CurrentState: not SkinState.Locked }) return;
        piece.Use();
        piece.SetNew(false);
    }
}

/// <summary>Plays a sound and a vibration when another piece is put on.</summary>
public sealed class OpenImpactSkinUiElementExt : SkinViewExt
{
    [Authored] public GameImpactInfo Impact { get; private set; } = new();
}

/// <summary>Sells the piece of clothing where it is shown.</summary>
public sealed class PurchaseSpendSkinUiElementImpl : SkinViewExt
{
    [Authored] private MultiStateUiController _purchaseButton = null!;

    public override bool CanNotify =>
        SkinElement is { Entity: { } piece, CurrentState: SkinState.Locked } && piece.Reward.PurchaseSpendInfo.CanSpend;

    public override void SetNewEntity(SkinRewardEntity entity) =>
        _purchaseButton.SpendImpl?.SetSpendInfo(entity.Reward.PurchaseSpendInfo, withStateApply: true);

    protected override void InitializeImpl()
    {
        this.Hear(_purchaseButton, OnPaid);
        if (SkinElement.Entity is { } piece) SetNewEntity(piece);
    }

    private void OnPaid()
    {
        if (SkinElement is not { Entity: { } piece, CurrentState: SkinState.Locked }) return;
        piece.Collect(_purchaseButton.ChangeInfo);
        // A window that only sells the piece has closed by now, and this view shows none any more.
        LocalSkinsHandler.Instance.WearIfBetter(piece.Reward);
        if (SkinElement.TryGetExt<OpenImpactSkinUiElementExt>(out var joy)) joy.Impact.Impact();
    }
}
