using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>A guest of honour: first a mark in the level, then somebody at the counter.</summary>
public sealed class VipPlacementInfo(Vector3 spawnPosition)
{
    /// <summary>Raised when the player calls the guest of honour.</summary>
    public event Action<VipPlacementInfo>? OnViewClicked;

    /// <summary>Raised when the guest of honour's mark is gone.</summary>
    public event Action<VipPlacementInfo>? OnViewFinished;

    public Vector3 SpawnPosition => spawnPosition;

    /// <summary>The mark of the guest of honour; none any more after the guest has come.</summary>
    public VipPlacementView? View { get; private set; }

    /// <summary>The guest of honour in this place; none before the player has called.</summary>
    public CustomerImpl? Vip { get; set; }

    public OrderData? Order => Vip?.OrderExt?.OrderData.Value;

    public void ShowView(VipPlacementView prefab, SceneObject? root)
    {
        View = PoolUtils.GetFromPool(prefab, spawnPosition, Quaternion.Identity, root);
        View.Initialize(this);
    }

    public void InvokeViewClick() => OnViewClicked?.Invoke(this);

    public void InvokeViewFinish() => OnViewFinished?.Invoke(this);

    public void DisposeView()
    {
        if (View is not { } view) return;
        View = null;
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }
}

/// <summary>The mark that stands where a guest of honour will come, until the player taps it.</summary>
public sealed class VipPlacementView : Component, IClickComponent, IIngameDirectionTarget
{
    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();

    /// <summary>Moves the guest of honour's mark all the time.</summary>
    [Authored] private DynamicUiElementsSequence _idleAnimation = null!;

    [Authored] private DynamicUiElementsSequence _clickAnimation = null!;

    private bool _isCreated;

    public VipPlacementInfo? Info { get; private set; }

    public bool TakesTaps { get; private set; }

    Transform IIngameDirectionTarget.Transform => Transform;

    public void Initialize(VipPlacementInfo info)
    {
        (Info, TakesTaps) = (info, true);
        if (!_isCreated) _showHideAnimation.Create();
        _isCreated = true;
        _idleAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        _clickAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        _showHideAnimation.Show(() => _idleAnimation.AnimateShow());
    }

    public void ProcessInputClick()
    {
        if (!TakesTaps) return;
        TakesTaps = false;
        _clickAnimation.AnimateShow();
        Info?.InvokeViewClick();
    }

    public void Hide(Action callback)
    {
        TakesTaps = false;
        _idleAnimation.Close();
        _showHideAnimation.Hide(callback);
    }

    public void Dispose()
    {
        _showHideAnimation.Close();
        _idleAnimation.Close();
        _clickAnimation.Close();
        Info = null;
    }
}
