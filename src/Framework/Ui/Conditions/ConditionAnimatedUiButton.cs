using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A button that may be locked: pressed then, it says in a bubble what is missing.</summary>
public class ConditionAnimatedUiButton : ButtonBase
{
    /// <summary>The conditions that must hold, or the button is locked.</summary>
    [Authored] private UniversalConditionComponent? _conditionComponent;

    /// <summary>Seconds for which the bubble stays that says why a button is locked.</summary>
    [Authored] private float _hideDelay = 2;

    [Authored] private TextUniversal? _bubbleText;

    /// <summary>The kinds of conditions that the bubble explains. For others there is none.</summary>
    [Authored] private List<FailInfo> _failInfos = [];

    /// <summary>How the bubble comes and goes that says why a button is locked.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _bubbleAnimation = new();

    private State _currentState;

    /// <summary>Raised when a bubble begins to say why the button is locked.</summary>
    public event Action? OnFailShownEvent;

    public enum State
    {
        None = 0,
        Showing = 1,
        HideDelay = 2,
        Hiding = 3,
    }

    public override void Create() => _bubbleAnimation.Create();

    public override void Show()
    {
        base.Show();
        _bubbleAnimation.ForceHide();
        _currentState = State.None;
    }

    public override void Hide()
    {
        base.Hide();
        _bubbleAnimation.Close();
        _bubbleAnimation.ForceHide();
    }

    /// <summary>Lets the bubble of a locked button go before its time.</summary>
    public void StartHide()
    {
        HideWithDelay(0);
        _currentState = State.Hiding;
    }

    protected override void Click()
    {
        if (_bubbleAnimation.IsAnimating || _conditionComponent?.Conditions is not { } conditions) return;
        if (CommonConditionsUtils.IsConditionsSuccess(conditions, out var failCondition) || failCondition is null) return;
        if (_failInfos.Find(i => i.Type == failCondition.GetType()) is not { } info) return;
        _bubbleText?.SetCondition(failCondition, info.FailTag);
        ShowFail();
    }

    private void ShowFail()
    {
        _currentState = State.Showing;
        _bubbleAnimation.Show(ShowFinished);
        OnFailShownEvent?.Invoke();
    }

    private void ShowFinished()
    {
        HideWithDelay(_hideDelay);
        _currentState = State.HideDelay;
    }

    private void HideWithDelay(float seconds)
    {
        if (_currentState is not (State.Showing or State.HideDelay)) return;
        if (_bubbleAnimation.ShowAnimation is { } animation) animation.SequenceInfo.CommonHideDelay = seconds;
        _bubbleAnimation.Hide(HideFinished);
    }

    private void HideFinished() => _currentState = State.None;

    /// <summary>A kind of condition, and what the bubble says of it.</summary>
    [Authored]
    public sealed class FailInfo
    {
        /// <summary>The class of the condition.</summary>
        public Type Type { get; set; } = typeof(CommonConditionBase);

        /// <summary>Which of the condition's texts the bubble of a locked button shows.</summary>
        public string FailTag { get; set; } = ConditionFailTag.Default;
    }
}
