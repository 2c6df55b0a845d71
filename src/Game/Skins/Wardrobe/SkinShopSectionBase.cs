using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A tab that shows the clothes of one kind, a view for each piece.</summary>
public abstract class SkinShopSectionBase : SectionBase
{
    /// <summary>The clothes that the player can get here, in the order in which they lie.</summary>
    [Authored] private List<ShopSubsectionBaseInfo> _shopSubsections = [];

    /// <summary>Makes a carousel of the clothes, which begins at the worn piece; left out, they lie in a plain list.</summary>
    [Authored] private ScrollContentController? _scrollContentController;

    private readonly List<SkinView> _createdButtons = [];

    /// <summary>Work that is done at the end of the frame, however often it was asked for.</summary>
    private readonly HashSet<Action> _awaited = [];

    private bool _isShown;

    public abstract ISkinHandler SkinHandler { get; }

    public IReadOnlyList<SkinView> CreatedButtons => _createdButtons;

    /// <summary>Makes all views anew at the end of the frame.</summary>
    public void TryInitializeShopButtons() => DoOnce(InitializeShopButtons);

    /// <summary>Looks again, at the end of the frame, at all clothes that the tab shows.</summary>
    public void TryRefreshSection() => DoOnce(RefreshSection);

    protected override void InitializeImpl()
    {
        _isShown = true;
        InitializeShopButtons();
    }

    protected override void DisposeImpl()
    {
        _isShown = false;
        DisposeAllCreated();
    }

    /// <summary>Makes the views of the clothes that are for sale.</summary>
    protected abstract void InitializeShopButtonsImpl();

    protected virtual void DisposeAllCreated()
    {
        foreach (var view in _createdButtons) view.OnRefreshEvent -= TryRefreshSection;
        SkinViews.Release(_createdButtons);
    }

    protected override void RefreshSectionImpl()
    {
        foreach (var view in _createdButtons) view.RefreshButtonSilent();
    }

    /// <summary>The clothes lie in other places in a wide window.</summary>
    protected override void OnFormChanged() => TryInitializeShopButtons();

    /// <summary>Where a missing piece lies among those that can be got here; one that is not named there comes last.</summary>
    protected int PlaceForSale(ISkinReward piece)
    {
        var place = 0;
        foreach (var subsection in _shopSubsections)
            foreach (var named in subsection.SubsectionSkins)
            {
                if (named == piece) return place;
                place++;
            }
        return place;
    }

    protected SkinView CreateSkinButton(SkinRewardEntity entity, SceneObject root, string infoTag)
    {
        var view = SkinViews.Create(entity, root, infoTag, VisualRoot);
        view.OnRefreshEvent += TryRefreshSection;
        _createdButtons.Add(view);
        return view;
    }

    protected void Sort(Comparison<SkinView> comparison) => SkinViews.Sort(_createdButtons, comparison);

    private void InitializeShopButtons()
    {
        DisposeAllCreated();
        InitializeShopButtonsImpl();
        RefreshSection();
        RefreshSize();
        if (_scrollContentController is not { } carousel) return;
        carousel.CustomDefaultFocusIndex = _createdButtons.FindLastIndex(static view => view.Entity is { IsUsed: true });
        DelayManager.Instance.ExecuteBeforeLateUpdate(carousel.FullRefresh);
    }

    private void DoOnce(Action action)
    {
        if (!_awaited.Add(action)) return;
        DelayManager.Instance.ExecuteInEndOnFrame(() =>
        {
            _awaited.Remove(action);
            if (_isShown) action();
        });
    }
}

/// <summary>A group of clothes on a tab of the wardrobe.</summary>
[Authored]
public sealed class ShopSubsectionBaseInfo
{
    public List<RewardSO> SubsectionSkins { get; set; } = [];
}
