using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Tells how strong the player's income bonuses are beside what the level expects.</summary>
public sealed class LevelRatingController : LevelController
{
    private const double Percent = 0.01;

    /// <summary>Explains the rating.</summary>
    [Authored, ResourceLink(typeof(ProfitRatingPopup))] private ResourceAssetLink? _popupLink;

    private ProfitService _profits = null!;

    /// <summary>The bonuses by which the income is rated: from none to all that there are.</summary>
    public MinMaxDouble Range { get; private set; }

    /// <summary>How much the player's bonuses and the stations' upgrades count together; 1 is none.</summary>
    public ChangeableValue<double> CurrentValue { get; } = new();

    /// <summary>The factors by which boosts and other sources multiply the level's prices.</summary>
    public IncomeFactors Factors { get; } = new();

    /// <summary>What upgrades of the level's stations add to the income of all, by the station's id.</summary>
    public DoubleValuesList LocalValues { get; } = new();

    /// <summary>While these conditions fail, there is no rating of the level's income to show.</summary>
    public IReadOnlyList<CommonConditionBase> MainConditions { get; private set; } = [];

    public double Current => CurrentValue.Value;

    /// <summary>How good the level's income is, from 0 to 1.</summary>
    public float Ratio => Math.Clamp(Range.RatioByValue(Current), 0, 1);

    public void ShowPopup()
    {
        if (_popupLink is not null)
            ScreensManager.Instance.ShowPopup<ProfitRatingPopup>(
                _popupLink, new ProfitRatingPopupShowInfo { RatingController = this });
    }

    protected override void CreateImpl()
    {
        var expected = Main.Setup.ProfitRatingRange;
        Range = new MinMaxDouble(expected.Min * Percent, expected.Max * Percent);
        _profits = ProfitService.Instance;
        MainConditions = GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.ProfitRatingMainConditions ?? [];
    }

    protected override void InitializeImpl()
    {
        this.Follow(_profits.IncomeMultiplier, Refresh);
        this.Hear(_profits.AllStationsIncomeMult.OnVoidRefreshed, Refresh);
        this.Hear(LocalValues, Refresh);
    }

    private void Refresh()
    {
        Factors.Refresh(_profits);
        CurrentValue.Value = _profits.IncomeMultiplier.Value * _profits.AllStationsIncomeMult.Value + LocalValues.Sum;
    }
}
