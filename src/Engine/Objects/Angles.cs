namespace Farmstead.Engine;

/// <summary>Rotations as degrees about the three axes, applied in the order z, x, y.</summary>
public static class Angles
{
    private const float ToRadians = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    /// <summary>The angles at which something upright looks along a direction, in degrees.</summary>
    public static Vector3 Towards(Vector3 direction)
    {
        var flat = new Vector2(direction.X, direction.Z).Length();
        return new Vector3(MathF.Atan2(-direction.Y, flat), MathF.Atan2(direction.X, direction.Z), 0) / ToRadians;
    }

    /// <summary>The angles of a rotation, in degrees from 0 to 360.</summary>
    public static Vector3 FromRotation(Quaternion q)
    {
        var sinX = 2 * (q.W * q.X - q.Y * q.Z);
        float x, y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // When an object looks straight up or down, its angles y and z turn it about the same axis.
            x = MathF.CopySign(MathF.PI / 2, sinX);
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            x = MathF.Asin(sinX);
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new Vector3(InCircle(x), InCircle(y), InCircle(z));

        static float InCircle(float radians)
        {
            var degrees = radians / ToRadians % 360;
            return degrees < 0 ? degrees + 360 : degrees;
        }
    }
}
