/*
 * Tests how a template written as JSON becomes a tree of objects with components, and how
 * templates build on each other. Most tests follow one path: write the texts, load the template or
 * instantiate it, then compare names, places and references in the tree. Children and components
 * are often picked by index, so their order in the JSON matters. Tests of the wide form also call
 * Screen.Fit and then step the game, because windows that are already open change their form
 * during a step.
 */
using System.Globalization;

namespace Farmstead.Engine.Tests.Content;

[Collection(RunningGame.Name)]
public sealed class TemplateTests
{
    /// <summary>
    /// Used by two tests. Its knob "text" lets a user of the template write "text": "row" beside
    /// "use" and thereby set the words of the Note inside.
    /// </summary>
    private const string Label = """
        { "with": [{ "class": "Note", "words": "plain" }], "children": [{ "name": "icon" }], "knobs": { "text": "Note.words" } }
        """;

    [Fact]
    public void NamesLeadToTheNearestObjectOrComponent()
    {
        using var content = new TestContent().With("Crate", """{ "class": "Crate" }""").With("Hall", """
            {
              "with": [{ "class": "Board", "target": "#inner", "note": "#shown", "crate": "@Crate", "notes": ["#all/*"], "spots": [[1, 2], "#"] }],
              "children": [
                { "name": "left", "with": ["Note", { "class": "Board", "target": "#inner", "note": "#left" }], "children": [{ "name": "inner" }] },
                { "name": "all", "children": [
                    { "name": "first", "with": ["Note", { "class": "Note", "as": "shown" }] },
                    { "name": "second", "with": ["RedNote"], "children": [{ "name": "deep", "children": [{ "name": "inner" }] }] } ] },
              ],
            }
            """);
        var hall = content.Load<SceneObject>("Hall");
        // The place [1, 2] in "spots" creates one more child of the hall, yet the written children
        // keep the indexes 0 and 1.
        var (left, all) = (hall.Children[0], hall.Children[1]);
        var board = hall.Get<Board>()!;
        // Two objects are called inner: one lies two levels below the hall, the other four, under
        // all/second/deep. The nearer one wins.
        Assert.Same(left.Children[0], board.Target);
        // The name "shown" is given by "as" to the second Note of that object, so it leads to the
        // component at index 1 and not to the first Note.
        Assert.Same(all.Children[0].Components[1], board.Note);
        Assert.Same(content.Load<Crate>("Crate"), board.Crate);
        Assert.Equal([all.Children[0].Components[0], all.Children[1].Components[0]], board.Notes);
        Assert.Null(board.Own);
        Assert.Same(left.Get<Note>(), left.Get<Board>()!.Own);

        // A lone "#" means the object that holds the component.
        Assert.Same(hall, board.Spots[1]);
        Assert.Same(hall, board.Spots[0].Parent);
        // A place of two numbers gets 0 as its depth.
        Assert.Equal(new Vector3(1, 2, 0), board.Spots[0].Transform.LocalPosition);
    }

