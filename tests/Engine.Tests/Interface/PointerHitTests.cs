/*
 * Checks which interface objects the pointer meets at a point of the screen, and in what order.
 * The constructor nests a 100-wide button in a 400-wide panel, both centred. A case then changes
 * that scene through its action, and the result of PointerHits is compared as a list of names,
 * topmost first. The last test asks instead whether a tap belongs to the interface or to the
 * level. PointerHits is static, so the shared collection keeps these tests from running beside
 * others that use the game.
 */
namespace Farmstead.Engine.Tests.Interface;

/// <summary>A small button on a large panel, in the middle of the screen, and what may stand in the pointer's way.</summary>
[Collection(RunningGame.Name)]
public sealed class PointerHitTests : IDisposable
{
    /// <summary>
    /// Half of the 1080 by 1920 that Cover fills. Offsets in the cases count from here.
    /// </summary>
    private static readonly Vector2 Middle = new(540, 960);

    private readonly TestHost _game = new();
    private readonly SceneObject _canvas;
    private readonly SceneObject _panel;
    private readonly SceneObject _button;

    public PointerHitTests()
    {
        _canvas = Canvas.Create("canvas").Object;
        _canvas.Add<Raycaster>();
        _panel = Make("panel", _canvas, new Vector2(400, 400));
        _button = Make("button", _panel, new Vector2(100, 100));
    }

    /// <summary>
    /// The table is static and is built without a test instance, so each change receives the
    /// instance as its argument. The offsets are chosen close to an edge. A right inset of 30 pulls
    /// the button's edge from 50 to 20, so 30 misses. An inset of -30 pushes an edge to 80, so 70
    /// hits. Turned by 45 degrees, a corner reaches 70.7, so 65 hits. At an emphasis of 0.8 the
    /// picture ends at 40, yet 49 still hits.
    /// </summary>
    public static TheoryData<string, Action<PointerHitTests>, Vector2, string> Cases => new()
    {
        { "the topmost first", _ => { }, new(0, 0), "button panel" },
        { "beside the button", _ => { }, new(60, 0), "panel" },
        { "outside of both", _ => { }, new(0, 210), "" },
        { "insets shrink", t => t.Graphic.HitInsets = new Insets(0, 0, 30, 0), new(30, 0), "panel" },
        { "insets grow", t => t.Graphic.HitInsets = new Insets(0, -30, 0, 0), new(0, 70), "button panel" },
        { "no target", t => t.Graphic.IsPointerTarget = false, new(0, 0), "panel" },
        { "turned", t => t._button.Transform.LocalAngles = new Vector3(0, 0, 45), new(65, 0), "button panel" },
        { "a press shrinks only what is seen", t => t._button.Transform.Emphasis = 0.8f, new(49, 0), "button panel" },
        { "also of what is fixed at a corner", t => t.ShrinkFromCorner(), new(-49, 49), "button panel" },
        { "invisible, but there", t => t._panel.Add<CanvasGroup>().Alpha = 0, new(0, 0), "button panel" },
        { "a group that lets through", t => t._panel.Add<CanvasGroup>().BlocksPointer = false, new(0, 0), "" },
        { "cut off", t => { t._panel.Add<Clip>(); t._button.Rectangle!.AnchoredPosition = new(200, 0); }, new(220, 0), "" },
        { "a canvas above", t => t.Cover(order: 1), new(0, 0), "cover button panel" },
        { "a canvas beneath", t => t.Cover(order: -1), new(0, 0), "button panel cover" },
        { "a canvas without raycaster", t => t.Cover(order: 1).Get<Raycaster>()!.Enabled = false, new(0, 0), "button panel" },
        { "a canvas that is switched off", t => t._canvas.Get<Canvas>()!.Enabled = false, new(0, 0), "" },
        { "a canvas in the level, seen through its camera", t => t.StandInLevel(), new(-300, 0), "sign" },
    };

    private Graphic Graphic => _button.Get<Graphic>()!;

    public void Dispose() => _game.Dispose();

    [Theory, MemberData(nameof(Cases))]
    public void ThePointerMeetsWhatIsSeen(string rule, Action<PointerHitTests> change, Vector2 fromMiddle, string expected)
    {
        change(this);
        var hits = new List<PointerHit>();
        PointerHits.FindAll(Middle + fromMiddle, hits);
        // The rule stands on both sides so that a failure names its case.
        Assert.Equal((rule, expected), (rule, string.Join(' ', hits.Select(hit => hit.Object!.Name))));
        // Find must agree with the head of the list, and give the default hit where the list is
        // empty.
        Assert.Equal(hits.FirstOrDefault(), PointerHits.Find(Middle + fromMiddle));
    }

    [Fact]
    public void ThePassingLayerLeavesTapsToTheLevel()
    {
        _button.Layer = Layers.Find("Ignore Raycast");
        Assert.True(PointerHits.IsOverInterface(Middle, out var topmost));
        Assert.Same(_panel, topmost.Object);
        _panel.Layer = Layers.IgnoreRaycast;
        Assert.False(PointerHits.IsOverInterface(Middle, out _));
        // The layer matters to IsOverInterface alone: Find still meets the button.
        Assert.Same(_button, PointerHits.Find(Middle).Object);
    }

    private static SceneObject Make(string name, SceneObject parent, Vector2 size)
    {
        var made = new SceneObject(name, parent);
        made.Rectangle!.SetSize(size);
        made.Add<Image>();
        return made;
    }

    /// <summary>
    /// With this pivot and position the full button still spans -50 to 50 both ways, but at 0.8 its
    /// picture no longer reaches (-49, 49).
    /// </summary>
    private void ShrinkFromCorner()
    {
        _button.Rectangle!.Pivot = new Vector2(1, 0);
        _button.Rectangle.AnchoredPosition = new Vector2(50, -50);
        _button.Transform.Emphasis = 0.8f;
    }

    /// <summary>
    /// Returns the canvas so that a case can still switch off its raycaster.
    /// </summary>
    private SceneObject Cover(int order)
    {
        var canvas = Canvas.Create("above");
        canvas.SortingOrder = order;
        canvas.Object.Add<Raycaster>();
        Make("cover", canvas.Object, new Vector2(1080, 1920));
        return canvas.Object;
    }

    /// <summary>
    /// The sign is 3 units left of the camera and is met 300 pixels left of the middle, where the
    /// panel, ending at -200, is not in the way.
    /// </summary>
    private void StandInLevel()
    {
        new SceneObject("camera").Add<Camera>().Transform.Position = new Vector3(10, 0, -10);
        var canvas = Canvas.Create("stall", inLevel: true);
        canvas.Transform.Position = new Vector3(7, 0, 0);
        canvas.Object.Add<Raycaster>();
        Make("sign", canvas.Object, new Vector2(50, 50));
    }
}
