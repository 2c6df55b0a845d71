using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Shows something on the screen while its conditions hold, and tells the player what is missing while they fail.
/// </summary>
public abstract class CommonConditionComponentBase : Component, IFollower
{
    [Authored] private List<CommonConditionBase> _conditions = [];

    /// <summary>
    /// The element that is switched on while the conditions hold. Without one, this component's own object is shown and hidden.
    /// </summary>
    [Authored] private SwitchableUiElementBase? _switcher;

    /// <summary>Says what is missing while a condition does not hold.</summary>
    [Authored] private TextUniversal? _failText;

    /// <summary>Chooses among a condition's texts about what is missing: the one for this kind of display.</summary>
    [Authored] private string _failTag = ConditionFailTag.Default;

    /// <summary>The parts that hear it whenever the conditions have been asked.</summary>
    [Authored] private List<CommonConditionViewExt> _exts1 = [];

    private ExtController<CommonConditionViewExt>? _exts;
    private bool _isSubscribed;

    /// <summary>Whether all conditions hold now. Asking changes nothing.</summary>
    public bool IsConditionsSuccess => CommonConditionsUtils.IsConditionsSuccess(_conditions);

    public List<CommonConditionBase> Conditions
    {
        get => _conditions;
        set
        {
            var wasSubscribed = _isSubscribed;
            if (wasSubscribed) Unsubscribe();
            _conditions = value;
            if (wasSubscribed) Subscribe();
        }
    }

    protected void Subscribe()
    {
        if (_isSubscribed) return;
        if (_exts is null)
        {
            _exts = ExtController.Of<CommonConditionViewExt, CommonConditionComponentBase>(this);
            _exts.AddExts(_exts1);
            _exts.Create();
        }
        _isSubscribed = true;
        this.Hear(_conditions, Refresh);
        _exts.Initialize();
        Refresh();
    }

    protected void Unsubscribe()
    {
        if (!_isSubscribed) return;
        _exts!.Dispose();
        this.StopFollowing();
        _isSubscribed = false;
    }

    private void Refresh()
    {
        var isSuccess = CommonConditionsUtils.IsConditionsSuccess(_conditions, out var failCondition);
        if (_switcher is not null) _switcher.SwitchActivity(isSuccess);
        else Object.Active = isSuccess;
        for (var i = 0; i < _exts!.Count; i++) _exts[i].ApplyValue(isSuccess);
        if (failCondition is not null) _failText?.SetCondition(failCondition, _failTag);
    }
}

/// <summary>Follows the conditions of a part of the interface for as long as its owner wants.</summary>
public sealed class CommonConditionManualComponent : CommonConditionComponentBase
{
    public void Initialize() => Subscribe();

    public void Dispose() => Unsubscribe();
}

/// <summary>Follows its conditions for as long as the screen that it lies on is shown.</summary>
public sealed class CommonConditionUiComponent : CommonConditionComponentBase, IScreenComponent
{
    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => Subscribe();

    public void Hide() => Unsubscribe();
}

/// <summary>An extension that shows in one more way whether some conditions hold.</summary>
public abstract class CommonConditionViewExt : OwnedPart<CommonConditionComponentBase>
{
    public CommonConditionComponentBase Controller => Owner;

    public void ApplyValue(bool isSuccess) => ApplyValueImpl(isSuccess);

    protected virtual void ApplyValueImpl(bool isSuccess) { }
}

/// <summary>A component with conditions that other components may ask as well.</summary>
public abstract class ConditionsSource : Component
{
    public abstract List<CommonConditionBase> AllConditions { get; }
}

/// <summary>Asks conditions wherever they were written, for code that only wants to know whether they hold.</summary>
public sealed class UniversalConditionComponent : Component
{
    /// <summary>The component with the conditions; left out, the one on this same object.</summary>
    [Authored] private CommonConditionComponentBase? _commonComponent;

    /// <summary>Where a part of the interface takes its conditions from when it has none of its own.</summary>
    [Authored] private ConditionsSource? _tutorialCondition;

    private List<CommonConditionBase>? _customConditions;

    /// <summary>The conditions that are asked; none when nobody wrote any.</summary>
    public List<CommonConditionBase>? Conditions =>
        _customConditions
        ?? (_commonComponent ??= Get<CommonConditionComponentBase>())?.Conditions
        ?? _tutorialCondition?.AllConditions;

    /// <summary>Conditions that code sets, which then count instead of all others; also an empty list.</summary>
    public List<CommonConditionBase>? CustomConditions
    {
        get => _customConditions;
        set => _customConditions = value;
    }
}