    [Fact]
    public void ATemplateIsBuiltOnOthersAndReachesIntoThem()
    {
        using var content = new TestContent().With("Label", Label).With("Rows", """
            {
              "assets": {
                "Row": {
                  "with": [{ "class": "Board", "as": "board", "target": "#title/icon", "note": "#title", "rows": [[1, 1]] }],
                  "children": [{ "name": "title", "use": "@Label", "text": "row" }, { "name": "icon" }],
                  "knobs": { "title": "title.text", "note": "title/Note.class" },
                },
                // A variant sees the names of its base; what it adds comes last.
                "Special": {
                  "use": "@./Row", "title": "special", "note": "RedNote",
                  "with": ["Note"],
                  "children": [{ "name": "sale" }],
                  "set": {
                    "board": { "target": "#icon", "lid": { "weight": 8 } },
                    "board.rows[+]": [2, 2], "board.rows[1+]": [[3, 3], [4, 4]],
                    "title/Note.red": 5,
                    "icon.active": false,
                    "title": { "children": [{ "name": "star", "with": [{ "class": "Board", "target": "#sale" }] }] },
                  },
                },
              },
            }
            """).With("List", """
            { "children": [{ "use": "@Rows/Special", "title": "mine" }, { "name": "last", "use": "@Rows/Row", "set": { "title/icon.scale": 2 } }] }
            """);
        var list = content.Load<SceneObject>("List");
        var (special, last) = (list.Children[0], list.Children[1]);
        // The first child writes no name and takes that of the template it uses; the second keeps
        // the name it writes.
        Assert.Equal(("Special", "last"), (special.Name, last.Name));
        Assert.Equal(["title", "icon", "sale"], special.Children.Select(c => c.Name));
        Assert.Equal(["icon", "star"], special.Children[0].Children.Select(c => c.Name));
        Assert.False(special.Children[1].Active);

        // The knob "note" leads to "title/Note.class", so the variant swaps the class of the
        // inherited component, which keeps its index. Setting "title/Note.red" depends on that
        // swap, because Note itself has no such member.
        var note = Assert.IsType<RedNote>(special.Children[0].Components[0]);
        // The title passes through two knobs, from "title" to "title.text" to "Note.words". Row
        // writes "row", Special "special" and List "mine"; the outermost text wins.
        Assert.Equal(("mine", 5), (note.Words, note.Red));
        var board = special.Get<Board>()!;
        // In the variant "#icon" means the row's own second child, no longer the icon inside the
        // title. The reference to the note follows the component's new class, and the lid takes
        // the weight 8.
        Assert.Equal((special.Children[1], note, 8), (board.Target, board.Note, board.Lid.Weight));
        // The base has [1, 1]. "rows[+]" appends [2, 2], then "rows[1+]" inserts two rows at index
        // 1, which pushes [2, 2] to the end.
        Assert.Equal([new PriceRow(1, 1), new PriceRow(3, 3), new PriceRow(4, 4), new PriceRow(2, 2)], board.Rows);
        // The star sits inside the title, but its "#sale" is found outside it, among the children
        // that the variant adds to the row.
        Assert.Same(special.Children[2], special.Children[0].Children[1].Get<Board>()!.Target);

        // When one copy is changed, the base and its other copies stay as they are.
        Assert.Equal(("row", last.Children[0].Children[0]), (last.Children[0].Get<Note>()!.Words, last.Get<Board>()!.Target));
        // A single number scales width and height and leaves depth at 1.
        Assert.Equal(new Vector3(2, 2, 1), last.Children[0].Children[0].Transform.LocalScale);
        Assert.Single(last.Get<Board>()!.Rows);
    }

    [Fact]
    public void AWidgetMayBeCalledLikeTheClassOfItsComponent()
    {
        using var content = new TestContent().With("Note", """{ "with": ["Note"], "knobs": { "words": "Note.words" } }""")
            .With("List", """{ "children": [{ "use": "@Note", "words": "mine" }] }""");
        // The unnamed child is itself called Note after its template, so "Note.words" in the knob
        // has to reach the component and not be taken for an object of that name.
        Assert.Equal("mine", content.Load<SceneObject>("List").Children[0].Get<Note>()!.Words);
    }

    /// <summary>How "rect" is written, merged over the base's, and where the rectangle then lies in a parent of 400 x 300.</summary>
    public static TheoryData<string, string, Area> Rectangles => new()
    {
        { """{}""", "{}", new Area(0, 0, 400, 300) },
        { """{ "margin": 10 }""", "{}", new Area(10, 10, 380, 280) },
        { """{ "margin": [10, 20, 30, 40] }""", "{}", new Area(10, 40, 360, 240) },
        { """{ "size": [100, 50] }""", "{}", new Area(150, 125, 100, 50) },
        { """{ "anchor": "topRight", "size": [100, 50], "offset": [-10, -20] }""", "{}", new Area(290, 230, 100, 50) },
        { """{ "anchor": "top", "size": ["fill", 50], "margin": 20 }""", "{}", new Area(20, 250, 360, 50) },
        { """{ "size": [100, 50], "pivot": [0.5, 0] }""", "{}", new Area(150, 150, 100, 50) },
        { """{ "anchors": [0.25, 0, 0.5, 1] }""", "{}", new Area(100, 0, 100, 300) },
        { """{ "anchor": "left", "size": [100, 50], "offset": [10, 0] }""", """{ "size": [60, 60] }""", new Area(10, 120, 60, 60) },
        { """{ "anchor": "left", "size": [100, 50], "offset": [10, 0] }""", """{ "anchor": "right" }""", new Area(300, 125, 100, 50) },
        { """{ "anchor": "left", "size": [100, 50], "offset": [10, 0] }""", "\"fill\"", new Area(0, 0, 400, 300) },
    };

