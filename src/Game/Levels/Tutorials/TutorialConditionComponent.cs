using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows a widget from the moment on in which a tutorial may begin, and for good when the tutorial is done.</summary>
public sealed class TutorialConditionComponent : ConditionsSource, IScreenComponent
{
    [Authored] private CommonTutorialConfig _config = null!;

    /// <summary>On from the moment in which the tutorial may begin.</summary>
    [Authored] private SwitchableUiElementBase _activateSwitchable = null!;

    /// <summary>Whether the text that says what is missing for a tutorial to begin disappears while it has no words.</summary>
    [Authored] private bool _isSwitchTextActivity = true;

    /// <summary>Says what is missing for the tutorial to begin.</summary>
    [Authored] private TextUniversal? _text;

    /// <summary>Chooses the words by which failed conditions say what is missing for a tutorial to begin.</summary>
    [Authored] private string _failTag = ConditionFailTag.Default;

    private List<CommonConditionBase>? _mainConditions;
    private List<CommonConditionBase>? _allConditions;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>
    /// All conditions for the widget to be shown. What the widget itself wants comes first, since it is explained first.
    /// </summary>
    public override List<CommonConditionBase> AllConditions =>
        _allConditions ??= IsAvailable ? [.. _config.ActivateForUiConditions, .. MainConditions] : [];

    /// <summary>
    /// The tutorial's conditions, which alone decide whether a widget is shown; the widget's own conditions only lend the
    /// words.
    /// </summary>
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
