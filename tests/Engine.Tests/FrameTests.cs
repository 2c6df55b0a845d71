/*
 * Pins down the order of the steps within one frame. The test sets up one source for each step,
 * runs a first frame to get their start out of the way, then requests everything at once and runs
 * a second frame. Recorder and the private types here write into the same trace, so the list that
 * Recorder.Take() returns is the order in which the host came to them.
 */
using System.Collections;
using Farmstead.Engine.Tests.Objects;

namespace Farmstead.Engine.Tests;

[Collection(RunningGame.Name)]
public sealed class FrameTests
{
    /// <summary>Everything that can happen in a frame is asked for beforehand, in another order than it has to come.</summary>
    [Fact]
    public void AFrameTakesItsStepsInOrder()
    {
        using var content = new TestContent()
            .With("Parcel", """{ "class": "FrameTests.Parcel" }""")
            .With("Scenes/1-Market.jsonc", """[{ "name": "market", "with": ["Recorder"] }]""");
        var host = content.Game.Host;
        var doomed = new SceneObject("doomed").Add<Recorder>();
        var regular = new SceneObject("regular", Canvas.Create("canvas").Object).Add<Regular>();
        regular.Object.Add<EventSystem>();
        regular.Object.Add<Keyboard>();
        // Marking the layout again from this handler is what brings the second "layout" between
        // "before drawing" and "drawing".
        host.Drawing.BeforeDrawing += () =>
        {
            Write("before drawing");
            Layout.Mark(regular.Rectangle);
        };
        // This frame uses up the creation and first layout of the objects above. Taking the trace
        // afterwards keeps these entries out of the comparison.
        host.Step(0.02, draw: true);
        Recorder.Take();

        // Although requested first, this shows up last: the object gets no further update, and it
        // is disabled and destroyed only after the end of the frame.
        doomed.Destroy();
        Layout.Mark(regular.Rectangle);
        regular.StartRoutine(Routine());
        _ = Wake();
        Tween.Wait(0, () => Write("tween"));
        _ = Ambient.Content.LoadLater("Parcel", typeof(Parcel));
        host.Scenes.LoadBeside(1);
        host.Step(0.02, draw: true);
        Assert.Equal(
            [
                "market created", "market enabled", "parcel loaded",
                "market started",
                "input", "fixed", "market update",
                "tween",
                "routine",
                "task",
                "animation",
                "market late",
                "layout", "before drawing", "layout", "drawing",
                "end of frame",
                "doomed disabled", "doomed destroyed",
            ],
            Recorder.Take());

        static IEnumerator Routine()
        {
            // This yield puts the writing off into the frame, where it has its place after the
            // tweens. Without it, "routine" could be written as soon as the routine starts.
            yield return null;
            Write("routine");
            yield return Wait.EndOfFrame;
            Write("end of frame");
        }

        static async Task Wake()
        {
            await Clock.NextFrame();
            Write("task");
            // Posted while the tasks of this frame are running, so it has to wait for the next
            // one. The expected list would show it if the host went on until its queue was empty.
            SynchronizationContext.Current!.Post(_ => Write("the next frame's task"), null);
        }
    }

    private static void Write(string step) => Recorder.Trace.Add(step);

    private sealed class Parcel : ConfigAsset, ILoaded
    {
        public void OnLoaded() => Write("parcel loaded");
    }

    private sealed class Keyboard : InputModule
    {
        public override void Process() => Write("input");
    }

    /// <summary>Something on a canvas that hears of all steps which Recorder does not.</summary>
    private sealed class Regular : Graphic, ILayoutController, IAnimated
    {
        public void Animate() => Write("animation");

        public void SetLayoutHorizontal() => Write("layout");

        /// <summary>
        /// Left silent, so that one layout pass writes one "layout" and not two.
        /// </summary>
        public void SetLayoutVertical() { }

        /// <summary>
        /// Animate() is called only for what has been added to the host's animations.
        /// </summary>
        protected internal override void OnEnabled() => EngineHost.Current.Animations.Add(this);

        protected internal override void OnFixedUpdate() => Write("fixed");

        protected internal override void Draw(Painter painter) => Write("drawing");
    }
}