    /// <summary>
    /// Margins count left, top, right, bottom, while y grows upwards: [10, 20, 30, 40] leaves 400 -
    /// 10 - 30 = 360 by 300 - 20 - 40 = 240, with the corner at (10, 40). A merged size keeps the
    /// anchor and offset of the base: 60 high at the left gives y = 150 - 30 = 120. A merged anchor
    /// drops the offset: x is 400 - 100 = 300, not 310.
    /// </summary>
    [Theory]
    [MemberData(nameof(Rectangles))]
    public void OnACanvasARectanglePlacesAnObject(string written, string merged, Area expected)
    {
        // With two dollar signs, double braces insert a value and single braces stay JSON. The
        // base's rectangle is written in its own template, so the panel's "rect" is merged over it
        // rather than read alone.
        using var content = new TestContent().With("Base", $$"""{ "rect": {{written}} }""")
            .With("Panel", $$"""{ "rect": { "size": [400, 300] }, "children": [{ "use": "@Base", "rect": {{merged}} }] }""");
        var panel = content.Load<SceneObject>("Panel").Instantiate();
        var rectangle = panel.Children[0].Rectangle!;
        // Area is relative to the object's own pivot, so adding the local position brings its
        // corner into the panel's space, and subtracting the panel's corner counts from the lower
        // left. With a panel corner of (-200, -150), a 100 x 50 object with pivot [0.5, 0] at (0,
        // 0) has its corner at (-50, 0) and lands at (150, 150).
        var corner = rectangle.Area.Min + new Vector2(rectangle.LocalPosition.X, rectangle.LocalPosition.Y) - panel.Rectangle!.Area.Min;
        Assert.Equal(expected, new Area(corner, rectangle.Size));
    }

    [Fact]
    public void InTheLevelAnObjectStandsAtAPlace()
    {
        using var content = new TestContent().With("Stall", """
            { "layer": "Ignore Raycast", "children": [
                { "name": "cow", "at": [-2.6, 3], "turn": 90, "scale": [-1, 1] },
                { "name": "label", "at": [0, 2, 5], "with": [{ "class": "Canvas", "inLevel": true, "enabled": false }], "children": [{ "name": "text" }] } ] }
            """);
        var stall = content.Load<SceneObject>("Stall");
        var (cow, label) = (stall.Children[0], stall.Children[1]);
        // An object without "rect" outside a canvas has no rectangle at all.
        Assert.Equal((Layers.IgnoreRaycast, false), (stall.Layer, stall.Rectangle is not null));
        Assert.Equal((new Vector3(-2.6f, 3, 0), new Vector3(-1, 1, 1)), (cow.Transform.LocalPosition, cow.Transform.LocalScale));
        // "turn" is an angle in degrees around the Z axis; it is compared with a tolerance because
        // it is a computed float.
        Assert.Equal(90, cow.Transform.LocalAngles.Z, 0.001f);
        // The canvas gives its object a rectangle though no "rect" is written, and the child below
        // gets one as well. The canvas being disabled does not matter for this.
        Assert.Equal(new Vector3(0, 2, 5), label.Rectangle!.LocalPosition);
        Assert.NotNull(label.Children[0].Rectangle);
        Assert.False(label.Components[0].Enabled);
    }

    [Fact]
    public void ACopySpeaksOfOtherThingsWhereTheyHaveATwin()
    {
        using var content = new TestContent()
            .With("Goods", """{ "each": { "class": "Crate" }, "assets": { "Eggs": {}, "EggsBox": {}, "Waffles": {}, "Eggshell": {}, "Waffleshell": {} } }""")
            .With("Day", """
                { "with": [{ "class": "Board", "crate": "@Goods/Eggs" }], "children": [
                    { "name": "box", "with": [{ "class": "Board", "crate": "@Goods/EggsBox" }] }, { "name": "shell", "with": [{ "class": "Board", "crate": "@Goods/Eggshell" }] } ] }
                """)
            .With("Evening", """{ "use": "@Day", "instead": { "Eggs": "Waffles" } }""");
        // Eggs becomes Waffles. EggsBox stays, as there is no WafflesBox. Eggshell stays although
        // Waffleshell exists: its first letters spell Eggs, but the name must not be cut in the
        // middle of a word.
        var crates = content.Load<SceneObject>("Evening").GetBelow<Board>().Select(static board => board.Crate!.Name);
        Assert.Equal(["Waffles", "EggsBox", "Eggshell"], crates);
        // The exchange applies to the variant, so the template it is built on still refers to
        // Eggs.
        Assert.Equal("Eggs", content.Load<SceneObject>("Day").Get<Board>()!.Crate!.Name);
    }

