namespace Farmstead.Engine;

/// <summary>The side from which an <see cref="Image"/> fills as its amount grows.</summary>
public enum ImageFill
{
    /// <summary>The picture is shown whole.</summary>
    None,

    /// <summary>The picture grows from the left, as in a bar.</summary>
    Left,
    Right,
    Top,
    Bottom,

    /// <summary>The picture grows like the sector behind the hand of a clock.</summary>
    Clockwise,
    CounterClockwise,
}

/// <summary>A picture on a canvas, or an area of plain colour.</summary>
public class Image : Graphic, ILayoutElement
{
    /// <summary>How far pictures that are laid side by side overlap, since they fade out at their edges.</summary>
    private const float Overlap = 4;

    [Authored] private Sprite? _sprite;
    [Authored] private float _amount = 1;

    private bool _lostSprite;

    /// <summary>
    /// Stretched over the rectangle. An image that never had one is an area of its colour; one whose picture was taken away shows
    /// nothing.
    /// </summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            var size = _sprite?.Size;
            _sprite = value;
            _lostSprite = value is null;
            if (IsRunning && size != value?.Size) Layout.Mark(Rectangle);
        }
    }

    /// <summary>Fits the picture into the rectangle instead of stretching it.</summary>
    [Authored] public bool KeepsShape { get; set; }

    [Authored] public ImageFill Fill { get; set; }

    /// <summary>How much is shown, 0 to 1, where <see cref="Fill"/> says from which side.</summary>
    public float Amount
    {
        get => _amount;
        set
        {
            if (!float.IsNaN(value)) _amount = Math.Clamp(value, 0, 1);
        }
    }

    /// <summary>Makes the slice borders larger or smaller than they are drawn.</summary>
    [Authored] public float BorderScale { get; set; } = 1;

    /// <summary>
    /// Only the parts of the window beside the rectangle are painted: its inside stays free for another picture.
    /// </summary>
    [Authored] public bool LeavesMiddleFree { get; set; }

    /// <summary>
    /// A picture that takes turns with the main one beside a rectangle, so that its sides differ; both are of the same size.
    /// </summary>
    [Authored] public Sprite? OtherSprite { get; set; }

    public int LayoutPriority => -1;

    /// <summary>The picture's own size; one that stretches between its borders wants at least the size of these.</summary>
    public LayoutSize GetLayoutSize(int axis)
    {
        if (_sprite is null) return LayoutSize.None;
        var slice = _sprite.Slice;
        var borders = axis == 0 ? slice.Left + slice.Right : slice.Top + slice.Bottom;
        return new LayoutSize(-1, slice == default ? _sprite.Size[axis] : borders, -1);
    }

    protected internal override void OnFormChanged() => Layout.Mark(Rectangle);

    protected internal override void Draw(Painter painter)
    {
        var area = Covered;
        if (!painter.Sees(area)) return;
        if (_sprite is null)
        {
            if (!_lostSprite && Color.A > 0) painter.Fill(Window(area) is { } part ? area.Intersect(part) : area, Color);
            return;
        }
        area = Rectangle.Area;
        if (FillsWindow) DrawBeside(painter, _sprite, area);
        if (LeavesMiddleFree) return;
        if (KeepsShape) area = FitInto(area, _sprite.Size);
        if (Fill is ImageFill.Clockwise or ImageFill.CounterClockwise)
            painter.Sector(_sprite, area, _amount, Fill == ImageFill.Clockwise, Color);
        else painter.Picture(_sprite, area, Color, Window(area), BorderScale);
    }

    /// <summary>
    /// Lays copies side by side up to the edges of the window, every second one mirrored. A picture that stands beside the screen
    /// only goes on away from it.
    /// </summary>
    private void DrawBeside(Painter painter, Sprite sprite, Area area)
    {
        var stretch = area.Size / sprite.Size;
        var middle = Rectangle.PointToWorld(new Vector3(area.Center, 0)).X;
        for (var place = (int)MathF.Ceiling(Screen.Beside / (area.Width - Overlap)); place > 0; place--)
        {
            var way = new Vector2(place * (area.Width - Overlap), 0);
            var scale = place % 2 == 0 ? stretch : stretch with { X = -stretch.X };
            var isOdd = place % 2 == 1;
            Lay(area.Center - way, isOdd ? sprite : OtherSprite ?? sprite);
            Lay(area.Center + way, isOdd ? OtherSprite ?? sprite : sprite);

            void Lay(Vector2 center, Sprite sprite)
            {
                var isFartherRight = Rectangle.PointToWorld(new Vector3(center, 0)).X > middle;
                if (isFartherRight ? middle < 0 : middle > Screen.Size.X) return;
                // A picture wider than the screen may reach to the edges of the window by itself.
                if (!painter.Sees(new Area(center - area.Size / 2, area.Size))) return;
                var place = Matrix3x2.CreateTranslation(center - sprite.Area.Center * scale);
                painter.Picture(sprite, Matrix3x2.CreateScale(scale) * place, Color);
            }
        }
    }

    private static Area FitInto(Area area, Vector2 shape)
    {
        var scale = Math.Min(area.Width / shape.X, area.Height / shape.Y);
        return new Area(area.Center - shape * scale / 2, shape * scale);
    }

    /// <summary>What is shown of a picture that fills from one side; none where all of it is.</summary>
    private Area? Window(Area area)
    {
        var (width, height) = (area.Width * _amount, area.Height * _amount);
        return Fill switch
        {
            ImageFill.Left => new Area(area.Min, new Vector2(width, area.Height)),
            ImageFill.Right => new Area(area.Min + new Vector2(area.Width - width, 0), new Vector2(width, area.Height)),
            ImageFill.Bottom => new Area(area.Min, new Vector2(area.Width, height)),
            ImageFill.Top => new Area(area.Min + new Vector2(0, area.Height - height), new Vector2(area.Width, height)),
            _ => null,
        };
    }
}
