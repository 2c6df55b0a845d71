/*
 * Walks through the settings and language windows of the game's own content by clicking their
 * buttons, and checks that each choice takes effect at once. The windows come from ScreensManager,
 * and Click gives them time to open or close before the test goes on.
 */
using Farmstead.App;
using Farmstead.Game.Tests.Ui;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.App;

/// <summary>The game's own windows under a player's hand.</summary>
[Collection(RunningGame.Name)]
public sealed class SettingsWindowTests : IDisposable
{
    private readonly TestHost _game = new(TestHost.GameContent);
    private readonly Hand _hand;

    public SettingsWindowTests()
    {
        GuidsFile.Write(_game.Host.Disk, _game.Host.Content);
        _hand = new Hand(_game, bringsEvents: false);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APlayerChoosesTheLanguageAndSwitchesTheVibration()
    {
        var settings = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        _game.Step(6);
        Assert.Equal("Settings", TitleOf(settings));
        Click(settings, "switch");
        Assert.False(TapticManager.Instance.StateValue);

        Click(settings, "choose");
        var languages = ScreensManager.Instance.GetScreen<LanguagesPopup>()!;
        var spanish = languages.Object.GetBelow<LanguageUiElement>().Single(element => element.Language == "es");
        Assert.False(spanish.IsCurrent);
        _hand.Click(spanish.Object);
        // No step lies between the click and this check: the language has to change with the click
        // itself.
        Assert.Equal((true, "es"), (spanish.IsCurrent, Texts.Language));
        Click(languages, "close");
        Assert.Equal("Ajustes", TitleOf(settings));
        Click(settings, "close");
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
    }

    /// <summary>
    /// Looks the title up at the time of the call, so the same open window reads "Settings" first
    /// and "Ajustes" after the choice.
    /// </summary>
    private static string TitleOf(PopupBase popup) => Texts.Get(popup.Object.Find("title")!.Get<Text>()!.Value);

    private void Click(PopupBase popup, string button)
    {
        _hand.Click(popup.Object.Find(button)!);
        _game.Step(6);
    }
}
