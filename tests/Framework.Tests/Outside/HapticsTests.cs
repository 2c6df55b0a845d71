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
    public void WhatAButtonAndAChangeOfSoundGiveIsFeltUntilThePlayerWantsNone()
    {
        using var game = new TestHost();
        game.LoadSaves();
        OutsideServices.Current.Haptics = this;
        var button = Hand.MakeArea("button", Hand.MakeCanvas(), new Vector2(10)).Add<Button>();
        button.Object.Add<TapticButton>().Show();
        var snapshot = new FeedbackSnapshotInfo { TapticEffect = ImpactFeedback.Light };
        for (var i = 0; i < 2; i++)
        {
            button.Click();
            snapshot.Apply();
            snapshot.Reset();
            Assert.Equal([ImpactFeedback.Medium, ImpactFeedback.Light], _felt);
            TapticManager.Instance.Toggle();
        }
    }

    void IHaptics.Play(ImpactFeedback impact) => _felt.Add(impact);
}
