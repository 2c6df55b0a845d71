using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

public sealed class UpgradablePackInfoPopupShowInfo : PopupShowInfo
{
    public required UpgradablePackController Controller { get; init; }
}

/// <summary>Tells what packs of cards hold on each of their levels.</summary>
public sealed class UpgradablePackInfoPopup : PopupBase, IUpgradablePackInfoView
{
    [Authored] private SceneObject _infosRoot = null!;
    [Authored] private LevelInfoView _prefab = null!;
    [Authored] private CustomScrollRect _scroll = null!;
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    /// <summary>Packs that hold the same at each level, and stay in view.</summary>
    [Authored] private List<CardPackReward> _otherPacks = [];

    [Authored] private SceneObject _otherPacksRoot = null!;

    private readonly List<LevelInfoView> _views = [];

    public UpgradablePackController Controller { get; private set; } = null!;

    public ChangeableValueObject<CardPackReward> VisualCurrentPack { get; } = new();

    protected override void PreShowImpl()
    {
        if (ShowData is not UpgradablePackInfoPopupShowInfo info) return;
        Controller = info.Controller;
        for (var level = 0; level < Controller.Config.Upgrades.Count; level++)
            _views.Spawn(_prefab, _infosRoot, new PackLevelInfo(level, this), this);
        foreach (var pack in _otherPacks) _views.Spawn(_prefab, _otherPacksRoot, new PackLevelInfo(0, this, pack), this);
        GuiUtils.ForceRefresh(_sizeFitters);
        this.Follow(Controller.CurrentPack, Focus);
    }

    protected override void HideFinishImpl() => _views.Release();

    private void Focus()
    {
        if (_views.Find(static view => view.IsCurrent) is { } current)
            ScrollViewFocusFunctions.FocusOnItem(_scroll, current.Rectangle);
    }
}

public sealed class FakeUpgradablePackInfoShowInfo : PopupShowInfo
{
    public required UpgradablePackController Controller { get; init; }

    /// <summary>The level whose packs the popup shows as the present ones, counted from 0.</summary>
    public int StartLevel { get; init; }
}

/// <summary>Celebrates that packs of cards have got better. The player has nothing to press.</summary>
public sealed class FakeUpgradablePackInfoPopup : PopupBase, IUpgradablePackInfoView
{
    /// <summary>Brings the whole celebration, and takes it away.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _customShowHideAnimation = new();

    /// <summary>Leads from the old level to the new one.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _levelUpAnimation = new();

    /// <summary>The level before the old one; the old level and the new one follow.</summary>
    [Authored] private ViewInfo _prevInfo = new();

    [Authored] private ViewInfo _currentInfo = new();
    [Authored] private ViewInfo _nextInfo = new();

    private readonly List<LevelInfoView> _views = [];

    public UpgradablePackController Controller { get; private set; } = null!;

    public ChangeableValueObject<CardPackReward> VisualCurrentPack { get; } = new();

    public override void Create()
    {
        base.Create();
        _customShowHideAnimation.Create();
        _levelUpAnimation.Create();
    }

    /// <summary>Makes the new level the present one, unless all windows were closed meanwhile.</summary>
    public void SetTargetVisual()
    {
        if (_views.Count > 0) VisualCurrentPack.Value = _views[^1].Entity.Pack;
    }

    public IEnumerator AnimateLevelTransition()
    {
        yield return _customShowHideAnimation.Show();
        yield return _levelUpAnimation.Show();
        yield return _customShowHideAnimation.Hide();
    }

    protected override void ShowImpl()
    {
        if (ShowData is not FakeUpgradablePackInfoShowInfo info) return;
        Controller = info.Controller;
        VisualCurrentPack.Value = Controller.Config.PackOf(info.StartLevel);
        if (info.StartLevel > 0) Add(_prevInfo, info.StartLevel - 1);
        Add(_currentInfo, info.StartLevel);
        Add(_nextInfo, Math.Min(info.StartLevel + 1, Controller.Progression.MaxLevel));
        _customShowHideAnimation.ForceHide();
        _levelUpAnimation.ForceHide();
    }

    protected override void HideFinishImpl()
    {
        _views.Release();
        VisualCurrentPack.Value = null;
    }

    private void Add(ViewInfo info, int level) => _views.Spawn(info.Prefab, info.Root, new PackLevelInfo(level, this), this);

    /// <summary>The look of one level, and the place where it is shown.</summary>
    [Authored]
    public sealed class ViewInfo
    {
        public LevelInfoView Prefab { get; set; } = null!;

        public SceneObject Root { get; set; } = null!;
    }
}

/// <summary>Moves the mark from the old level to the new one.</summary>
[Authored]
public sealed class BarnUpgradableFakeInfoSetVisualTweenSettings : OneTimePlayUiAnimationTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new BarnUpgradableFakeInfoSetVisualTween(this);
}

public sealed class BarnUpgradableFakeInfoSetVisualTween(BarnUpgradableFakeInfoSetVisualTweenSettings settings)
    : OneTimePlayUiAnimationTween(settings)
{
    protected override void FinishPlay() => Target?.GetAbove<FakeUpgradablePackInfoPopup>()?.SetTargetVisual();
}
