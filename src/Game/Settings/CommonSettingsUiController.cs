using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>Lists the settings of a config, each in its area.</summary>
public sealed class CommonSettingsUiController : Component, IScreenComponent, ISelfChecking
{
    /// <summary>The settings of the game that are listed for the player.</summary>
    [Authored] private CommonSettingsContainer? _container;

    /// <summary>Seconds by which each setting appears after the one before it.</summary>
    [Authored] private float _delayBetweenElementsShow;

    /// <summary>Rectangles that are fitted to their content when the list of settings is complete.</summary>
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    /// <summary>Folds the list of settings out and in.</summary>
    [Authored] private CommonSettingsUiButton? _settingsButton;

    /// <summary>The objects below which the settings of each area are put.</summary>
    [Authored] private CommonSettingsUiAreas _infos = new();

    private readonly List<CommonSettingsUiElement> _uiElements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public IReadOnlyList<CommonSettingsUiElement> UIElements => _uiElements;

    public void Create()
    {
        Object.GetBelow(_uiElements);
        if (_container?.Info.Value is { } listed)
            foreach (var info in listed.Infos) Add(info);
        for (var i = 0; i < _uiElements.Count; i++)
            if (_uiElements[i].ShowHideSequence.ShowAnimation is { } animation)
                animation.SequenceInfo.CommonDelay = _delayBetweenElementsShow * i;
        _settingsButton?.SetController(this);
    }

    public void Show()
    {
        foreach (var element in _uiElements) element.Show(this);
        GuiUtils.ForceRefresh(_sizeFitters);
        // A settings button starts the animation itself, when it folds the list out.
        if (_settingsButton is null) AnimateShow();
    }

    public void Hide() => _uiElements.ForEach(static element => element.Hide());

    public void AnimateShow() => _uiElements.ForEach(static element => element.AnimateShow());

    public void AnimateHide() => _uiElements.ForEach(static element => element.AnimateHide());

    public IEnumerable<string> FindMistakes() =>
        from info in _container?.Info.Value?.Infos ?? []
        where !_infos.TryGetValue(info.UiTag, out _)
        select $"There is no area \"{info.UiTag}\" for {info.Config.Name}: players would not see it.";

    private void Add(CommonSettingsContainerInfo info)
    {
        if (!_infos.TryGetValue(info.UiTag, out var area))
        {
            Log.Error($"{Object.Path} has no area for {info.Config.Name}: {info.UiTag}.");
            return;
        }
        var element = info.Element.Instantiate(area.Root.Object);
        element.Initialize(info.Config);
        _uiElements.Add(element);
    }
}
