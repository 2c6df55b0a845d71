using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Cameras;

/// <summary>The names of the camera's views that code asks for.</summary>
public static class CameraTypes
{
    public const string Empty = "";
    public const string DefaultCamera = "Default";
}

/// <summary>A view of the camera: where the camera stands and how it moves.</summary>
[Authored]
public sealed class CameraInfo
{
    public string Type { get; set; } = CameraTypes.DefaultCamera;

    /// <summary>The way from the followed object to the camera; without one, from the middle of the world.</summary>
    public Vector3 PositionOffset { get; set; }

    /// <summary>How the camera is turned, in degrees.</summary>
    public Vector3 Angle { get; set; }

    /// <summary>The share of the remaining way that the camera goes in a second.</summary>
    public float FollowSpeed { get; set; }

    /// <summary>The share of the remaining turn that the camera makes in a second.</summary>
    public float LookSpeed { get; set; }

    /// <summary>Seconds that the camera takes from another view to this one.</summary>
    public float SwitchDuration { get; set; }

    /// <summary>The axes along which its distance from the followed object counts.</summary>
    public VectorAxis SwitchAxis { get; set; } = VectorAxis.All;

    /// <summary>How the camera moves differently when it comes from certain views.</summary>
    public CameraCustomSwitchSettings SwitchSettings { get; set; } = new();

    public Curve SwitchPositionCurve { get; set; } = new();

    public Curve SwitchRotationCurve { get; set; } = new();

    /// <summary>Whether a change of view runs in real time, and not in game time.</summary>
    public bool UseUnscaledSwitch { get; set; }

    /// <summary>Seconds after a change of view in which it takes on its usual speeds.</summary>
    public float SmoothSpeedsChangeDurationAfterSwitch { get; set; }

    public Curve SmoothSpeedsChangeCurve { get; set; } = new();

    /// <summary>Whether the camera moves in the world rather than within its parent.</summary>
    public bool UseGlobal { get; set; } = true;

    public bool IsUnscaleFollowTime { get; set; } = true;

    public bool IsUnscaleLookTime { get; set; } = true;

    public bool IsOrtographic { get; set; }

    /// <summary>When in a frame it moves. None leaves it where the player puts it.</summary>
    public EngineUpdateType UpdateType { get; set; } = EngineUpdateType.Late;

    /// <summary>Whether slow frames are kept from letting the camera jump.</summary>
    public bool ShouldClampDeltaTime { get; set; }

    public MinMaxFloat ClampFollowDeltaTime { get; set; }

    public MinMaxFloat ClampLookDeltaTime { get; set; }
}

/// <summary>How the camera moves when it comes from certain views.</summary>
[Authored]
public sealed class CameraCustomSwitchSettings
{
    public List<string> PrevCameraTypes { get; set; } = [];

    public float SwitchDuration { get; set; }

    public float SwitchFollowSpeed { get; set; }

    public float SwitchLookSpeed { get; set; }
}

/// <summary>How the camera shakes in a shock.</summary>
/// <param name="Duration">Seconds.</param>
/// <param name="Amount">Units of the level.</param>
/// <param name="DecreaseFactor">How much weaker the shaking gets in a second.</param>
[Authored]
public record struct CameraShakeInfo(float Duration, float Amount, float DecreaseFactor, bool IsUnscale)
{
    public static readonly CameraShakeInfo Default = new(0.2f, 0.1f, 0, false);
}
