using System.Globalization;
using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>A window that shows what packs of cards hold at several levels of the packs.</summary>
public interface IUpgradablePackInfoView
{
    UpgradablePackController Controller { get; }

    /// <summary>
    /// The pack of cards that a window marks as the current one; while none is named here, the window marks the one that really
    /// is.
    /// </summary>
    ChangeableValueObject<CardPackReward> VisualCurrentPack { get; }
}

/// <summary>A level of the packs of cards, counted from 0, in a window.</summary>
/// <param name="Other">In place of the level's own pack, one that has no level.</param>
public sealed record PackLevelInfo(int Level, IUpgradablePackInfoView Window, CardPackReward? Other = null)
{
    public CardPackReward Pack => Other ?? Window.Controller.Config.PackOf(Level);
}

/// <summary>Shows what packs of cards hold on one level.</summary>
public sealed class LevelInfoView : BoundView<PackLevelInfo>
{
    [Authored] private ScreenComponentCaller _caller = new();
    [Authored] private TextUniversal _levelText = null!;

    /// <summary>The text of a level of the free pack: {0} is its number.</summary>
    [Authored(Text = true)] private string _levelTextFormat = "{0}";

    /// <summary>The picture of the pack of cards.</summary>
    [Authored] private Image? _packImage;

    [Authored] private SceneObject _chanceRoot = null!;
    [Authored] private LevelRarityChanceView _chancePrefab = null!;

    /// <summary>What is shown for the present level, and for the others.</summary>
    [Authored] private CustomSwitcherValueContainer<LevelStateSwitchableInfo, State> _states = new();

    private readonly List<LevelRarityChanceView> _chanceViews = [];

    /// <summary>
    /// By how much the row has grown because its level is the present one; the rest of its size is up to the list.
    /// </summary>
    private Vector2 _added;

    /// <summary>The height that the row had before a list changed it: the next list finds it so.</summary>
    private float _height;

    public enum State
    {
        None = 0,
        Current = 1,
    }

    public bool IsCurrent { get; private set; }

    public override void Initialize(PackLevelInfo entity, ICanvasVisual canvasVisual)
    {
        Entity = entity;
        _height = Rectangle.SizeDelta.Y;
        _caller.ShowFor(this, Object, canvasVisual);
        if (entity.Other is { } other) _levelText.SetText(other.UiInfo("").Name, true);
        else _levelText.SetText(_levelTextFormat, entity.Level + 1);
        if (_packImage is not null) _packImage.Sprite = entity.Pack.UiInfo("").Sprite;
        foreach (var chance in (entity.Pack.UnpackImpl as RandomUnpackImpl)?.RandomData.Infos ?? [])
            _chanceViews.Spawn(_chancePrefab, _chanceRoot, chance, canvasVisual);
        this.Follow(entity.Window.VisualCurrentPack, RefreshState);
        this.Hear(entity.Window.Controller.CurrentPack, RefreshState);
    }

    public override void Dispose()
    {
        this.StopFollowing();
        _chanceViews.Release();
        Add(default);
        Rectangle.SizeDelta = Rectangle.SizeDelta with { Y = _height };
    }

    private void RefreshState()
    {
        IsCurrent = Entity.Pack == (Entity.Window.VisualCurrentPack.Value ?? Entity.Window.Controller.CurrentPack.Value);
        var shown = _states.ApplyState(IsCurrent ? State.Current : State.None);
        Add(shown?.SizeDelta ?? default);
    }

    private void Add(Vector2 size)
    {
        Rectangle.SizeDelta += size - _added;
        _added = size;
    }

    public sealed class LevelStateSwitchableInfo : StateSwitchableInfo
    {
        /// <summary>By how much the row of this level is larger than the others.</summary>
        [Authored] public Vector2 SizeDelta { get; private set; }
    }
}

/// <summary>Tells how often a pack holds cards of a rarity.</summary>
public sealed class LevelRarityChanceView : BoundView<RandomCardPackData>
{
    [Authored] private ScreenComponentCaller _caller = new();
    [Authored] private TextUniversal _rarityChance = null!;

    /// <summary>
    /// The name of the look in which the rarity of the cards is shown here; see <see cref="BarnRarityInfoTag"/>.
    /// </summary>
    [Authored(Words = typeof(BarnRarityInfoTag))] private string _rarityTag = BarnRarityInfoTag.ChancePopup;

    [Authored] private RarityInfoView _view = null!;

    public override void Initialize(RandomCardPackData entity, ICanvasVisual canvasVisual)
    {
        _caller.ShowFor(this, Object, canvasVisual);
        _rarityChance.SetText($"{entity.ChancePercent.ToString(CultureInfo.InvariantCulture)}%", false);
        _view.Initialize(entity.Rarity.UiInfo(_rarityTag));
    }

    public override void Dispose() => this.StopFollowing();
}
