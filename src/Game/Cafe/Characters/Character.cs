using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// A figure that lives in a level: guest, staff, visitor. Its container takes it from a pool, refreshes it in every frame, and
/// gives it back when it is killed.
/// </summary>
public sealed class Character : Component
{
    /// <summary>The place of figures in the drawing order: before signs, but behind parcels.</summary>
    private static readonly SortingData BeforeAll = new(0, 23, false);

    /// <summary>What the figure is: a guest, a cook, an animal.</summary>
    [Authored] public CharacterImpl Impl { get; private set; } = new DummyCharacterImpl();

    [Authored] public CharacterStateController StateController { get; private set; } = new();
    [Authored] public CharacterMovingController MovingController { get; private set; } = new PathCharacterMovingController();
    [Authored] public CharacterAnimatorController AnimatorController { get; private set; } = new();
    [Authored] public CharacterVisualController VisualController { get; private set; } = new DummyCharacterVisualController();

    /// <summary>What the figure is able to do.</summary>
    [Authored] private List<CharacterExtension> _extensions = [];

    /// <summary>Further abilities of the figure, which variants of the template add.</summary>
    [Authored] private List<CharacterExtension> _override1Exts = [];

    [Authored] private List<CharacterExtension> _override2Exts = [];
    [Authored] private List<CharacterExtension> _override3Exts = [];

    /// <summary>Plays where the figure leaves the level.</summary>
    [Authored] private EffectSpawner? _killEffect;

    /// <summary>What the marks at the screen's edge point to.</summary>
    [Authored] public IWocTarget? WocTarget { get; private set; }

    /// <summary>Hears when the figure is tapped.</summary>
    [Authored(Own = true)] public CharacterComponent? CharacterComponent { get; private set; }

    [Authored(Own = true)] private BoxCollider? _collider;

    /// <summary>What the figure shows above its head.</summary>
    [Authored] public CharacterInfoController InfoController { get; private set; } = new();

    [Authored(Own = true)] private SortingGroup? _sorting;

    /// <summary>Lets the figure appear softly when it comes on foot.</summary>
    [Authored] private CharacterFade? _fade;

    /// <summary>Whether the figure has clothes of its own, and is given none of those that others get.</summary>
    [Authored] public bool HasSpecialSkin { get; private set; }

    private ExtController<CharacterController>? _exts;
    private SortingData _defaultSorting;
    private SortingData _usualSorting;

    public event Action<Character>? OnKilled;

    public event Action? OnTimerStopEvent;

    public Level? Level { get; private set; }

    public PoolType PoolType { get; set; } = PoolType.Optimized;

    public ICharacterContainer? Container { get; set; }

    public ContainerSpawnData? SpawnData { get; set; }

    public bool IsPlayer { get; private set; }

    /// <summary>Of several parts of a kind, the first counts.</summary>
    public ExtController<CharacterController> Exts => _exts!;

    public CharacterObjectsSkinController? ObjectSkinController => VisualController.ObjectSkinController;

    /// <summary>The point of the figure at which texts and bubbles appear.</summary>
    public Transform CenterPoint => MovingController.MovingTransform;

    /// <summary>
    /// Makes the figure ready to come: puts it together if it is new, and undoes what its last stay has changed.
    /// </summary>
    public void TryCreate()
    {
        if (_exts is null) Create();
        SetSorting(_defaultSorting);
        for (var i = 0; i < Exts.Count; i++) Exts[i].InitialCreate();
    }

    public void Initialize(Level? level)
    {
        Level = level;
        VisualController.Initialize();
        InfoController.Initialize();
        // The state machine comes last: its first state finds everything ready.
        Exts.Initialize();
    }

    public void Refresh(float deltaTime)
    {
        StateController.Refresh(deltaTime);
        MovingController.Refresh(deltaTime);
        // The figure may have left the level just now.
        if (Level is not null) _fade?.Refresh(deltaTime);
    }

    public void Kill()
    {
        Impl.Kill();
        _killEffect?.Spawn();
        OnKilled?.Invoke(this);
    }

    public void Dispose()
    {
        Exts.Dispose();
        VisualController.Dispose();
        InfoController.Dispose();
        (Container, Level, SpawnData) = (null, null, null);
    }

    public void SetSorting(SortingData sortingData)
    {
        if (_sorting is not null) sortingData.Apply(_sorting);
        VisualController.SetSorting(sortingData);
    }

    /// <summary>Draws the figure over all that stands in the level, or where it was drawn before.</summary>
    public void SwitchBeforeAll(bool isBefore)
    {
        if (_sorting is null) return;
        if (isBefore) _usualSorting = new SortingData(_sorting);
        (isBefore ? BeforeAll : _usualSorting).Apply(_sorting);
    }

    /// <summary>Ends at once what is done only for a certain time, such as waiting for the player.</summary>
    public void ForceStopTimer() => OnTimerStopEvent?.Invoke();

    public void SwitchCollider(bool isActive)
    {
        if (_collider is not null) _collider.Enabled = isActive;
    }

    private void Create()
    {
        _exts = new ExtController<CharacterController>(
            ext => ext.AwakeCreate(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        _exts.AddExts(_extensions);
        _exts.AddExts(_override1Exts);
        _exts.AddExts(_override2Exts);
        _exts.AddExts(_override3Exts);
        IsPlayer = _exts.Contains<PlayerCharacterExtension>();
        if (_fade is not null) _exts.AddExts([_fade]);
        _exts.AddExts([Impl, MovingController, AnimatorController, StateController]);
        if (_sorting is not null) _defaultSorting = new SortingData(_sorting);
        VisualController.Create();
        _exts.Create();
    }
}

/// <summary>The role of a figure that has none of its own.</summary>
public sealed class DummyCharacterImpl : CharacterImpl;

/// <summary>A tap on what hangs over a figure is a tap on the figure.</summary>
public sealed class TapsFigureBelow : Component, IClickComponent
{
    public void ProcessInputClick() => Object.GetAbove<CharacterComponent>()?.ProcessInputClick();
}

/// <summary>Hears when a figure is tapped.</summary>
public sealed class CharacterComponent : Component, IClickComponent
{
    public event Action? OnClicked;

    public void ProcessInputClick() => OnClicked?.Invoke();
}
