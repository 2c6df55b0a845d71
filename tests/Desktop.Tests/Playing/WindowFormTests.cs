using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>
/// Shows the farm, and opens every window, filled, as it looks at a desk and on a narrow screen, in each language. In one of them
/// the game's own window changes its shape meanwhile: nothing of the other form may be left.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class WindowFormTests
{
    [Theory]
    [InlineData(1280, 720, "en", false)]
    [InlineData(1280, 720, "es", true)]
    [InlineData(540, 1200, "en", false)]
    [InlineData(540, 1200, "es", true)]
    public void EverythingCanBeReadAndPressed(int width, int height, string language, bool changes)
    {
        var other = width > height ? new Vector2(540, 1200) : new Vector2(1280, 720);
        using var folder = new TestFolder();
        var request = new Request { ContentFolder = TestHost.GameContent, Seed = 1, Size = new Vector2(width, height) };
        using var game = new SteppedGame(request, folder.Path, new SteppedTime(Pace.FirstMorning));
        game.GoToLevel(9);
        Texts.Language = language;
        game.Wait(1);
        // The double income is free once; then its button says how many minutes a letter brings.
        ProfitService.Instance.IncomeBoosterController.InGameBoosterController.FreeEntity.ProcessPurchase(ResourceChangeInfo.EmptyCollect);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(4));
        game.Wait(1);
        var complaints = new List<string>();
        foreach (var name in FindWindows())
        {
            if (changes) game.Host.Screen.Fit(other);
            var window = Shot.Open(name)!;
            if (changes) game.Wait(0.5);
            game.Host.Screen.Fit(request.Size);
            // Some windows come up slowly, and some count up to their numbers.
            game.Wait(3);
            complaints.AddRange(new WindowSight(window).FindComplaints().Distinct().Select(complaint => $"{name}: {complaint}"));
            ScreensManager.Instance.CloseAllPopupsForce(ScreenBaseHideInfo.Force);
            game.Wait(0.2);
        }
        Assert.True(complaints.Count == 0, $"{complaints.Count} at {width}x{height} in {language}:\n{string.Join("\n", complaints)}");
    }

    private static IEnumerable<string> FindWindows()
    {
        var only = Environment.GetEnvironmentVariable("WINDOWS")?.Split(',');
        var popups = Directory.GetFiles(Path.Combine(TestHost.GameContent, "Resources", "Popups"), "*.jsonc", SearchOption.AllDirectories)
            .Select(static file => Path.GetRelativePath(Path.Combine(TestHost.GameContent, "Resources"), file)[..^".jsonc".Length].Replace('\\', '/'))
            .Where(static path => !path.Contains("/Bases/") && !path.Contains("/Rows/") && Content.Load<SceneObject>(path)?.Get<PopupBase>() is not null);
        return popups.Append("Screens/InventoryScreen").Order().Prepend("Screens/GameScreen").Where(path => only is null || only.Any(path.Contains));
    }
}
