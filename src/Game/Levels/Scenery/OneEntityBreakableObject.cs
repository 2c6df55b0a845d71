using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Levels;

/// <summary>Falls to pieces when it is tapped, or when something runs into it.</summary>
public sealed class OneEntityBreakableObject : Component
{
    /// <summary>Heard and felt as it breaks.</summary>
    [Authored] private GameImpactInfo _breakImpact = new();

    /// <summary>How fast the pieces fly off at most, in units of the level in a second.</summary>
    [Authored] private float _explosiveForce = 5;

    /// <summary>Seconds until the pieces are cleared away; 0 leaves them.</summary>
    [Authored] private float _waitForDestroy = 5;

    /// <summary>Whatever runs into it breaks it.</summary>
    [Authored] private bool _canCollisionBreak;

    [Authored] private List<Fragment> _fragments = [];

    /// <summary>What is seen of the whole, and what of the pieces.</summary>
    [Authored] private ObjectsSwitcher _aliveSwitcher = new();

    [Authored(Own = true)] private CommonCollisionEntity? _mainCollisionEntity;

    /// <summary>What is to be tapped: part of the whole, for pieces answer no more.</summary>
    [Authored] private CommonClickableGameElement? _clickableElement;

    [Authored] private EffectSpawner? _breakEffect;

    private bool _isBroken;

    /// <summary>The pieces are still in their places.</summary>
    public event Action? OnBeforeBreak;

    public event Action? OnBreak;

    public bool CanBreak { get; set; } = true;

    /// <summary>Where the pieces lie once they have come off; none leaves them with the object.</summary>
    public SceneObject? FragmentsSpawnRoot { get; set; }

    public void TriggerBreak()
    {
        if (!CanBreak || _isBroken) return;
        _isBroken = true;
        SwitchActivity(false);
        OnBeforeBreak?.Invoke();
        foreach (var fragment in _fragments) Push(fragment);
        if (_breakImpact.Impact()) _breakEffect?.Spawn();
        if (_waitForDestroy > 0) Object.Destroy(_waitForDestroy);
        OnBreak?.Invoke();
    }

    /// <summary>Knocks off so many of its pieces; the others hold together.</summary>
    public void BreakRandomFragment(int count)
    {
        SwitchActivity(false);
        for (; count > 0 && _fragments.Count > 0; count--)
        {
            var index = Chance.Range(0, _fragments.Count);
            Push(_fragments[index]);
            _fragments.RemoveAt(index);
        }
    }

    /// <summary>Shows the whole or its pieces.</summary>
    public void SwitchActivity(bool isWhole)
    {
        _aliveSwitcher.SwitchActivity(isWhole);
        if (!isWhole) return;
        foreach (var fragment in _fragments) fragment.IsKinematic = true;
    }

    protected override void OnStarted()
    {
        SwitchActivity(true);
        if (_mainCollisionEntity is not null) _mainCollisionEntity.OnTriggerEnter += OnSomethingEntered;
        if (_clickableElement is not null) _clickableElement.OnComplete += TriggerBreak;
    }

    private void OnSomethingEntered(BoxCollider other)
    {
        if (_canCollisionBreak) TriggerBreak();
    }

    /// <summary>Away from where it lay, and always upwards: nothing flies into the ground.</summary>
    private void Push(Fragment fragment)
    {
        if (FragmentsSpawnRoot is not null) fragment.Object.SetParent(FragmentsSpawnRoot);
        var side = Chance.Range(-_explosiveForce, _explosiveForce) / 2;
        fragment.AddForce(new Vector3(side, Chance.Range(_explosiveForce / 2, _explosiveForce), 0), -side * 120);
    }
}
