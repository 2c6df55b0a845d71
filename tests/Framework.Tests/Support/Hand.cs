using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>
/// A player's hand: moves the real mouse over the running game, a frame for each thing it does. Unless the game has one, it
/// brings an event system with the game's own input module.
/// </summary>
internal sealed class Hand
{
    private readonly TestHost _game;

    public Hand(TestHost game, bool bringsEvents = true)
    {
        _game = game;
        if (!bringsEvents) return;
        var events = new SceneObject("events");
        events.Add<EventSystem>();
        events.Add<CustomStandaloneInputModule>();
    }

    private InputState Input => _game.Host.Input;

    /// <summary>An empty canvas over the whole screen that takes the pointer.</summary>
    public static SceneObject MakeCanvas()
    {
        var canvas = Canvas.Create("canvas").Object;
        canvas.Add<Raycaster>();
        return canvas;
    }

    /// <summary>A plain area in the middle of its parent.</summary>
    public static SceneObject MakeArea(string name, SceneObject parent, Vector2 size)
    {
        var made = new SceneObject(name, parent);
        made.Rectangle!.SetSize(size);
        made.Add<Image>();
        return made;
    }

    public void MoveTo(Vector2 point, double seconds = 0.1)
    {
        Input.MoveTo(point);
        _game.Step(1, seconds);
    }

    public void Press(Vector2 point, double seconds = 0.1)
    {
        Input.MoveTo(point);
        Input.Press(PointerButton.Left, true);
        _game.Step(1, seconds);
    }

    public void Release(Vector2 point, double seconds = 0.1)
    {
        Input.MoveTo(point);
        Input.Press(PointerButton.Left, false);
        _game.Step(1, seconds);
    }

    public void Click(Vector2 point)
    {
        Press(point);
        Release(point);
    }

    public void Click(SceneObject target) => Click(MiddleOf(target));

    /// <summary>Clicks at a place in the level.</summary>
    public void Click(Vector3 place) => Click(PointOf(place));

    /// <summary>The point of the screen where an object of the interface is seen.</summary>
    public static Vector2 MiddleOf(SceneObject target)
    {
        var middle = target.Rectangle!.PointToWorld(new Vector3(target.Rectangle.Area.Center, 0));
        return new Vector2(middle.X, middle.Y);
    }

    /// <summary>The point of the screen where a place in the level is seen.</summary>
    public static Vector2 PointOf(Vector3 place)
    {
        var point = Camera.Level!.WorldToScreen(place);
        return new Vector2(point.X, point.Y);
    }
}
