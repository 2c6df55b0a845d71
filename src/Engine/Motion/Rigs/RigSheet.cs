namespace Farmstead.Engine;

/// <summary>
/// Shows looks of a rig in every movement, a row for each look: the picture that those who draw and animate work by.
/// </summary>
[NeedsRectangle]
public sealed class RigSheet : Component
{
    /// <summary>The rig, a drawing with joints, whose figures are shown.</summary>
    [Authored] private Rig? _rig;

    /// <summary>The looks of the figure, from top to bottom of the sheet.</summary>
    [Authored] private List<string> _looks = [];

    /// <summary>Into how many blocks side by side the sheet is divided that shows all looks of a figure.</summary>
    [Authored] private int _blocks = 1;

    /// <summary>
    /// How large the figures are on a sheet that shows all looks and movements of one figure; 1 is as in the game.
    /// </summary>
    [Authored] private float _scale = 1;

    protected internal override void OnCreated()
    {
        if (_rig is null) return;
        var rows = (_looks.Count + _blocks - 1) / _blocks;
        var cell = Rectangle.Size / new Vector2(_rig.Animations.Count * _blocks, rows);
        for (var look = 0; look < _looks.Count; look++)
        {
            var column = look / rows * _rig.Animations.Count;
            foreach (var animation in _rig.Animations.Keys)
                Show(_looks[look], animation, new Vector2(column++ + 0.5f, look % rows + 1) * cell);
        }
    }

    /// <param name="feet">Where the figure's feet stand, from the sheet's upper left corner, y down.</param>
    private void Show(string look, string animation, Vector2 feet)
    {
        var figure = new SceneObject($"{look} {animation}", Object);
        figure.Transform.LocalPosition = new Vector3(Rectangle.Area.Min.X + feet.X, Rectangle.Area.Max.Y - feet.Y, 0);
        figure.Transform.LocalScale = new Vector3(_scale);
        var skeleton = figure.Add<Skeleton>();
        skeleton.Rig = _rig;
        skeleton.SetSkin(look);
        skeleton.Play(animation, loop: true);
    }
}
