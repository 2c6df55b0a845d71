/*
 * Checks that five rewards fit between the left and right edges of their place in each popup
 * template, and in the window that opens chests at once. The test instantiates a template on a
 * canvas of its own, searches its components by reflection for reward spawners, fills each
 * spawner, rebuilds the layout and compares world corners. Because windows are found by folder and
 * spawners by field type, a new popup is covered without a change here.
 */
using System.Collections;
using System.Reflection;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>Nobody who makes a window knows how many things are won some day. Windows that come later are looked at by themselves.</summary>
[Collection(RunningGame.Name)]
public sealed class RewardRoomTests
{
    private static readonly string Resources = Path.Combine(TestHost.GameContent, "Resources");

    [Fact]
    public void EveryWindowHasRoomForFiveRewards()
    {
        using var game = new StartedGame();
        CommonRewardEntity[] rewards = [.. Enumerable.Repeat("Gems", 5).Select(static name => new CommonRewardEntity(MoneyGame.Reward(name), 250))];
        var seen = 0;
        foreach (var template in FindTemplates())
        {
            var canvas = Canvas.Create("window");
            var window = template.Instantiate(canvas.Object);
            // Distinct drops a spawner that is reached by two ways, and ToList ends the search
            // before spawning changes the tree that is being walked.
            foreach (var spawner in window.GetBelow<Component>().SelectMany(static component => FindSpawners(component, 3)).Distinct().ToList())
            {
                spawner.Spawn(rewards, ScreensManager.Instance.CurrentScreen.Value!);
                // A place may be hidden until the window needs it, so all objects from the root up
                // to the window are switched on before the layout is measured.
                for (var shown = spawner.Root; shown != window; shown = shown.Parent!) shown.Active = true;
                Layout.Rebuild(window.Rectangle!);
                var (left, right) = Span(spawner.Root.Parent!);
                // One unit of tolerance absorbs rounding. Heights are not compared.
                Assert.All(spawner.RewardsUis, view => Assert.True(
                    Span(view.Object) is var own && own.Left >= left - 1 && own.Right <= right + 1, $"{view.Object.Path} leaves its place."));
                spawner.DeSpawn();
                seen++;
            }
            canvas.Object.Destroy();
        }
        // Without this the test would pass if the search found no spawner at all.
        Assert.NotEqual(0, seen);
    }

    private static IEnumerable<SceneObject> FindTemplates() =>
        from path in Directory.GetFiles(Resources, "*.jsonc", SearchOption.AllDirectories).Order()
            .Select(static file => Path.ChangeExtension(Path.GetRelativePath(Resources, file), null).Replace('\\', '/'))
            .Where(static path => path.StartsWith("Popups/", StringComparison.Ordinal)).Append("Chests/Opening/AtOnce")
        let template = Content.Load<SceneObject>(path)
        where template is not null
        select template;

    /// <summary>Finds spawners in the fields of a component, and of what it is put together from.</summary>
    private static IEnumerable<RewardViewSpawnInfo> FindSpawners(object part, int depth)
    {
        // A step into a field or a list item costs one level. From a component with depth 3, a
        // spawner in an object in a list is still found: list 2, item 1, spawner 0.
        if (part is RewardViewSpawnInfo found) return [found];
        if (part is IList list) return list.Cast<object?>().SelectMany(item => Below(item, depth));
        var fields = new List<FieldInfo>();
        // GetFields leaves out the private fields of base classes, so each class up to Component
        // is asked for its own.
        for (var type = part.GetType(); type is not null && type != typeof(Component); type = type.BaseType)
            fields.AddRange(type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly));
        return fields.SelectMany(field => Below(field.GetValue(part), depth));

        // Other components, scene objects and assets are not entered: they are references out of
        // this part, and the window's own components are searched by themselves.
        static IEnumerable<RewardViewSpawnInfo> Below(object? value, int depth) =>
            depth == 0 || value is null or string or Component or SceneObject or ConfigAsset || !value.GetType().IsClass ? [] : FindSpawners(value, depth - 1);
    }

    /// <summary>
    /// Corners 0 and 2 lie diagonally opposite, so their X values are the left and right edges.
    /// </summary>
    private static (float Left, float Right) Span(SceneObject shown)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        shown.Rectangle!.GetWorldCorners(corners);
        return (corners[0].X, corners[2].X);
    }
}
