using Farmstead.Effects;

namespace Farmstead.Cafe;

/// <summary>The investor himself.</summary>
public sealed class InvestorImpl : CharacterImpl
{
    /// <summary>The effect where the investor appears.</summary>
    [Authored] private EffectSpawner? _spawnEffect;

    /// <summary>The glow around the investor.</summary>
    [Authored] private EffectSpawner? _idleEffect;

    /// <summary>Surrounds the investor while he brings more than money.</summary>
    [Authored] private EffectSpawner? _gemsIdleEffect;

    /// <summary>The effect where the investor disappears after a deal.</summary>
    [Authored] private EffectSpawner? _hideEffect;

    [Authored] private GameImpactInfo _spawnImpact = new();

    private SpawnedEffect? _spawnedIdleEffect;

    /// <summary>The player can no longer talk to the investor.</summary>
    public event Action? OnDisableInput;

    /// <summary>What became of the investor's offer. Remembered after he has gone: it decides when he comes again.</summary>
    public IdleCharacterState State { get; private set; }

    /// <summary>Whether the investor has begun to wait for the player.</summary>
    public bool HasOffered { get; set; }

    public void ShowOffer() => (Character.InfoController.Impl as InvestorInfoController)?.ShowOffer();

    /// <summary>Lets the investor wait on: the player may ask him again.</summary>
    public void WaitOn() => State = IdleCharacterState.None;

    public void Click() => State = IdleCharacterState.Clicked;

    public void Skip() => State = IdleCharacterState.ClickedSkip;

    public void Confirm()
    {
        State = IdleCharacterState.ClickedConfirm;
        Character.StateController.TryChangeState();
    }

    public void DisableInput()
    {
        Character.SwitchCollider(false);
        // The next bubble waits until the investor's offer has gone.
        Character.InfoController.HideCurrentAnimated(() => OnDisableInput?.Invoke());
    }

    public void AnimateKill()
    {
        _hideEffect?.Spawn();
        Character.Kill();
    }

    protected override void InitializeImpl()
    {
        (State, HasOffered) = (IdleCharacterState.None, false);
        Character.SwitchCollider(true);
        _spawnEffect?.Spawn();
        var bringsMore = Character.Level?.InvestorDirector is { Offer.HasProfitAdditional: true };
        _spawnedIdleEffect = (bringsMore ? _gemsIdleEffect : _idleEffect)?.Spawn();
        _spawnImpact.Impact();
        if (Character.Level?.InvestorDirector is not { IsSilent: true }) ShowOffer();
    }

    protected override void DisposeImpl()
    {
        _spawnedIdleEffect?.DestroyEffectImmediate(false);
        _spawnedIdleEffect = null;
    }
}

/// <summary>Shows over the investor's head what he offers.</summary>
public sealed class InvestorInfoController : CharacterInfoImpl
{
    [Authored] private InvestorInGamePopup _investorPopupPrefab = null!;

    public void ShowOffer() => Controller.ShowInfo(_investorPopupPrefab);
}
