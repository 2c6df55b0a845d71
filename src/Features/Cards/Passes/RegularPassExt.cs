using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Lets a season go on with the points that daily missions bring, and end when its time is over.</summary>
public sealed class RegularPassExt(RegularBattlePass manager) : BattlePassExt
{
    /// <summary>How long the season still lasts.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    private static DailyMissionsCurrencyHandler Points => DailyMissionsCurrencyHandler.Instance;

    public void Tick()
    {
        Timer.Value = manager.TimeLeft;
        if (Timer.Value <= TimeSpan.Zero) manager.GeneratePass();
    }

    protected override void InitializeImpl()
    {
        Timer.Value = manager.TimeLeft;
        // Points that were still flying to their counter when the game was closed.
        GoOn(Points.Balance - Pass.SaveData.CurrentProgress.Value);
        this.HearBalance(Points, change => GoOn(change.newBalance - change.oldBalance));
    }

    private void GoOn(double gained)
    {
        if (gained <= 0) return;
        var progress = Pass.SaveData.CurrentProgress;
        var before = CountMore(progress.Value);
        progress.Value += (float)gained;
        if (CountMore(progress.Value) - before is > 0 and var count) GiveMore(count);
    }

    /// <summary>The number of gifts that points beyond the season's last step bring.</summary>
    private int CountMore(float points) => (int)(Math.Max(0, points - Pass.MaxValue) / manager.Config.PointsForMore);

    private void GiveMore(int count)
    {
        if (manager.Config.More is not { } more) return;
        more.Reward.CollectValue(more.Value * count, ResourceChangeInfo.Free("season", "season_more"));
        ToastManager.Instance.ShowToast(new TextualToastInfo { Text = manager.Config.MoreWords, DelayToHide = 3, WaitsForCalm = true });
    }
}
