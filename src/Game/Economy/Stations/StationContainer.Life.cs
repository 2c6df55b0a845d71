/*
 * Sets a station up from its saved state and takes it down again. Initialize first prepares what a
 * level change touches (balance, cleaning sequences, extensions, grades), then assigns the saved
 * level, which lets OnLevelChanged restore grade, price and state. Extensions and price handlers
 * start after that, so they meet a station whose level is settled. Dispose undoes the
 * subscriptions and empties the lists that Initialize filled.
 */
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

public sealed partial class StationContainer
{
    private readonly ExtController<StationExt> _exts;

    /// <summary>
    /// Made in the constructor because a field initializer cannot use this, which the first
    /// callback hands to each extension.
    /// </summary>
    public StationContainer() => _exts = new ExtController<StationExt>(
        ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());

    /// <summary>Sets the station up as the player left it.</summary>
    public void Initialize(Level level, int index, StationSaveData saveData)
    {
        (Level, StationIndex, _saveData) = (level, index, saveData);
        StationListener = level.LocalProvider?.GetStationListener(index) ?? new LevelStationListener();
        TakeBalance();
        BindProfits();
        ShowGoods();
        CreateBounds();
        // RestoreGrade may play these while the level is being assigned below, so they are created
        // first.
        foreach (var sequence in _cleanGarbageSequences) sequence.Create();
        CreateExts();
        CreateGrades();
        Reward.Value = InitialIncome;
        Duration.Value = _levelStationConfig.InitialCookingTime;
        RefreshCollider();
        IsMax.OnValueChangedEvent += OnIsMaxChanged;
        // Has to be attached before the assignment that follows, and after CreateGrades, because
        // the handler looks the level up in _grades. -1 stands for the unbuilt foundation. With a
        // MaxLevel of 49, a saved 60 becomes 49, and the handler writes that back to the save
        // data.
        CurrentLevel.OnValueChangedEvent += OnLevelChanged;
        // The game's last version may have had more levels.
        CurrentLevel.Value = Math.Clamp(saveData.StationLevel, -1, MaxLevel);
        _indicatorComponent?.Initialize();
        // Attached only now, so that the grades multiplied in while restoring don't each call
        // RefreshReward; one call afterwards covers them.
        IncomeMultiplier.OnValueChangedEvent += RefreshReward;
        RefreshReward();
        FollowRewards();
        StationListener.RefreshStation();
        _exts.Initialize();
        FollowPrices();
    }

    public void Dispose()
    {
        _exts.Dispose();
        _indicatorComponent?.Dispose();
        LeavePrices();
        LeaveRewards();
        // Handlers go before the grades are cleared: a level change with an empty _grades would
        // fail in GradeForLevel.
        IncomeMultiplier.OnValueChangedEvent -= RefreshReward;
        CurrentLevel.OnValueChangedEvent -= OnLevelChanged;
        IsMax.OnValueChangedEvent -= OnIsMaxChanged;
        _boxController.Dispose();
        foreach (var grade in _grades) grade.Rewards.Dispose();
        foreach (var sequence in _cleanGarbageSequences) sequence.Close();
        _buildSequence?.Close();
        _clickTween?.Kill();
        foreach (var entity in _entities) entity.Dispose();
        _entities.Clear();
        _grades.Clear();
    }

    private void BindProfits()
    {
        ProfitIncomeMultiplier = ProfitService.Instance.AllStationsIncomeMult;
        ProfitPriceSale = ProfitService.Instance.AllStationsUpgradeSaleMult;
        _profitIncomeProfit?.Initialize(ProfitIncomeMultiplier);
        _priceSaleProfit?.Initialize(ProfitPriceSale);
    }

    private void FollowPrices()
    {
        // Each subscription here needs its counterpart in LeavePrices, since the profit services
        // are shared and would go on calling a disposed station.
        _spendSettings.Implementation.OnSpendImplRefresh += RefreshIndicator;
        Price.OnValueChangedEvent += RefreshIndicator;
        Reward.OnValueChangedEvent += RefreshResultReward;
        ProfitIncomeMultiplier.OnVoidRefreshed += RefreshResultReward;
        ProfitIncomeMultiplier.OnVoidRefreshed += RefreshIncomeBonus;
        ProfitService.Instance.IncomeMultiplier.OnValueChangedEvent += RefreshResultReward;
        ProfitPriceSale.OnVoidRefreshed += RefreshPrice;
        var speed = ProduceSpeedProfitService.Instance.IsActive;
        speed.OnValueChangedEvent += RefreshProduceBonus;
        // The handlers hear only later changes, so the present values are applied once by hand.
        RefreshResultReward();
        RefreshIndicator();
        RefreshIncomeBonus();
        RefreshProduceBonus(speed.Value);
    }

    private void LeavePrices()
    {
        _profitIncomeProfit?.Dispose();
        _priceSaleProfit?.Dispose();
        _spendSettings.Implementation.OnSpendImplRefresh -= RefreshIndicator;
        Price.OnValueChangedEvent -= RefreshIndicator;
        Reward.OnValueChangedEvent -= RefreshResultReward;
        ProfitIncomeMultiplier.OnVoidRefreshed -= RefreshResultReward;
        ProfitIncomeMultiplier.OnVoidRefreshed -= RefreshIncomeBonus;
        ProfitService.Instance.IncomeMultiplier.OnValueChangedEvent -= RefreshResultReward;
        ProfitPriceSale.OnVoidRefreshed -= RefreshPrice;
        ProduceSpeedProfitService.Instance.IsActive.OnValueChangedEvent -= RefreshProduceBonus;
    }

    private void ShowGoods()
    {
        _clickTween = new ClickTween(_root, _clickTweenInfo);
        if (_table.ContentSprite is { } content) content.Sprite = _config.MainSprite;
        foreach (var picture in _sprites) picture.Sprite = _config.MainSprite;
    }

    private void CreateExts()
    {
        // Configs that don't implement ICreateExt add nothing at run time.
        foreach (var ext in _levelStationConfig.Exts)
            if (ext is ICreateExt creator) _exts.AddExt(creator.CreateExt);
        _exts.Create();
    }

    private void CreateGrades()
    {
        _grades.AddRange(StationGradesBuilder.Build(_levelStationConfig, _cleanGarbageSequences.Count));
        MaxEntitiesCount = _grades.Count(static grade => grade.ShouldAddEntity);
        // The upper end of a range is exclusive: a last grade ending at 50 gives a MaxLevel of 49.
        // At least one grade must exist.
        MaxLevel = _grades[^1].LevelRange.Max - 1;
        foreach (var grade in _grades) grade.Rewards.Initialize();
    }

    private void OnIsMaxChanged(bool isMax)
    {
        // Runs inside OnLevelChanged, after ChangeState, so State already fits isMax.
        RefreshIndicator();
        OnMaxChanged?.Invoke(this, isMax);
    }
}
