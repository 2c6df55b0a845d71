using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>The view of a thing that the shop sells.</summary>
public sealed class ShopUiElement : Component, IShopUiElement
{
    /// <summary>The kind of thing, for the statistics.</summary>
    [Authored] private string _category = "";

    /// <summary>Comes into the middle when the shop points at the thing; left out, the one on the same object.</summary>
    [Authored(Own = true)] public Rectangle Root { get; private set; } = null!;

    /// <summary>Tells the widgets on the card when the thing changes.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    /// <summary>Plays when the shop points at the thing.</summary>
    [Authored] private DynamicUiElementsSequence? _focusAnimation;

    [Authored] private List<ShopElementViewExt> _exts1 = [];
    [Authored] private List<ShopElementViewExt> _exts2 = [];
    [Authored] private List<ShopElementViewExt> _exts3 = [];

    private bool _isCreated;

    public ShopUiElement() => Exts = ExtController.Of<ShopElementViewExt, ShopUiElement>(this);

    public event Action<ShopUiElement>? OnPurchased;

    public ICanvasVisual VisualRoot { get; private set; } = null!;

    public ShopElementConfig ElementConfig { get; private set; } = null!;

    public ShopElement Element { get; private set; } = null!;

    public ExtController<ShopElementViewExt> Exts { get; }

    /// <summary>Says where else than in the shop the thing is sold, for the statistics.</summary>
    public string CategoryPostfix { get; set; } = "";

    public string Id => ElementConfig.AnalyticsName;

    public string Category => CategoryPostfix.Length == 0 ? _category : $"{_category}_{CategoryPostfix}";

    public string PurchaseType { get; private set; } = "";

    public void Initialize(ShopElementConfig config, ICanvasVisual visual)
    {
        if (!_isCreated) CreateExts();
        (VisualRoot, ElementConfig, Element) = (visual, config, ShopManager.Instance.GetShopElement(config));
        _caller.Show(visual);
        _focusAnimation?.ForceSetTargetValue(AnimationTargetValueType.Start);
        Exts.Initialize();
    }

    public void Dispose()
    {
        Exts.Dispose();
        _caller.Hide();
        _focusAnimation?.Close();
        CategoryPostfix = "";
        OnPurchased = null;
    }

    /// <summary>The shop has scrolled here.</summary>
    /// <param name="delay">Seconds until the element draws the eye; below 0 its own.</param>
    public void FocusFinish(float delay)
    {
        if (_focusAnimation is null) return;
        if (delay >= 0) _focusAnimation.StartShowDelay = delay;
        _focusAnimation.AnimateShow();
    }

    /// <summary>Called once the player has the things.</summary>
    public void SendPurchase(ResourceChangeInfo changeInfo)
    {
        PurchaseType = changeInfo.PurchaseType;
        ShopManager.Instance.SendPurchase(this);
        OnPurchased?.Invoke(this);
    }

    /// <summary>The parts that the card has in a window of the other form take the place of those until now.</summary>
    protected override void OnFormChanged()
    {
        if (!_isCreated) return;
        Exts.RemoveExts([.. Exts.Exts]);
        AddExts();
    }

    private void CreateExts()
    {
        _isCreated = true;
        _caller.Root ??= Object;
        AddExts();
        Exts.Create();
    }

    private void AddExts()
    {
        Exts.AddExts(_exts1);
        Exts.AddExts(_exts2);
        Exts.AddExts(_exts3);
    }
}

/// <summary>Adds something to the view.</summary>
public abstract class ShopElementViewExt : OwnedPart<ShopUiElement>
{
    public ShopUiElement View => Owner;
}
