using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Economy;

/// <summary>One upgrade of a level, with its price and its numbers.</summary>
[Authored]
public sealed class LevelBoosterInfo : ISelfChecking, ICheckedAmongAll, IFollower
{
    /// <summary>Names the upgrade in what is saved; unique in its level.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>The id under which earlier farms have bought the upgrade; left out where it has kept its id.</summary>
    [Authored] public string FormerId { get; private set; } = "";

    /// <summary>The price before the level's factor and discounts. Left out, it stands in the level's tables.</summary>
    [Authored] public double Price { get; private set; }

    [Authored] public UpgradeConfig Config { get; private set; } = null!;

    /// <summary>How strong the upgrade is, and whom it is about: of the class that its config works with.</summary>
    [Authored] public UpgradeImplData ImplData { get; private set; } = null!;

    /// <summary>Raised when the player has bought the upgrade.</summary>
    public event Action<LevelBoosterInfo>? OnPurchasedEvent;

    public ChangeableValue<bool> IsPurchased { get; } = new();

    /// <summary>The station that has to be built before the upgrade is for sale; none where nothing is missing.</summary>
    public ChangeableValueObject<StationContainer> MissingStation { get; } = new();

    /// <summary>The share by which the level earns more with it, as the game has reckoned last: 0.35 is a third more.</summary>
    public double Gain { get; private set; }

    /// <summary>How the player pays with the upgrade's button.</summary>
    public SpendMultiStateInfo SpendInfo { get; private set; } = null!;

    /// <summary>The upgrade's name on this level.</summary>
    public string ResultTitle { get; private set; } = "";

    /// <summary>What the upgrade does, in the words of the level that is played.</summary>
    public string ResultDescription { get; private set; } = "";

    public LevelBoostersController UpgradesController { get; private set; } = null!;

    /// <summary>Whether it answers a question of the place.</summary>
    public bool IsAnswer { get; private set; }

    /// <summary>The price before discounts.</summary>
    public ChangeableValue<double> SourcePrice { get; } = new();

    /// <summary>The price after all discounts.</summary>
    public ChangeableValue<double> ResultPrice { get; } = new();

    /// <summary>The discount on all upgrades.</summary>
    public LevelProfitImpl SaleProfit { get; private set; } = null!;

    /// <summary>How many upgrades of the same config stand before this one in the level's list: each has the next name.</summary>
    public int TypeIndex { get; private set; }

    /// <summary>The upgrade's place in the level's list.</summary>
    public int Index { get; private set; }

    public bool IsForSale => !IsPurchased.Value && MissingStation.Value is null;

    /// <summary>Whether it is for sale, and the player has money enough.</summary>
    public bool CanPurchase => IsForSale && SpendInfo.CanPurchase;

    public string AnalyticsId => Config.UpgradeImpl.AnalyticsId is { Length: > 0 } id ? id : ImplData.AnalyticsId;

    /// <summary>Whether the numbers are of the class that the upgrade works with: with others it does nothing.</summary>
    private bool FitsData => Config.UpgradeImpl.DataType.IsInstanceOfType(ImplData);

    public void Initialize(int typeIndex, int index, CommonSpendInfo spendInfo, LevelBoostersController upgradesController)
    {
        (TypeIndex, Index, UpgradesController) = (typeIndex, index, upgradesController);
        SpendInfo = new SpendMultiStateInfo(new CommonSpendInfo(spendInfo) { Value = Price });
        IsAnswer = upgradesController.Questions.Exists(question => question.Answers.Contains(Id));
        SaleProfit = ProfitService.Instance.AllUpgradesSaleMult;
        this.Hear(IsPurchased, OnPurchasedChanged);
        this.Hear(SourcePrice, RefreshResultPrice);
        this.Hear(SaleProfit.OnVoidRefreshed, RefreshResultPrice);
    }

    public void Dispose() => this.StopFollowing();

    /// <summary>Sets the price before discounts.</summary>
    public void SetPrice(double price) => SourcePrice.Value = price;

    /// <summary>Looks again which station is missing.</summary>
    public void RefreshMissingStation(Level level) =>
        MissingStation.Value = FitsData ? Config.UpgradeImpl.FindMissingStation(level, ImplData) : null;

    /// <summary>Looks again what it brings.</summary>
    public void RefreshGain(Level level) => Gain = FitsData ? Config.UpgradeImpl.FindGain(level, ImplData) : 0;

    public void Apply(Level level) => Config.UpgradeImpl.Apply(level, ImplData);

    /// <summary>Chooses the upgrade's name and description for a level.</summary>
    public void SetTexts(int levelIndex)
    {
        ResultTitle = GetText(Config.Titles, Config.AreTitlesInOrder ? 0 : levelIndex);
        ResultDescription = GetText(Config.Descriptions, levelIndex);
    }

    public void RefreshResultPrice()
    {
        Price = SourcePrice.Value - SourcePrice.Value * SaleProfit.Value01;
        SpendInfo.SpendInfo.Value = Price;
        ResultPrice.Value = Price;
    }

    public IEnumerable<string> FindMistakes()
    {
        if (Config?.UpgradeImpl is { } impl && ImplData is not null && !FitsData)
            yield return $"{Config.AssetPath} works with {impl.DataType.Name}, not with {ImplData.GetType().Name}.";
    }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) => SavedId.FindMistakes(Id, Config, all);

    private string GetText(List<string> texts, int levelIndex) =>
        texts.Count == 0 ? "" : texts[(levelIndex + TypeIndex) % texts.Count];

    private void OnPurchasedChanged(bool isPurchased)
    {
        if (isPurchased) OnPurchasedEvent?.Invoke(this);
    }
}
