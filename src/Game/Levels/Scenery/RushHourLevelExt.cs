using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// The rush hour of a place that is nearly finished: word has got around, everybody is glad, and the kitchen hurries for a
/// while.
/// </summary>
public sealed class RushHourLevelExt : LocalLevelExt
{
    private static readonly ResourceChangeInfo Purpose = ResourceChangeInfo.Free("level", "rush_hour");

    /// <summary>How far all stations together are when the rush begins, from 0 to 1.</summary>
    [Authored] private float _progress = 0.85f;

    /// <summary>The reward that helps the player during the rush.</summary>
    [Authored] private CommonRewardEntity _help = null!;

    /// <summary>Tells the player of the rush hour, and how long it lasts.</summary>
    [Authored(Text = true)] private string _words = "{0}";

    [Authored] private GameImpactInfo _impact = new();

    public override void StartLevel()
    {
        // The Market Square has no rush hour: it is only a short visit.
        if (LocalLevel.Provider == LevelsManager.Instance.MainProvider) this.Follow(LocalLevel.SaveData.FullProgression, Look);
    }

    private void Look(float progress)
    {
        var saved = LocalLevel.SaveData;
        if (saved.HadRushHour || progress < _progress || progress >= 1) return;
        saved.HadRushHour = true;
        var help = LocalUtils.CreateLocalReward(_help);
        help.Collect(Purpose);
        LocalLevel.CheerAll();
        _impact.Impact();
        ToastManager.Instance.ShowToast(new TextualToastInfo
        {
            Write = () => Texts.Format(_words, help.ValueText),
            DelayToHide = 3,
            WaitsForCalm = true,
            Holds = () => LocalLevel.Exists() && LevelsManager.Instance.GetCurrentLevel<Level>() == LocalLevel,
        });
    }
}
