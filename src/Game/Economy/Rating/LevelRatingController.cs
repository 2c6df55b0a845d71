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

    /// <summary>How many times as much the level earns as it would without any bonus.</summary>
    public ChangeableValue<double> CurrentValue { get; } = new();

    /// <summary>The factors by which upgrades, boosts and other sources multiply the level's income.</summary>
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
        Main.StationsController.OnBuilt += Refresh;
        this.AtEnd(() => Main.StationsController.OnBuilt -= Refresh);
    }

    /// <summary>
    /// By what upgrades multiply the income of the best station that stands. On average the number would fall with each station that is
    /// built.
    /// </summary>
    private double FindUpgrades() => 1 + Main.StationsController.Stations
        .Where(static station => station.State != StationState.Foundation)
        .Select(station => LocalValues.GetValue(station.StationConfig.Id)).DefaultIfEmpty().Max() / Main.StationsController.StationWeight;

    private void Refresh()
    {
        var upgrades = FindUpgrades();
        Factors.Refresh(_profits, upgrades);
        CurrentValue.Value = _profits.IncomeMultiplier.Value * upgrades * _profits.AllStationsIncomeMult.Value;
    }
}
