using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>Knows the cheat codes that change the game at once.</summary>
public sealed class CheatsManager : SingletonComponent<CheatsManager>
{
    [Authored] private CheatsConfig _config = null!;

    private readonly Dictionary<string, CheatInfo> _cheats = new(StringComparer.OrdinalIgnoreCase);

    public override void Initialize()
    {
        foreach (var cheat in _config.Cheats) _cheats.TryAdd(cheat.Key, cheat);
    }

    public void ShowPopup() => ScreensManager.Instance.ShowPopup<CheatInputPopup>(_config.CheatPopup);

    /// <summary>Does what a typed cheat code stands for, if it stands for anything.</summary>
    public bool TryActivateCheat(string code, [NotNullWhen(true)] out CheatInfo? cheat)
    {
        if (!_cheats.TryGetValue(code, out cheat)) return false;
        _config.ActivateImpact.Impact();
        cheat.CheatConfig.ActivateCheat();
        if (_config.HasAnalytics)
            AnalyticsManager.Instance.SendEvent(
                AnalyticsKeys.ActivateEventName, new Dictionary<string, object> { [AnalyticsKeys.CheatName] = cheat.AnalyticsKey });
        return true;
    }

    /// <summary>What the statistics call a cheat code that was typed.</summary>
    private static class AnalyticsKeys
    {
        public const string ActivateEventName = "activate_cheat";
        public const string CheatName = "name";
    }
}

/// <summary>The window in which cheat codes are typed. It stays open for the next one.</summary>
public sealed class CheatInputPopup : PopupBase
{
    [Authored] private InputField _inputField = null!;
    [Authored] private Button _applyButton = null!;

    protected override void ShowImpl()
    {
        this.Hear(_applyButton, () => CheatsManager.Instance.TryActivateCheat(_inputField.Value, out _));
    }
}

/// <summary>Lets a hidden gesture open the window for cheat codes.</summary>
public sealed class CheatOpenTestViewExt : OpenTestViewExt
{
    public override void ProcessDebug() => CheatsManager.Instance.ShowPopup();
}
