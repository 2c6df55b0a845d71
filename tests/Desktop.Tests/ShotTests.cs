using Farmstead.Ui;

namespace Farmstead.Desktop.Tests;

/// <summary>Whoever changes a window looks at it by its name alone.</summary>
[Collection(RunningGame.Name)]
public sealed class ShotTests : IDisposable
{
    private readonly TestFolder _folder = new();
    private readonly List<string> _errors = [];

    public ShotTests() => Log.ErrorReported += _errors.Add;

    public void Dispose()
    {
        Log.ErrorReported -= _errors.Add;
        _folder.Dispose();
    }

    /// <summary>Texts that still wait for their words show that the window was given nothing; a few have nothing to say.</summary>
    [Fact]
    public void AWindowThatIsOpenedByItsNameIsFilled()
    {
        using var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path);
        game.GoToLevel(9);
        var empty = new List<string>();
        foreach (var file in Directory.GetFiles(Path.Combine(new Request().ContentFolder, "Resources", "Popups")).Order())
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var window = Shot.Open(name)!;
            game.Wait(1);
            var texts = window.GetBelow<Text>().Where(static text => text.Object.ActiveInHierarchy).ToList();
            if (texts.Count(static text => text.Words.Length == 0) * 5 > texts.Count) empty.Add(name);
            ScreensManager.Instance.CloseAllPopupsForce(ScreenBaseHideInfo.Force);
        }
        Assert.Empty(empty);
        Assert.Empty(_errors);
    }
}
