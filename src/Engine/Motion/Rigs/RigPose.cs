namespace Farmstead.Engine;

/// <summary>
/// The pose in which a figure stands right now. It is worked out only when the figure is drawn, in rows that live as long as
/// the figure.
/// </summary>
internal sealed class RigPose
{
    private const float ToRadians = MathF.PI / 180;

    /// <summary>
    /// Light comes from above left, everywhere: shadows lie to the right, and are a little longer than what casts them.
    /// </summary>
    private static readonly Matrix3x2 ToShade = Matrix3x2.CreateScale(1.25f, 1) * Matrix3x2.CreateTranslation(13, 0);

    private Rig? _rig;
    private JointState[] _joints = [];
    private JointState[] _before = [];
    private Matrix3x2[] _worlds = [];
    private double _blendStart = double.NegativeInfinity;
    private float _blendLength;
    private bool _isPlaced;

    /// <summary>
    /// For each joint of the figure, the way that the parts hanging on it have moved from where they are drawn.
    /// </summary>
    public Matrix3x2[] Places { get; private set; } = [];

    /// <summary>For each slot of the figure, the number of the part that is seen there; -1 is none.</summary>
    public int[] Slots { get; private set; } = [];

    /// <summary>Lets the figure's pose of this moment fade into the one that comes next.</summary>
    public void Blend(float seconds)
    {
        _blendLength = seconds;
        // If a figure's pose changes twice between two pictures, the pose that was seen last counts.
        if (!_isPlaced) return;
        _isPlaced = false;
        _blendStart = Clock.Time;
        (_joints, _before) = (_before, _joints);
    }

    /// <summary>Forgets the figure's pose: the next one starts at once, with nothing to blend from.</summary>
    public void Forget()
    {
        _isPlaced = false;
        _blendStart = double.NegativeInfinity;
    }

    public void Place(Rig rig, RigLook look, Playback? playback, Vector2 size, Vector2 gaze = default)
    {
        if (_rig != rig) Take(rig);
        _isPlaced = true;
        Array.Fill(_joints, JointState.Resting);
        look.Slots.CopyTo(Slots, 0);
        if (playback?.Timeline is RigAnimation animation)
        {
            animation.Evaluate(playback.Time, _joints);
            animation.FillSlots(playback.Time, Slots);
        }
        var passed = Clock.Time - _blendStart;
        if (passed < _blendLength) Mix((float)passed / _blendLength);
        Connect(rig, look.Build, size, gaze);
    }

    private void Take(Rig rig)
    {
        _rig = rig;
        _joints = new JointState[rig.Joints.Length];
        _before = new JointState[rig.Joints.Length];
        _worlds = new Matrix3x2[rig.Joints.Length];
        Places = new Matrix3x2[rig.Joints.Length];
        Slots = new int[rig.Slots.Count];
        Forget();
    }

    private void Mix(float share)
    {
        for (var i = 0; i < _joints.Length; i++) _joints[i] = JointState.Mix(_before[i], _joints[i], share);
    }

    private void Connect(Rig rig, JointBuild[] builds, Vector2 size, Vector2 gaze)
    {
        var joints = rig.Joints;
        var root = Matrix3x2.CreateScale(size);
        for (var i = 0; i < joints.Length; i++)
        {
            ref readonly var joint = ref joints[i];
            ref readonly var state = ref _joints[i];
            ref readonly var share = ref rig.Gaze[i];
            ref readonly var build = ref builds[i];
            var turn = state.Turn - share.Turn * gaze.X;
            var (sin, cos) = turn == 0 ? (0, 1) : MathF.SinCos(turn * ToRadians);
            var move = joint.FromParent + new Vector2(build.Aside, build.Up) + state.Move + new Vector2(share.Aside, share.Up) * gaze;
            var local = new Matrix3x2(
                state.Scale.X * cos, state.Scale.X * sin, -state.Scale.Y * sin, state.Scale.Y * cos, move.X, move.Y);
            var world = local * (joint.Parent < 0 ? root : _worlds[joint.Parent]);
            _worlds[i] = world;
            // What hangs on the joint keeps its size: only the joint's own parts are wider or higher.
            world = Matrix3x2.CreateScale(build.Width, build.Height) * world;
            // A figure's part is drawn where it rests: it is moved back to its joint, and then along with the joint.
            world.Translation += Vector2.TransformNormal(-joint.Place, world);
            Places[i] = joint.IsShadow ? world * ToShade : world;
        }
    }
}
