using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

public static class MultiStateFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls whenever the button's price was paid, if there is such a button.</summary>
        public void Hear(MultiStateUiController? button, Action handler)
        {
            if (button is null) return;
            button.OnSuccessEvent += handler;
            follower.AtEnd(() => button.OnSuccessEvent -= handler);
        }
    }
}

/// <summary>
/// A pay button that can ask for a price, offer an advert or give for free, one of them at a time. Its owner chooses which,
/// hears how the payment went, and gives the player what was paid for.
/// </summary>
public sealed class MultiStateUiController : Component, IScreenComponent
{
    /// <summary>The look as long as nobody has chosen another one.</summary>
    [Authored] public MultiButtonStateComponent? DefaultState { get; private set; }

    /// <summary>Whether the statistics hear how a payment went.</summary>
    [Authored] private bool _isAnalyticsEnabled = true;

    /// <summary>What is paid for, in the statistics.</summary>
    [Authored] public string MainPurpose { get; private set; } = "";

    /// <summary>All looks that it can have. Of several of a kind, the first one is taken.</summary>
    [Authored] private List<MultiButtonStateComponent> _components = [];

    [Authored] private List<MultiStateUiExt> _exts1 = [];

    private readonly ExtController<MultiStateUiExt> _exts;
    private MultiButtonStateComponent? _seenState;
    private bool _isInitialized;
    private string _prevAnalytics = "";

    public MultiStateUiController() => _exts = ExtController.Of<MultiStateUiExt, MultiStateUiController>(this);

    /// <summary>Raised before the events that tell how the payment went.</summary>
    public event Action<bool>? OnPreCallbackEvent;

    public event Action? OnSuccessEvent;

    public event Action? OnFailedEvent;

    /// <summary>Raised when the button has taken on another look.</summary>
    public event Action? OnStateChangedEvent;

    /// <summary>Raised by a press, when nothing is paid yet.</summary>
    public event Action? OnStartProcessEvent;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public IReadOnlyList<MultiButtonStateComponent> Components => _components;

    public MultiButtonStateComponent? CurrentState { get; private set; }

    /// <summary>
    /// The look that was last paid. Whoever hears of the payment asks for this: another listener may have changed the button
    /// already.
    /// </summary>
    public MultiButtonStateComponent? PaidState { get; private set; }

    /// <summary>Whether the button was pressed, and it is not yet known how the payment goes.</summary>
    public bool IsPaying { get; private set; }

    /// <summary>Says more exactly what is paid for.</summary>
    public string PurposeExt { get; set; } = "";

    /// <summary>The way to pay that decided how the last payment went.</summary>
    public string InvokeEventKey { get; private set; } = "";

    public FreeMultiButtonStateComponent? FreeImpl => Find<FreeMultiButtonStateComponent>();

    public SpendMultiButtonStateComponent? SpendImpl => Find<SpendMultiButtonStateComponent>();

    public AdMultiButtonStateComponent? AdImpl => Find<AdMultiButtonStateComponent>();

    /// <summary>What the statistics call the way in which it was paid.</summary>
    public string AnalyticsPrefix => !IsRunning ? "" : CurrentState?.AnalyticsPrefix ?? _prevAnalytics;

    /// <summary>What the statistics learn of the things that the payment brings.</summary>
    public ResourceChangeInfo ChangeInfo => new(VisualRoot.FindPlacement(), Purpose, AnalyticsPrefix);

    private string Purpose =>
        MainPurpose.Length == 0 ? PurposeExt : PurposeExt.Length == 0 ? MainPurpose : $"{MainPurpose}_{PurposeExt}";

    public void Create() => TryInitialize();

    public void Show()
    {
        foreach (var state in _components) state.Initialize();
        _exts.Initialize();
        if (CurrentState is null) SetSpecificState(DefaultState);
    }

    public void Hide()
    {
        Leave(null);
        _exts.Dispose();
        foreach (var state in _components) state.Dispose();
    }

    /// <summary>Gives the button one of its looks; with none there is nothing to see and to press.</summary>
    public void SetSpecificState(MultiButtonStateComponent? state)
    {
        TryInitialize();
        if (_seenState != state) _seenState?.Disappear();
        if (state == CurrentState) return;
        Leave(state);
        _seenState = state;
        if (state is null) return;
        state.Activate();
        OnStateChangedEvent?.Invoke();
    }

    public void SetSpecificState<T>() where T : MultiButtonStateComponent => SetSpecificState(Find<T>());

    public bool TryGetState<T>([NotNullWhen(true)] out T? state) where T : MultiButtonStateComponent =>
        (state = Find<T>()) is not null;

    public void StartProcess()
    {
        IsPaying = true;
        PaidState = CurrentState;
        OnStartProcessEvent?.Invoke();
    }

    public void InvokeFullCallback(bool isSuccess, string key)
    {
        InvokePreCallback(isSuccess, key);
        InvokeCallback(isSuccess);
    }

    public void InvokePreCallback(bool isSuccess, string key)
    {
        InvokeEventKey = key;
        OnPreCallbackEvent?.Invoke(isSuccess);
    }

    public void InvokeCallback(bool isSuccess)
    {
        IsPaying = false;
        // After a purchase, buttons with a price in gems rest for a moment: one of them may now lie under the same finger.
        if (isSuccess) PremiumMoneyHandler.Instance.RestAfterPress();
        if (_isAnalyticsEnabled)
            CanvasVisualUtils.SendAction(VisualRoot, $"{AnalyticsPrefix}_{Purpose}_{(isSuccess ? "success" : "failed")}");
        (isSuccess ? OnSuccessEvent : OnFailedEvent)?.Invoke();
    }

    /// <summary>Ends the present look. It is still seen, for example while the window closes.</summary>
    private void Leave(MultiButtonStateComponent? next)
    {
        if (CurrentState is { } old)
        {
            if (next is null) _prevAnalytics = old.AnalyticsPrefix;
            old.Deactivate();
        }
        CurrentState = next;
    }

    private T? Find<T>() where T : MultiButtonStateComponent
    {
        TryInitialize();
        return _components.GetTElement<T>();
    }

    private void TryInitialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        foreach (var state in _components) state.Create(this);
        _exts.AddExts(_exts1);
        _exts.Create();
    }
}
