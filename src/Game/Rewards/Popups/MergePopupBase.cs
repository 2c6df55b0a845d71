using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// A popup that lets pieces such as clothes fly into one another, and then shows what they make. The pieces are used up only
/// when all have arrived.
/// </summary>
public abstract class MergePopupBase : PopupBase
{
    private const string Key = "create_blueprint";

    /// <summary>Seconds before the first piece flies.</summary>
    [Authored] private float _startCreateDelay = 0.6f;

    /// <summary>Seconds between the flights of two pieces.</summary>
    [Authored] private float _elementsAnimateDelay = 0.25f;

    /// <summary>Seconds that each piece flies.</summary>
    [Authored] private float _flyDuration = 0.45f;

    /// <summary>Holds the pieces until they fly.</summary>
    [Authored] private LayoutGroup _elementsLayout = null!;

    [Authored] private Button _continueButton = null!;

    /// <summary>The animation with which the pieces set out.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _startMergeAnimation = new();

    /// <summary>Brings what the pieces make, and the button to go on.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _finishAnimation = new();

    private Routine? _merge;

    /// <summary>Where the pieces fly to.</summary>
    [Authored] protected SceneObject BlueprintRoot { get; private set; } = null!;

    /// <summary>Where the pieces lie before.</summary>
    [Authored] protected SceneObject MergeSkinsRoot { get; private set; } = null!;

    /// <summary>Where the new thing appears.</summary>
    [Authored] protected SceneObject NewSkinRoot { get; private set; } = null!;

    protected abstract IReadOnlyList<Component> Pieces { get; }

    public override void Create()
    {
        base.Create();
        _finishAnimation.Create();
        _startMergeAnimation.Create();
    }

    protected override void ShowImpl()
    {
        _finishAnimation.ForceHide();
        this.Hear(_continueButton, ClosePopup);
    }

    protected override void HideImpl()
    {
        _merge?.Stop();
        ScreensManager.UnBlockUi(Key);
        _finishAnimation.Close();
        _startMergeAnimation.Close();
        foreach (var piece in Pieces)
        {
            EngineHost.Current.Tweens.Kill(piece);
            piece.Transform.LocalScale = Vector3.One;
        }
    }

    /// <summary>Puts the pieces in their places, and lets them fly into one another.</summary>
    protected void StartMerge()
    {
        _elementsLayout.Enabled = true;
        _merge = StartRoutine(Merge());
    }

    /// <summary>Called when one of the pieces has arrived.</summary>
    protected virtual void PieceMerged() { }

    /// <summary>Makes the new thing when all pieces have arrived; false when there is none.</summary>
    protected abstract bool TryFinishMerge();

    private IEnumerator Merge()
    {
        // A press that was meant for the window before this one must not close it.
        ScreensManager.BlockUi(Key);
        yield return Wait.Seconds(_startCreateDelay);
        ScreensManager.UnBlockUi(Key);
        _elementsLayout.Enabled = false;
        if (_startMergeAnimation.IsValid) _startMergeAnimation.Show(null);
        Tween? last = null;
        foreach (var piece in Pieces)
        {
            last = piece.Transform.MoveTo(BlueprintRoot.Transform.Position, _flyDuration).WithEase(Ease.InBack).WithTag(piece)
                .OnComplete(PieceMerged);
            piece.Transform.ScaleTo(0.3f, _flyDuration).WithEase(Ease.InQuad).WithTag(piece);
            if (piece != Pieces[^1]) yield return Wait.Seconds(_elementsAnimateDelay);
        }
        yield return last;
        if (!TryFinishMerge()) yield break;
        foreach (var piece in Pieces) piece.Transform.LocalScale = Vector3.Zero;
        _finishAnimation.Show();
    }
}
