namespace Farmstead.Core;

/// <summary>Rotations with one of their four numbers exchanged. The result may need to be normalised.</summary>
public static class QuaternionUtils
{
    public static Quaternion SetX(this Quaternion source, float value) => source with { X = value };

    public static Quaternion SetY(this Quaternion source, float value) => source with { Y = value };

    public static Quaternion SetZ(this Quaternion source, float value) => source with { Z = value };

    public static Quaternion SetW(this Quaternion source, float value) => source with { W = value };
}
