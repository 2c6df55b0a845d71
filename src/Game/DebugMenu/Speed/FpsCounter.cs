using System.Globalization;
using System.Text;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>Knows how many frames a second there are, evened out a little.</summary>
public sealed class FpsCounterManager : Component
{
    /// <summary>How fast the shown frame rate follows the frames.</summary>
    private const float Weight = 0.1f;

    private float _deltaTime;

    public int CurrentFps { get; private set; }

    protected override void OnUpdate()
    {
        _deltaTime += (Clock.UnscaledDelta - _deltaTime) * Weight;
        if (_deltaTime > 0) CurrentFps = MathUtils.RoundToInt(1 / _deltaTime);
    }
}

/// <summary>Writes on the screen how many frames a second the game draws.</summary>
public sealed class FPSCounter : Component
{
    [Authored(Own = true)] private TextUniversal _text = null!;
    [Authored(Own = true)] private FpsCounterManager _manager = null!;

    protected override void OnUpdate() =>
        _text.SetText(string.Create(CultureInfo.InvariantCulture, $"{_manager.CurrentFps} fps"), false);
}

/// <summary>Remembers the slowest moment of each second while it is switched on, and writes them into the log once.</summary>
public sealed class FpsTracker : Component
{
    /// <summary>Seconds after which the measured frame rate is written; earlier when the measurement ends.</summary>
    [Authored] private float _debugTrackTime = 60;

    /// <summary>Whether each second is written down, for the log.</summary>
    [Authored] private bool _isDebug;

    [Authored(Own = true)] private FpsCounterManager _manager = null!;

    private readonly StringBuilder _fps = new();
    private bool _isSend;
    private uint _fpsCount;
    private uint _fpsSum;
    private uint _minFpsPerRange = uint.MaxValue;
    private float _fpsTimer;
    private float _trackTimer;

    /// <summary>The lowest number of frames a second in the whole measurement.</summary>
    public uint MinFps { get; private set; } = uint.MaxValue;

    /// <summary>The frames a second in the slowest moments, on average.</summary>
    public uint AvgFps => _fpsCount == 0 ? 0 : _fpsSum / _fpsCount;

    protected override void OnDisabled() => SendRecord();

    protected override void OnUpdate()
    {
        var fps = (uint)_manager.CurrentFps;
        if (fps > 0) MinFps = Math.Min(MinFps, fps);
        _minFpsPerRange = Math.Min(_minFpsPerRange, fps);
        _fpsTimer += Clock.Delta;
        _trackTimer += Clock.Delta;
        if (_fpsTimer >= 1) FinishSecond();
        if (_trackTimer >= _debugTrackTime) SendRecord();
    }

    private void FinishSecond()
    {
        _fpsTimer--;
        _fpsCount++;
        _fpsSum += _minFpsPerRange;
        if (_isDebug) _fps.AppendLine(CultureInfo.InvariantCulture, $"{_fpsCount}, {_minFpsPerRange}");
        _minFpsPerRange = uint.MaxValue;
    }

    private void SendRecord()
    {
        if (_isSend || _fps.Length == 0) return;
        _isSend = true;
        Log.Info($"Frames a second, the fewest of each second:\n{_fps}");
    }
}
