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

    public override void Initialize()
    {
        SaveData = StovanicSave.Instance.GetData<CommonStatisticsManagerData>()!;
        this.Follow(SaveData.PlayerName, CheckName);
        AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    public void FillGlobalParameters(Dictionary<string, object> source) =>
        source[PlayerNameParam] = SaveData.PlayerName.Value ?? "";

    private void CheckName(string? name)
    {
        if (!string.IsNullOrEmpty(name)) return;
        var defaultName = GameContainer.Instance.TextsSettings?.PlayerDefaultNameTranslate;
        if (!string.IsNullOrEmpty(defaultName)) SaveData.PlayerName.Value = defaultName;
    }
}
