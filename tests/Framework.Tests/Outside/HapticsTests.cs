using Farmstead.Audio;
using Farmstead.Outside;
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
        for (var i = 0; i < 3; i++)
        {
            button.Click();
            afar.Apply();
            button.Click();
            afar.Reset();
            Assert.Equal(i == 0 ? [] : [1, 0.5f], _strengths);
            TapticManager.Instance.Toggle();
        }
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
        game.Step(3);
        TapticManager.Instance.Impact(ImpactFeedback.Success, pattern);
        game.Step(10);
        Assert.Equal([ImpactFeedback.Heavy, ImpactFeedback.Heavy, ImpactFeedback.Light], _felt);
    }

    void IHaptics.Play(ImpactFeedback impact, float strength)
    {
        _felt.Add(impact);
        _strengths.Add(strength);
    }
}
