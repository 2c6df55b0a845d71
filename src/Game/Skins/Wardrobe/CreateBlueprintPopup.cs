using System.Collections;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A request to make something from a drawing.</summary>
public sealed class CreateBlueprintPopupShowInfo : PopupShowInfo
{
    public required BlueprintSkinExt BlueprintSkinData { get; init; }
}

/// <summary>Lets the pieces fly into the drawing one after another, and gives the player what comes of it.</summary>
public sealed class CreateBlueprintPopup : PopupBase
{
    /// <summary>Seconds before the first one flies.</summary>
    [Authored] private float _startCreateDelay = 0.6f;

    /// <summary>Seconds from one to the next.</summary>
    [Authored] private float _elementsAnimateDelay = 0.25f;

    /// <summary>Seconds that each one flies.</summary>
    [Authored] private float _flyDuration = 0.45f;

    [Authored] private SceneObject _newSkinRoot = null!;
    [Authored] private SceneObject _blueprintRoot = null!;
    [Authored] private SceneObject _mergeSkinsRoot = null!;

    /// <summary>Lets go of the pieces when they fly.</summary>
    [Authored] private LayoutGroup _elementsLayout = null!;

    [Authored] private Button _continueButton = null!;

    /// <summary>Brings what was made, and the button.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _finishAnimation = new();

    private readonly List<SkinView> _mergeItems = [];
    private readonly List<SkinView> _others = [];
    private Routine? _merge;

    public override void Create()
    {
        base.Create();
        _finishAnimation.Create();
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        _finishAnimation.ForceHide();
        this.Hear(_continueButton, ClosePopup);
        if (ShowData is not CreateBlueprintPopupShowInfo info) return;
        var blueprint = info.BlueprintSkinData;
        _others.Add(SkinViews.Create(blueprint.Skin, _blueprintRoot, SkinUiInfoTag.ItemMergePopup_Main, this));
        foreach (var piece in blueprint.MergeInfos) _mergeItems.Add(SkinViews.Create(piece.Data, _mergeSkinsRoot, SkinUiInfoTag.ItemMergePopup, this));
        _elementsLayout.Enabled = true;
        _merge = StartRoutine(Merge(blueprint));
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        _merge?.Stop();
        _merge = null;
        _finishAnimation.Close();
        foreach (var view in _mergeItems)
        {
            EngineHost.Current.Tweens.Kill(view);
            view.Transform.LocalScale = Vector3.One;
        }
        SkinViews.Release(_mergeItems);
        SkinViews.Release(_others);
    }

    private IEnumerator Merge(BlueprintSkinExt blueprint)
    {
        yield return Wait.Seconds(_startCreateDelay);
        _elementsLayout.Enabled = false;
        Tween? last = null;
        foreach (var view in _mergeItems)
        {
            last = view.Transform.MoveTo(_blueprintRoot.Transform.Position, _flyDuration).WithEase(Ease.InBack).WithTag(view);
            view.Transform.ScaleTo(0.3f, _flyDuration).WithEase(Ease.InQuad).WithTag(view);
            if (view != _mergeItems[^1]) yield return Wait.Seconds(_elementsAnimateDelay);
        }
        yield return last;
        _merge = null;
        FinishMerge(blueprint);
    }

    private void FinishMerge(BlueprintSkinExt blueprint)
    {
        if (blueprint.Merge(new ResourceChangeInfo(VisualAnalyticsId, VisualAnalyticsId, "untracked")) is not { } made) return;
        foreach (var view in _mergeItems) view.Transform.LocalScale = Vector3.Zero;
        _others.Add(SkinViews.Create(made, _newSkinRoot, SkinUiInfoTag.ItemMergePopup_Main, this));
        _finishAnimation.Show();
    }
}
