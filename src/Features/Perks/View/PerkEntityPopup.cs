using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Perks;

public sealed class PerkEntityPopupShowInfo : PopupShowInfo
{
    public required PerkEntity Entity { get; init; }
}

/// <summary>The window that shows one talent closely: here the talent is learned and practised.</summary>
public sealed class PerkEntityPopup : PopupBase
{
    [Authored] private SceneObject _visualRoot = null!;

    /// <summary>What a talent looks like before and after it is learned.</summary>
    [Authored] private ValueContainerByEnum<EntityStateInfo, PerkState> _stateInfos = new();

    /// <summary>Raised with the part of the talent's window that is shown now; with none when nothing is shown.</summary>
    public event Action<PerkEntityPopupUiVisual?>? OnVisualChanged;

    public PerkEntity? PerkEntity { get; private set; }

    public PerkEntityPopupUiVisual? Visual { get; private set; }

    protected override void ShowImpl()
    {
        if (ShowData is not PerkEntityPopupShowInfo info) return;
        PerkEntity = info.Entity;
        this.Follow(PerkEntity.State, ApplyState);
    }

    /// <summary>
    /// The talent's picture is given back for later use only when its window has gone, since it disappears with the window.
    /// </summary>
    protected override void HideFinishImpl()
    {
        Remove();
        PerkEntity = null;
    }

    protected override void OnFormChanged()
    {
        if (PerkEntity is { } perk) ApplyState(perk.State.Value);
    }

    private void ApplyState(PerkState state)
    {
        Remove();
        if (_stateInfos.TryGetValue(state, out var info))
        {
            Visual = PoolUtils.GetFromPool(info.Visual, _visualRoot);
            Visual.Initialize(this);
        }
        OnVisualChanged?.Invoke(Visual);
    }

    private void Remove()
    {
        if (Visual is not { } old) return;
        Visual = null;
        old.Dispose();
        PoolUtils.ReturnObject(old);
    }

    /// <summary>What a talent in one state looks like.</summary>
    [Authored]
    public sealed class EntityStateInfo
    {
        public PerkEntityPopupUiVisual Visual { get; set; } = null!;
    }
}
