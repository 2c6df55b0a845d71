using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Start;

/// <summary>Knows the player's name, which is never empty as long as the shared texts have one to offer.</summary>
public sealed class StatisticsManager : Singleton<StatisticsManager>, IAnalyticsGlobalExt
{
    public const string PlayerNameParam = "nickname";

    public CommonStatisticsManagerData SaveData { get; private set; } = null!;

    private static string DefaultName => GameContainer.Instance.TextsSettings?.PlayerDefaultNameTranslate ?? "";

    public override void Initialize()
    {
        SaveData = StovanicSave.Instance.GetData<CommonStatisticsManagerData>()!;
        this.Follow(SaveData.PlayerName, CheckName);
        UseName();
        AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    /// <summary>Lets all texts call the player by the present name. To be called when that is typed to its end.</summary>
    public void UseName()
    {
        Texts.Player = SaveData.PlayerName.Value ?? "";
        // Texts leave out brackets, so nothing may be left of a name.
        if (string.IsNullOrWhiteSpace(Texts.Player)) Texts.Player = DefaultName;
    }

    public void FillGlobalParameters(Dictionary<string, object> source) =>
        source[PlayerNameParam] = SaveData.PlayerName.Value ?? "";

    private void CheckName(string? name)
    {
        if (!string.IsNullOrEmpty(name)) return;
        if (DefaultName.Length > 0) SaveData.PlayerName.Value = DefaultName;
    }
}
