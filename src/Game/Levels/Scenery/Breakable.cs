using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Levels;

/// <summary>A thing that falls to pieces when it is tapped, or when something runs into it.</summary>
public abstract class Breakable : Component
{
    /// <summary>How much a piece of a broken thing turns as it flies aside.</summary>
    private const float SpinPerSpeed = -120;

    /// <summary>Heard and felt as the object falls to pieces.</summary>
    [Authored] private GameImpactInfo _breakImpact = new();

    /// <summary>How fast the pieces of a broken thing fly off at most, in units of the level in a second.</summary>
    [Authored] private float _explosiveForce = 5;

    /// <summary>Seconds until the pieces of a broken thing are cleared away; 0 leaves them.</summary>
    [Authored] private float _waitForDestroy = 5;

    /// <summary>Seconds until the pieces of a broken thing stay where they are, also those in the air.</summary>
    [Authored] private float _waitForRemoveRigid = 10;

    /// <summary>Whether the object breaks when something runs into it.</summary>
    [Authored] private bool _canCollisionBreak;

    /// <summary>
    /// How fast a blow must be to break the object, in units of the level in a second. At 0 a mere touch does.
    /// </summary>
    [Authored] private float _durability;

    /// <summary>The names of the layers whose objects cannot break this one by touching it.</summary>
    [Authored(Words = typeof(LayerNames))] private string[] _ignoredCollisionLayers = [];

    /// <summary>
    /// Seconds at first in which nothing breaks the object by touching it, while the things around it are still put in place.
    /// </summary>
    [Authored] private float _ignoreCollisionStartDelay = 0.5f;

    /// <summary>
    /// Frames at first in which nothing breaks the object by touching it: the seconds may be over after a single long one.
    /// </summary>
    [Authored] private int _ignoreCollisionStartFrames = 5;

    [Authored(Own = true)] private CommonCollisionEntity? _mainCollisionEntity;

    /// <summary>The part of a breakable thing that can be tapped while it is whole; its pieces take no taps.</summary>
    [Authored] private CommonClickableGameElement? _clickableElement;

    [Authored] private EffectSpawner? _breakEffect;

    private bool _isBroken;
    private double _startTime;
    private int _startFrame;

    /// <summary>Raised when a breakable thing breaks, while its pieces are still in their places.</summary>
    public event Action? OnBeforeBreak;

    public event Action? OnBreak;

    public bool CanBreak { get; set; } = true;

    /// <summary>
    /// The object below which the pieces of a broken thing lie once they have come off; none leaves them with the thing.
    /// </summary>
    public SceneObject? FragmentsSpawnRoot { get; set; }

    public void TriggerBreak() => Break();

    /// <summary>Breaks a breakable thing with a blow that takes all its pieces along.</summary>
    /// <param name="blow">Units of the level in a second.</param>
    /// <param name="spread">By which share of the blow pieces may be faster or slower than others.</param>
    public void TriggerBreak(Vector3 blow, float spread)
    {
        foreach (var fragment in Break()) Push(fragment, blow * Chance.Range(1 - spread, 1 + spread));
    }

    protected override void OnStarted()
    {
        (_startTime, _startFrame) = (Clock.Time, Clock.Frame);
        if (_mainCollisionEntity is not null)
        {
            _mainCollisionEntity.OnTriggerEnter += other => Strike(other, float.Epsilon);
            _mainCollisionEntity.OnCollision += Strike;
        }
        if (_clickableElement is not null) _clickableElement.OnComplete += TriggerBreak;
    }

    /// <summary>Puts the pieces of a breakable thing in the place of the whole one.</summary>
    protected abstract IReadOnlyList<Fragment> TakeApart();

    /// <summary>Takes away what is left of a broken thing after so many seconds.</summary>
    protected virtual void ClearAway(float delay) => Object.Destroy(delay);

    /// <summary>Makes the thing whole again, so that it can be broken once more.</summary>
    protected void Mend() => _isBroken = false;

    /// <summary>
    /// Pushes a piece of the broken thing away from where it lay, and always upwards: nothing flies into the ground.
    /// </summary>
    protected void Push(Fragment fragment)
    {
        var side = Chance.Range(-_explosiveForce, _explosiveForce) / 2;
        Push(fragment, new Vector3(side, Chance.Range(_explosiveForce / 2, _explosiveForce), 0));
    }

    private void Push(Fragment fragment, Vector3 velocity)
    {
        if (FragmentsSpawnRoot is not null) fragment.Object.SetParent(FragmentsSpawnRoot);
        fragment.AddForce(velocity, velocity.X * SpinPerSpeed);
    }

    /// <summary>Breaks the thing and returns its pieces; none when it holds.</summary>
    private IReadOnlyList<Fragment> Break()
    {
        if (!CanBreak || _isBroken) return [];
        _isBroken = true;
        var fragments = TakeApart();
        OnBeforeBreak?.Invoke();
        foreach (var fragment in fragments) Push(fragment);
        if (_breakImpact.Impact()) _breakEffect?.Spawn();
        if (_waitForRemoveRigid > 0 && _waitForRemoveRigid < _waitForDestroy)
            Tween.Wait(_waitForRemoveRigid, () => Rest(fragments));
        if (_waitForDestroy > 0) ClearAway(_waitForDestroy);
        OnBreak?.Invoke();
        return fragments;
    }

    private static void Rest(IReadOnlyList<Fragment> fragments)
    {
        foreach (var fragment in fragments)
            if (fragment.Exists()) fragment.IsKinematic = true;
    }

    private void Strike(BoxCollider other, float speed)
    {
        var isSettled = Clock.Time >= _startTime + _ignoreCollisionStartDelay && Clock.Frame >= _startFrame + _ignoreCollisionStartFrames;
        if (!isSettled || !_canCollisionBreak || speed <= _durability) return;
        if (!LayerUtills.Contains(LayerUtills.GetLayerMask(_ignoredCollisionLayers), other.Object.Layer)) TriggerBreak();
    }
}
