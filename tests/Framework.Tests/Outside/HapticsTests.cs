/*
 * Checks which vibrations reach the device when buttons are clicked and impacts or patterns are
 * played. The class itself is the device: it is put into OutsideServices.Current.Haptics, and Play
 * notes each impact and its strength. TapticManager stands between the two and is off at first, so
 * tests that expect to feel something call Toggle after the saves are loaded.
 */
using Farmstead.Audio;
using Farmstead.Effects;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class HapticsTests : IHaptics
{
    private readonly List<ImpactFeedback> _felt = [];
    private readonly List<float> _strengths = [];

    public bool IsPresent => true;

    [Fact]
    public void OnlyWhoAsksForItFeelsAButtonAndLessOfItFromAfar()
    {
        using var game = new TestHost();
        game.LoadSaves();
        OutsideServices.Current.Haptics = this;
        var button = Hand.MakeArea("button", Hand.MakeCanvas(), new Vector2(10)).Add<Button>();
        button.Object.Add<TapticButton>().Show();
        var afar = new FeedbackSnapshotInfo { TapticEffect = new HapticEffectConfig() };
        // Three rounds run with haptics off, on and off again, since Toggle ends each round.
        for (var i = 0; i < 3; i++)
        {
            button.Click();
            afar.Apply();
            button.Click();
            // The snapshot halves the strength only while it is applied; if Reset did not undo it,
            // the first click of the next round would not give 1.
            afar.Reset();
            // Only the second round adds to the list, 1 for the plain click and 0.5 for the one
            // from afar, and the third must leave it as it was.
            Assert.Equal(i == 0 ? [] : [1, 0.5f], _strengths);
            TapticManager.Instance.Toggle();
        }
    }

    /// <summary>A button has such a feel by itself, or by settings that several buttons share.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AButtonThatIsOffFeelsLikeARefusal(bool isShared)
    {
        using var content = new TestContent().With("Prefabs/GameContainer", "{ \"with\": [ \"GameContainer\" ] }");
        var game = content.Game;
        game.LoadSaves();
        OutsideServices.Current.Haptics = this;
        TapticManager.Instance.Toggle();
        _ = ConfigCacheManager.Instance;
        // The test has no sounds, which the log complains about.
        game.TakeErrors();
        var area = Hand.MakeArea("button", Hand.MakeCanvas(), new Vector2(10));
        var button = area.Add<Button>();
        var (yes, no) = (new GameImpactInfo().With("taptic", ImpactFeedback.Success), new GameImpactInfo().With("taptic", ImpactFeedback.Failure));
        // Both cases build the same pair, a button that plays an impact and a switch that changes
        // it. They differ in whether the impacts sit in the switch or in ScriptableImpactInfo
        // objects.
        ButtonBase felt = isShared ? area.Add<ImpactScriptableButton>() : area.Add<ImpactButton>();
        SwitchableUiElementBase state = isShared
            ? area.Add<SwitchableUiImpactScriptableButtonElement>().With("impactButton", felt)
                .With("enableImpact", new ScriptableImpactInfo().With("impactInfo", yes)).With("disableImpact", new ScriptableImpactInfo().With("impactInfo", no))
            : area.Add<SwitchableUiImpactButtonElement>().With("impactButton", felt).With("enableImpact", yes).With("disableImpact", no);
        felt.Show();
        foreach (var isOn in new[] { true, false })
        {
            // Switching off does not silence the button: the click still arrives, but with the
            // Failure impact.
            state.SwitchActivity(isOn);
            game.Step(5);
            button.Click();
        }
        Assert.Equal([ImpactFeedback.Success, ImpactFeedback.Failure], _felt);
    }

    [Fact]
    public void APatternIsFeltKnockByKnockAndTheNextOneEndsIt()
    {
        using var game = new TestHost();
        game.LoadSaves();
        OutsideServices.Current.Haptics = this;
        TapticManager.Instance.Toggle();
        var pattern = new HapticPattern();
        pattern.Beats.AddRange([new(0, ImpactFeedback.Heavy), new(0.5f, ImpactFeedback.Light)]);
        TapticManager.Instance.Impact(ImpactFeedback.Success, pattern);
        // Three steps play the first beat but do not reach the second at 0.5 seconds.
        game.Step(3);
        TapticManager.Instance.Impact(ImpactFeedback.Success, pattern);
        game.Step(10);
        // The Light of the first run is missing because the second run ended it. Success is
        // missing too, since a pattern is played in place of the plain impact.
        Assert.Equal([ImpactFeedback.Heavy, ImpactFeedback.Heavy, ImpactFeedback.Light], _felt);
    }

    void IHaptics.Play(ImpactFeedback impact, float strength)
    {
        _felt.Add(impact);
        _strengths.Add(strength);
    }
}
