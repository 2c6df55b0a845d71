using Farmstead.Core;

namespace Farmstead.Ui;

// One screen is the current one; the next takes its place when it has disappeared.
public sealed partial class ScreensManager
{
    /// <summary>None before the first screen, and for a moment between two.</summary>
    public ChangeableValueObject<ScreenBase> CurrentScreen { get; } = new();

    public T? ShowScreen<[FoundByName("Screens")] T>(ScreenShowInfo? data = null) where T : ScreenBase => ShowFound(GetScreen<T>(), data);

    public T? ShowScreen<T>(Type type, ScreenShowInfo? data = null) where T : ScreenBase =>
        ShowFound(GetScreenByType(type) as T, data);

    public T? ShowScreen<T>(AssetLinkBase screenLink, ScreenShowInfo? data = null) where T : ScreenBase =>
        ShowFound(GetScreen<T>(screenLink), data);

    /// <summary>Makes a screen the current one. One that is it already disappears and appears anew.</summary>
    public T ShowScreen<T>(T screen, ScreenShowInfo? data = null) where T : ScreenBase
    {
        if (screen.Object.IsTemplate) screen = SetupPrefab(screen);
        data ??= new ScreenShowInfo();
        var isCurrent = CurrentScreen.Value == screen;
        HideCurrentScreen(() => MakeCurrent(screen, data), isCurrent ? ScreenBaseHideInfo.Force : data.HideExistedScreenInfo);
        return screen;
    }

    public void HideCurrentScreen(Action? callback = null, ScreenBaseHideInfo? data = null) =>
        HideScreen(CurrentScreen.Value, callback, data);

    public void HideScreen<T>(ScreenBaseHideInfo? data = null) where T : ScreenBase => HideScreen(GetScreen<T>(), null, data);

    public void HideScreen(ScreenBase? screen, ScreenBaseHideInfo? data = null) => HideScreen(screen, null, data);

    /// <summary>Hides a screen and calls back when it has disappeared; at once if it is not there.</summary>
    public void HideScreen(ScreenBase? screen, Action? callback, ScreenBaseHideInfo? data = null)
    {
        if (screen is not { IsActive: true })
        {
            if (screen is not null && CurrentScreen.Value == screen) CurrentScreen.Value = null;
            callback?.Invoke();
            return;
        }
        data ??= ScreenBaseHideInfo.Default;
        screen.OnHide += () =>
        {
            if (CurrentScreen.Value == screen) CurrentScreen.Value = null;
            callback?.Invoke();
            RefreshUniversalOrder();
        };
        // First, since the next screen may appear within the hide: what it sets and blocks must stay.
        screen.NestingIndex = -1;
        if (data.ShouldUnBlockUiOnHide) UnBlockUi(DefaultKey);
        screen.HideScreen(data);
        OnAnyShowHide?.Invoke();
    }

    private T? ShowFound<T>(T? screen, ScreenShowInfo? data) where T : ScreenBase =>
        screen is null ? null : ShowScreen(screen, data);

    private void MakeCurrent(ScreenBase screen, ScreenShowInfo data)
    {
        // Several may have been asked for while the old one disappeared: the last one stays.
        if (CurrentScreen.Value is { } other)
        {
            HideScreen(other, () => MakeCurrent(screen, data), ScreenBaseHideInfo.Force);
            return;
        }
        CurrentScreen.Value = screen;
        screen.OnShown += data.VisualShownCallback;
        screen.Show(data);
        SetNesting(screen, screen.DesiredNestingIndex + _popupsNesting);
        RefreshUniversalOrder();
        OnAnyShowHide?.Invoke();
    }
}
