using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Shows an offer somewhere in the interface: the parts of this view decide what of the offer is seen.</summary>
public sealed class OfferView : Component, IScreenComponent
{
    /// <summary>
    /// The shop offer that this view shows if it belongs to the offer's own window; other views are told theirs.
    /// </summary>
    [Authored] private OfferConfig? _overrideConfig;

    [Authored] private List<OfferViewExt> _exts1 = [];
    [Authored] private List<OfferViewExt> _exts2 = [];
    [Authored] private List<OfferViewExt> _exts3 = [];

    private ExtController<OfferViewExt>? _exts;

    /// <summary>Raised when the offer's view goes back to its pool.</summary>
    public event Action? OnDespawned;

    /// <summary>The offer's view has its turn after its buttons, which forget their prices when they are hidden.</summary>
    public float Order => 1;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public OfferEntity OfferEntity { get; private set; } = null!;

    /// <summary>The view of another offer beside which this one is shown.</summary>
    public OfferView? MainView { get; set; }

    public T? GetExt<T>() where T : OfferViewExt => _exts?.GetExt<T>();

    public void Setup(OfferEntity offer)
    {
        OfferEntity = offer;
        _exts = ExtController.Of<OfferViewExt, OfferView>(this);
        _exts.AddExts(_exts1);
        _exts.AddExts(_exts2);
        _exts.AddExts(_exts3);
    }

    public void Create()
    {
        if (_exts is null && _overrideConfig is not null) Setup(_overrideConfig.OfferEntity);
        if (_exts is null) Log.Error($"{Object.Name} didn't setup and no any _overrideConfig");
        _exts?.Create();
    }

    public void Show() => _exts?.Initialize();

    public void Hide() => _exts?.Dispose();

    /// <summary>Takes the offer when the player has paid.</summary>
    public void Take(ResourceChangeInfo changeInfo, Vector3 position)
    {
        // The next shop offer moves to where the finger still is, so nothing there answers a press for a moment.
        Object.Parent?.RestFor(1);
        OfferEntity.Take(changeInfo, position);
        foreach (var ext in _exts!.Exts) ext.Collect();
    }

    public void Despawn()
    {
        OnDespawned?.Invoke();
        OnDespawned = null;
        MainView = null;
        PoolUtils.ReturnObject(this);
    }
}

/// <summary>An extension of an offer's view that shows something of the offer.</summary>
public abstract class OfferViewExt : OwnedPart<OfferView>
{
    public OfferView View => Owner;

    public OfferEntity Offer => Owner.OfferEntity;

    /// <summary>Called when the player has taken the offer.</summary>
    public void Collect() => CollectImpl();

    protected virtual void CollectImpl() { }
}
