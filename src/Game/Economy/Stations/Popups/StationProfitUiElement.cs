using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Tells for a moment what a new grade of the station has brought.</summary>
public sealed class StationProfitUiElement : Component
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>Seconds until the news about the station goes.</summary>
    [Authored] private float _hideDelay = 2;

    /// <summary>The picture of a star beside the news about the station's new grade.</summary>
    [Authored] private Image? _gradeIcon;

    private Routine? _hide;

    /// <summary>Raised when a piece of news about the station has been shown for long enough.</summary>
    public event Action<StationProfitUiElement>? OnFinished;

    public void Initialize(string format, int value, Sprite? gradeSprite)
    {
        if (_gradeIcon is not null) _gradeIcon.Sprite = gradeSprite;
        _text.SetText(format, value);
        _hide = DelayManager.Instance.ExecuteInTime(_hideDelay, () => OnFinished?.Invoke(this));
    }

    public void Dispose()
    {
        _hide?.Stop();
        OnFinished = null;
    }
}
