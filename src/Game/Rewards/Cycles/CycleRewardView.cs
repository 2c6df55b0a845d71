using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Shows a cycle of rewards, and lets the player take what it has to give just now.</summary>
public sealed class CycleRewardView : Component, IFollower
{
    /// <summary>
    /// Takes a repeated reward. It looks as the reward's present state wants it: free, for an advert or for a price.
    /// </summary>
    [Authored] public MultiStateUiController? States { get; private set; }

    /// <summary>Extensions that show more in the view of a repeated reward; variants add theirs in the other lists.</summary>
    [Authored] private List<ViewExt> _exts1 = [];
    [Authored] private List<ViewExt> _exts2 = [];
    [Authored] private List<ViewExt> _exts3 = [];

    private ExtController<ViewExt>? _exts;

    public CycleRewardEntity SectionEntity { get; private set; } = null!;

    /// <summary>The screen or popup in which the cycle of rewards is shown.</summary>
    public ICanvasVisual VisualRoot { get; private set; } = null!;

    /// <summary>The state of the reward cycle that is shown; none while the view is hidden.</summary>
    public ChangeableValueObject<CycleRewardBaseState> ViewState { get; } = new();

    public void Setup(CycleRewardEntity entity) => SectionEntity = entity;

    public void Show(ICanvasVisual visual)
    {
        VisualRoot = visual;
        TryCreate();
        _exts!.Initialize();
        this.Follow(SectionEntity.StatesController.CurrentState, ShowState);
        this.Hear(States, Take);
        if (States is not { } states) return;
        states.OnFailedEvent += ShowState;
        this.AtEnd(() => states.OnFailedEvent -= ShowState);
    }

    public void Hide()
    {
        this.StopFollowing();
        ViewState.Value = null;
        _exts?.Dispose();
    }

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class
    {
        TryCreate();
        return _exts!.TryGetExt(out ext);
    }

    private void TryCreate()
    {
        if (_exts is not null) return;
        _exts = ExtController.Of<ViewExt, CycleRewardView>(this);
        foreach (var exts in (ReadOnlySpan<List<ViewExt>>)[_exts1, _exts2, _exts3]) _exts.AddExts(exts);
        _exts.Create();
    }

    /// <summary>Shows the state of the reward cycle as it is now: the cycle may have gone on since it was announced.</summary>
    private void ShowState()
    {
        // A reward of the cycle that the player is paying for stays until it is theirs.
        if (ViewState.Value is not null && States is { IsPaying: true }) return;
        if (SectionEntity.StatesController.CurrentState.Value is not CycleRewardBaseState state || state == ViewState.Value)
            return;
        if (States is not null) state.CycleRewardStateData.StateInfo?.FullInitState(States);
        ViewState.Value = state;
    }

    private void Take()
    {
        var state = ViewState.Value;
        foreach (var ext in _exts!.Exts) ext.SuccessPurchase();
        state?.CompleteState(States!.ChangeInfo);
        ShowState();
        // The cycle's next reward may cost something where this one was free: a second press must not pay it.
        if (ViewState.Value != state) States!.Object.RestAfterPresent();
    }
}

/// <summary>Adds something to the view of a reward cycle.</summary>
public abstract class ViewExt : OwnedPart<CycleRewardView>
{
    public CycleRewardView View => Owner;

    /// <summary>Called when the player has done what the reward asks for, and is about to get it.</summary>
    public virtual void SuccessPurchase() { }
}

/// <summary>Shows an object in some states of the reward cycle only.</summary>
public abstract class StateViewExt : ViewExt
{
    private bool _isActive;

    protected abstract bool IsStateCorrect(State state);

    protected virtual void ActivateImpl(CycleRewardBaseState state) { }

    protected virtual void DeactivateImpl() { }

    protected override void InitializeImpl() => this.Follow(View.ViewState, Refresh);

    protected override void DisposeImpl() => Refresh(null);

    private void Refresh(CycleRewardBaseState? state)
    {
        if (_isActive) DeactivateImpl();
        _isActive = state is not null && IsStateCorrect(state);
        if (_isActive) ActivateImpl(state!);
    }
}

/// <summary>Lets the view of a reward cycle come and go with the screen on which it always is.</summary>
public sealed class CycleViewCaller : Component, IScreenComponent
{
    /// <summary>The view of the reward cycle; left out, the one on this same object.</summary>
    [Authored(Own = true)] private CycleRewardView _view = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _view.Show(VisualRoot);

    public void Hide() => _view.Hide();
}