    [Fact]
    public void AWindowMayHaveAnotherFormInWideWindows()
    {
        using var content = new TestContent().With("Label", Label).With("Window", """
            {
              "with": [{ "class": "Board", "target": "#title", "price": { "build": 5 } }],
              "children": [{ "name": "title", "use": "@Label", "text": "small", "rect": { "anchor": "left", "size": [10, 20], "offset": [5, 0] } }, { "name": "rows" }],
              "wide": {
                "set": { "title": { "text": "large", "rect": { "anchor": "right" } }, "rows.active": false, "Board.target": "#side", "Board.price": { "build": 7 } },
                "children": [{ "name": "side", "with": ["Note"] }, { "name": "news", "active": false }],
              },
            }
            """).With("Own", """{ "use": "@Window", "set": { "title.rect.size": [30, 20], "title.text": "mine", "side": { "wide": { "with": ["RedNote"] } } } }""");
        var screen = content.Game.Host.Screen;
        screen.Fit(new Vector2(1080, 1920));
        var (open, own) = (content.Load<SceneObject>("Window").Instantiate(), content.Load<SceneObject>("Own").Instantiate());
        // Reads as the title's words, its size, its horizontal offset, the name of the board's
        // target, and the active children. Side and news belong to the wide form and are not shown
        // yet.
        Assert.Equal("small 10x20 5, title: title, rows", Describe(open));
        Assert.Equal("mine 30x20 5, title: title, rows", Describe(own));

        // What is open takes the other form, and new copies have it, too.
        screen.Fit(new Vector2(1280, 800));
        // Fit alone is not enough for windows that are already open; they take the other form
        // during this step.
        content.Game.Step();
        // The wide form moves the anchor, which drops the offset of 5 to 0 but keeps the size
        // 10x20. Rows is switched off, and news starts inactive, so title and side remain.
        Assert.Equal("large 10x20 0, side: title, side", Describe(open));
        Assert.Equal("large 10x20 0, side: title, side", Describe(content.Load<SceneObject>("Window").Instantiate()));
        // What the variant sets itself, the text and the size, outweighs the wide form of its
        // base; the new anchor still applies.
        Assert.Equal("mine 30x20 0, side: title, side", Describe(own));
        Assert.Equal(7, open.Get<Board>()!.Price.Build);
        // Switched on by hand to check that a child of the wide form disappears in the narrow one
        // even when running code has activated it.
        open.Find("news")!.Active = true;
        Assert.Equal([true, true], own.Children[2].GetBelow<Note>().Select(static note => note.Enabled));

        // Still wider than it is high, yet this size counts as narrow.
        screen.Fit(new Vector2(1279, 900));
        content.Game.Step();
        Assert.Equal("small 10x20 5, title: title, rows", Describe(open));
        Assert.Equal(5, open.Get<Board>()!.Price.Build);
        // The side's RedNote, which belongs to its own wide form, is still there but disabled,
        // while its first Note stays enabled. The side is inactive now, so the search must include
        // inactive objects.
        Assert.Equal([true, false], own.Children[2].GetBelow<Note>(includeInactive: true).Select(static note => note.Enabled));

        static string Describe(SceneObject window)
        {
            var title = window.Children[0];
            var (size, shown) = (title.Rectangle!.Size, window.Children.Where(static child => child.Active).Select(static child => child.Name));
            return $"{title.Get<Note>()!.Words} {size.X}x{size.Y} {title.Rectangle.AnchoredPosition.X}, {window.Get<Board>()!.Target!.Name}: {string.Join(", ", shown)}";
        }
    }

    [Fact]
    public void ATemplateThatIsFirstUsedInAWideFormIsWholeInNarrowWindows()
    {
        using var content = new TestContent().With("Card", """{ "children": [{ "name": "picture" }] }""")
            .With("Window", """{ "wide": { "children": [{ "use": "@Card" }] } }""");
        // Must come before the card is loaded by itself: the window uses the card in its wide form
        // first, and hiding it there must not touch the card's own template.
        content.Load<SceneObject>("Window");
        Assert.True(content.Load<SceneObject>("Card").Children[0].Active);
    }

