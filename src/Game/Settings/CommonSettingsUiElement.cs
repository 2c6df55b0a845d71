using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>One setting as the player sees it. Its widgets work with whatever the setting's config can do.</summary>
public sealed class CommonSettingsUiElement : Component
{
    [Authored] public DynamicShowHideUiElementsSequence ShowHideSequence { get; private set; } = new();

    /// <summary>Shows and hides the widgets in a row of the settings, such as texts and pictures, together with it.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>The widgets that change or show the setting.</summary>
    [Authored] private List<UiElementExt> _exts = [];

    /// <summary>
    /// The game setting that this widget shows; none for a widget that stands on its screen from the beginning.
    /// </summary>
    public CommonSettingsElementConfig? Config { get; private set; }

    /// <summary>The list of settings in which this setting stands, while the list is shown.</summary>
    public CommonSettingsUiController? Controller { get; private set; }

    public void Initialize(CommonSettingsElementConfig config)
    {
        Config = config;
        _componentCaller.Root ??= Object;
        ShowHideSequence.Create();
        foreach (var ext in _exts) ext.Create(this);
    }

    public void Show(CommonSettingsUiController controller)
    {
        Controller = controller;
        // A setting without a config is a part of the settings' screen itself, which shows what belongs to it.
        if (Config is null) return;
        Object.Active = Config.Ext.IsAvailable;
        _componentCaller.Show(controller.VisualRoot);
        foreach (var ext in _exts) ext.Show();
    }

    public void Hide()
    {
        ShowHideSequence.Close();
        if (Config is not null)
        {
            foreach (var ext in _exts) ext.Hide();
            _componentCaller.Hide();
        }
        Controller = null;
    }

    public void AnimateShow() => ShowHideSequence.Show();

    public void AnimateHide() => ShowHideSequence.Hide();

    /// <summary>The first part of a certain class that a setting has in the list of settings.</summary>
    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : UiElementExt => _exts.TryGetTElement(out ext);
}
