/*
 * Checks sliders, scrollbars, dropdowns and text fields against parts built by hand. Make builds a
 * plain part of a given width, and Add sets a widget's fields by their authored names before
 * attaching it. The tests then change a value, click or type, and read back the parts: their
 * extent through Span, or their texts and whether they are active.
 */
namespace Farmstead.Engine.Tests.Interface;

/// <summary>What widgets do with the parts that content files give them.</summary>
[Collection(RunningGame.Name)]
public sealed class WidgetPartTests : IDisposable
{
    private readonly TestHost _game = new();
    /// <summary>
    /// Field initialisers run from top to bottom, so the host exists before the canvas is made.
    /// </summary>
    private readonly SceneObject _canvas = Canvas.Create("canvas").Object;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void HandlesAndFillsFollowTheValue()
    {
        var track = Make("track", _canvas, 400);
        var handle = Make("handle", track, 60);
        var fill = Make("fill", track, 0);
        var slider = Add<Slider>(track, ("handle", handle.Rectangle!), ("fill", fill.Rectangle!), ("value", 0.25f));
        // The handle's middle travels the whole track: -200 + 0.25 * 400 = -100, and 30 to either
        // side. At 1 it therefore hangs over the end by 30.
        Assert.Equal((-130f, -70f), Span(handle));
        Assert.Equal((-200f, -100f), Span(fill));
        slider.Value = 1;
        Assert.Equal((170f, 230f), Span(handle));
        Assert.Equal((-200f, 200f), Span(fill));

        var groove = Make("groove", _canvas, 400);
        var grip = Make("grip", groove, 0);
        var bar = Add<Scrollbar>(groove, ("handle", grip.Rectangle!), ("vertical", false));
        (bar.Size, bar.Value) = (0.25f, 0.5f);
        // A scrollbar's grip stays inside instead: it is 0.25 * 400 = 100 wide, and half of the
        // remaining 300 puts its left edge at -200 + 150 = -50.
        Assert.Equal((-50f, 50f), Span(grip));
    }

    [Fact]
    public void ADropdownOpensItsListAndTakesAChoice()
    {
        var face = Make("face", _canvas, 300);
        var label = face.Add<Text>();
        var list = Make("list", _canvas, 300);
        var row = Make("row", list, 300);
        row.Add<Text>();
        row.Add<Button>();
        var dropdown = Add<Dropdown>(Make("box", _canvas, 300), ("face", face), ("list", list), ("row", row));
        dropdown.Add([new DropdownOption { Text = "hay" }, new DropdownOption { Text = "corn" }]);
        Assert.Equal(("hay", false), (label.Value, list.Active));

        dropdown.OnPointerClick(new PointerRecord { Id = -1 });
        // The row serves as a pattern: two options give two texts, and "row" itself adds none.
        Assert.Equal(["hay", "corn"], list.GetBelow<Text>().Select(text => text.Value));
        list.GetBelow<Button>()[1].Click();
        Assert.Equal(("corn", "corn", false), (label.Value, dropdown.ValueText, list.Active));
        _game.Step();
        // Counted after a step: of the rows shown for the options, a single child is left in the
        // list.
        Assert.Single(list.Children);
    }

    [Fact]
    public void AFieldNeverKeepsHalfALetter()
    {
        var field = Make("field", _canvas, 300).Add<InputField>();
        field.Longest = 5;
        field.OnSelect();
        // Each hen takes two UTF-16 units, so the text has 6 where 5 are allowed. Cutting at 5
        // would split the second hen, so it is dropped whole and 4 units remain.
        Input.Type("me\U0001F414\U0001F414");
        Update();
        Assert.Equal("me\U0001F414", field.Value);
        Input.Press(Key.Erase, down: true);
        Input.Press(Key.Delete, down: true);
        Update();
        // Both keys in one frame take away the whole hen and leave no lone half of it.
        Assert.Equal("me", field.Value);

        void Update()
        {
            field.OnUpdateSelected(new KeyEvent());
            _game.Step();
        }
    }

    private static SceneObject Make(string name, SceneObject parent, float width)
    {
        var made = new SceneObject(name, parent);
        made.Rectangle!.SetSize(new Vector2(width, 50));
        return made;
    }

    /// <summary>Adds a component as a content file does: its fields are there before its first callback.</summary>
    private static T Add<T>(SceneObject bearer, params (string Key, object Value)[] fields) where T : Component, new()
    {
        var added = new T();
        // A name that the type does not know gives null here and fails the test at once.
        foreach (var (key, value) in fields) AuthoredType.Of(typeof(T)).Find(key)!.Set(added, value);
        bearer.Add(added);
        return added;
    }

    /// <summary>From where to where a part reaches in its parent, whose middle is 0.</summary>
    private static (float From, float To) Span(SceneObject part)
    {
        // Area is measured from the part's own position: a handle at -100 with an area from -30 to
        // 30 spans -130 to -70.
        var rectangle = part.Rectangle!;
        var middle = rectangle.LocalPosition.X;
        return (middle + rectangle.Area.Min.X, middle + rectangle.Area.Max.X);
    }
}
