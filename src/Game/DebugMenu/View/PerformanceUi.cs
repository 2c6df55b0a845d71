using System.Globalization;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>Shows how fast the game runs, limits it, and frees memory.</summary>
public sealed class PerformanceUi : UiElementBase
{
    /// <summary>Shows the frames a second.</summary>
    [Authored] private FpsCounterScreen _fpsTemplate = null!;

    [Authored] private ToggleUiElement _toggle = null!;

    /// <summary>Frames a second at most; 0 takes as many as the display shows.</summary>
    [Authored] private FieldUiElement _fpsField = null!;

    /// <summary>Frees the memory of objects that nobody needs any more.</summary>
    [Authored] private Button _cleanMono = null!;

    /// <summary>Frees the memory of pictures that nobody sees.</summary>
    [Authored] private Button _cleanAlloc = null!;

    private FpsCounterScreen? _fpsCounterScreen;

    /// <summary>Whether the number of frames a second stands on the screen.</summary>
    private bool IsFpsCounterAvailable
    {
        set
        {
            if (!_fpsCounterScreen.Exists())
            {
                _fpsCounterScreen = ScreensManager.Instance.SetupPrefab(_fpsTemplate);
                _fpsCounterScreen.Show(new ScreenShowInfo());
            }
            _fpsCounterScreen.SwitchActivity(value);
        }
    }

    protected override void OnCreated()
    {
        _toggle.OnApplied += () => IsFpsCounterAvailable = _toggle.ToggleValue;
        _fpsField.OnApplied += SetFrameRate;
        this.Hear(_cleanMono, GC.Collect);
        this.Hear(_cleanAlloc, EngineHost.Current.Drawing.Pictures.ForgetUnseen);
    }

    private void SetFrameRate()
    {
        if (int.TryParse(_fpsField.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var rate))
        {
            Application.TargetFrameRate = rate;
            // With vertical sync, the display would hold back any frame rate higher than its own.
            Application.VSyncCount = 0;
        }
        else Log.Error($"\"{_fpsField.Value}\" is no number of frames.");
    }
}