    /// <summary>A part that lives in a component, such as what an animal can do, has begun and must end.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PartsThatLiveInAComponentStayWhenTheWindowChangesItsShape(bool isFirstWide)
    {
        using var content = new TestContent().With("Window", """
            { "with": [{ "class": "Board", "lids": [{ "weight": 5 }, { "weight": 1 }] }], "wide": { "set": { "Board.lids[0].weight": 7 } } }
            """);
        var screen = content.Game.Host.Screen;
        Show(isFirstWide);
        var board = content.Load<SceneObject>("Window").Instantiate().Get<Board>()!;
        // Copies the references, so the array still holds the first lids if the component were to
        // get others.
        var parts = board.Lids.ToArray();
        for (var change = 0; change < 4; change++)
        {
            // The comparison with 0 comes first, then the one with isFirstWide. Starting narrow,
            // the four rounds are wide, narrow, wide, narrow; starting wide, the reverse. Each
            // round thus changes the form, and the last ends in the form of the start.
            var isWide = change % 2 == 0 != isFirstWide;
            Show(isWide);
            Assert.Equal(parts, board.Lids);
            // The weight changes within the kept lid: 7 in the wide form, 5 again in the narrow
            // one. The second lid is not mentioned by the wide form and stays at 1.
            Assert.Equal((isWide ? 7 : 5, 1), (parts[0].Weight, parts[1].Weight));
        }
        // After an even number of changes the first form is back, and a new copy must show its
        // weight, untouched by the changes before.
        Assert.Equal(isFirstWide ? 7 : 5, content.Load<SceneObject>("Window").Instantiate().Get<Board>()!.Lids[0].Weight);

        void Show(bool isWide)
        {
            screen.Fit(isWide ? new Vector2(1280, 720) : new Vector2(540, 1200));
            content.Game.Step();
        }
    }

    /// <summary>A panel that is magnified only there, a row that shrinks only here, and a note that is as high as its words only there.</summary>
    [Theory]
    [InlineData(540, 1200, "panel 100x50 1, row 100x50 0.5, note 100x40 1")]
    [InlineData(1280, 720, "panel 100x50 1.4, row 100x50 2, note 100x90 1")]
    public void NothingIsLeftOfTheFormThatAWindowHadBefore(int width, int height, string expected)
    {
        using var content = new TestContent().With("Window", """
            {
              "rect": "fill",
              "children": [
                { "name": "panel", "rect": { "size": [100, 50] }, "wide": { "with": ["Magnifier"] } },
                { "name": "row", "rect": { "size": [100, 50] }, "with": [{ "class": "Row", "shrinks": true }],
                  "children": [{ "rect": { "size": [200, 50] } }], "wide": { "scale": [2, 2], "set": { "Row.enabled": false } } },
                { "name": "note", "rect": { "size": [100, 40] }, "with": [{ "class": "Column", "padding": [0, 90, 0, 0] }], "wide": { "with": ["ContentFitter"] } },
              ],
            }
            """);
        var (screen, canvas) = (content.Game.Host.Screen, Canvas.Create("canvas").Object);
        // Width and height are swapped on purpose, so the window opens in a turned shape and has
        // to change before it is measured: the second case goes from 720 x 1280 to 1280 x 720.
        screen.Fit(new Vector2(height, width));
        var open = content.Load<SceneObject>("Window").Instantiate(canvas);
        content.Game.Step();
        screen.Fit(new Vector2(width, height));
        content.Game.Step(2);
        // The narrow row squeezes 200 into 100 and so scales by 0.5; the wide form disables the
        // Row and writes a scale of 2, which must not be mixed with that 0.5. The note is 40 high
        // as written, and 90 where the fitter follows the column's padding.
        Assert.Equal(expected, Describe(open));
        open = content.Load<SceneObject>("Window").Instantiate(canvas);
        content.Game.Step();
        // A copy made directly in this form is the measure: the window that changed into it must
        // look the same.
        Assert.Equal(expected, Describe(open));

        // Divides by the parent's scale, so that a scale of the canvas cancels out and the part's
        // own remains. The invariant culture keeps the point in 0.5 on machines that write a
        // comma, and the format drops trailing zeros, so 1.0 reads 1.
        static string Describe(SceneObject window) => string.Join(", ", window.Children.Select(static part => string.Create(CultureInfo.InvariantCulture,
            $"{part.Name} {part.Rectangle!.Size.X}x{part.Rectangle.Size.Y} {part.Transform.WorldScale.X / part.Parent!.Transform.WorldScale.X:0.##}")));
    }
}
