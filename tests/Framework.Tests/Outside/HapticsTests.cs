using Farmstead.Audio;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class HapticsTests : IHaptics
{
    private readonly List<ImpactFeedback> _felt = [];

    public bool IsPresent => true;

    [Fact]
    public void OnlyWhoAsksForItFeelsWhatAButtonAndAChangeOfSoundGive()
    {
        using var game = new TestHost();
        game.LoadSaves();
        OutsideServices.Current.Haptics = this;
        var button = Hand.MakeArea("button", Hand.MakeCanvas(), new Vector2(10)).Add<Button>();
        button.Object.Add<TapticButton>().Show();
        var snapshot = new FeedbackSnapshotInfo { TapticEffect = ImpactFeedback.Light };
        for (var i = 0; i < 3; i++)
        {
            button.Click();
            snapshot.Apply();
            snapshot.Reset();
            Assert.Equal(i == 0 ? [] : [ImpactFeedback.Medium, ImpactFeedback.Light], _felt);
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

    void IHaptics.Play(ImpactFeedback impact) => _felt.Add(impact);
}
