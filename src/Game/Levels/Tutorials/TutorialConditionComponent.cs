using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows something from the moment on in which a tutorial may begin, and for good when that is done.</summary>
public sealed class TutorialConditionComponent : ConditionsSource, IScreenComponent
{
    [Authored] private CommonTutorialConfig _config = null!;

    /// <summary>On from the moment in which the tutorial may begin.</summary>
    [Authored] private SwitchableUiElementBase _activateSwitchable = null!;

    /// <summary>The text is there only with words.</summary>
    [Authored] private bool _isSwitchTextActivity = true;

    /// <summary>The text that says what is missing.</summary>
    [Authored] private TextUniversal? _text;

    /// <summary>The kind of display that the words are for.</summary>
    [Authored] private string _failTag = ConditionFailTag.Default;

    private List<CommonConditionBase>? _mainConditions;
    private List<CommonConditionBase>? _allConditions;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>What the widget itself wants comes first, since it is explained first.</summary>
    public override List<CommonConditionBase> AllConditions =>
        _allConditions ??= IsAvailable ? [.. _config.ActivateForUiConditions, .. MainConditions] : [];

    /// <summary>The conditions that decide alone; the widget's own only lend the words.</summary>
    private List<CommonConditionBase> MainConditions => _mainConditions ??=
        [.. _config.ActivateConditions, .. _config.MainActivateCondition is { } main ? (CommonConditionBase[])[main] : []];

    private bool IsAvailable => CommonTutorialManager.Instance.GetTutorialAvailable(_config);

    public void Show()
    {
        if (!IsAvailable)
        {
            _activateSwitchable.SwitchActivity(true);
            return;
        }
        var tutorials = CommonTutorialManager.Instance;
        tutorials.OnTutorialCompleted += OnCompleted;
        this.AtEnd(() => tutorials.OnTutorialCompleted -= OnCompleted);
        this.Follow(AllConditions, RefreshActivate);
    }

    private void RefreshActivate()
    {
        _activateSwitchable.SwitchActivity(CommonConditionsUtils.IsConditionsSuccess(MainConditions));
        CommonConditionsUtils.IsConditionsSuccess(AllConditions, out var failed);
        if (failed is not null) _text?.SetCondition(failed, _failTag, _isSwitchTextActivity);
    }

    private void OnCompleted(CommonTutorialConfig config)
    {
        if (config != _config) return;
        this.StopFollowing();
        _activateSwitchable.SwitchActivity(true);
    }
}
