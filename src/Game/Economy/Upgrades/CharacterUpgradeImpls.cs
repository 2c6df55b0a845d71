using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Marks an upgrade that brings a new guest or employee: the statistics do not count it among the improvements.
/// </summary>
public interface IAddCharacterUpgrade;

/// <summary>An upgrade that changes a group of people in the level.</summary>
public abstract class CharactersUpgradeImpl<TData, TContainer> : GenericUpgradeImpl<TData>
    where TData : CharactersUpgradeData where TContainer : class
{
    public override string AnalyticsId => "";

    protected virtual bool IsContainerRequired => true;

    public override string? FindMistake(Level level, UpgradeImplData data) =>
        data is not CharactersUpgradeData people ? null
            : people.ResultContainer is null ? "does nothing: it needs a \"container\", the people whom it is about"
            : people.Container is null or TContainer ? null : $"does nothing: {people.Container.Name} are not the people whom it is about";

    /// <summary>How many the people are now, and how often work waits for them.</summary>
    public override string FindWeight(Level level, UpgradeImplData data) =>
        data is CharactersUpgradeData { Container: { } staff } ? level.Staffing.Describe(staff) : "";

    protected sealed override void ApplyGenericData(Level level, TData data)
    {
        if (data.Container is TContainer container) ApplyCharacterDataForContainer(container, data);
        else if (data.Container is null && !IsContainerRequired) ApplyDataNoContainer(data);
        else Log.Error($"Incorrect upgrade data setup! {GetType().Name} must have CONTAINER {typeof(TContainer).Name}");
    }

    protected abstract void ApplyCharacterDataForContainer(TContainer container, TData data);

    protected virtual void ApplyDataNoContainer(TData data) { }
}

/// <summary>An upgrade that brings more guests or staff to the level.</summary>
public abstract class AddCharacterUpgradeImpl<TData, TContainer> : CharactersUpgradeImpl<TData, TContainer>, IAddCharacterUpgrade
    where TData : AddCharacterUpgradeData where TContainer : class
{
    public const string CategoryKey = "recruit";

    public override string AnalyticsCategory => CategoryKey;

    public override void SetDescription(TextUniversal text, LevelBoosterInfo info)
    {
        if (info.ImplData is AddCharacterUpgradeData data) text.SetText(info.ResultDescription, data.Count);
    }
}

/// <summary>An upgrade that lets more guests be there at once.</summary>
public sealed class AddCustomerUpgradeImpl : AddCharacterUpgradeImpl<AddCustomerUpgradeData, CustomerContainer>
{
    [Authored] private string _analyticsId = "";

    public override string AnalyticsId => _analyticsId;

    protected override bool IsContainerRequired => false;

    /// <summary>Where work waits already, more guests only bring what they pay more than others.</summary>
    public override double FindGain(Level level, UpgradeImplData data)
    {
        var own = (AddCustomerUpgradeData)data;
        // While one car is served, the goods for the next one are made: a third one only waits behind them.
        if (own.Container is CarCustomerContainer { TargetCount: > 1 }) return 0;
        var waiting = FindKitchens(level, own).Select(kitchen => level.Staffing.FindWaiting(kitchen.Workers)).DefaultIfEmpty().Average();
        var pay = FindPay(FindStations(level, own)) / FindPay(level.StationsController.Stations);
        return (pay - Math.Min(pay, 1) * waiting) * own.Count / (level.GuestsCount + own.Count);
    }

    /// <summary>How many come now, and what they pay.</summary>
    public override string FindWeight(Level level, UpgradeImplData data) => Texts.Format("upgrade_guests_pay",
        (((AddCustomerUpgradeData)data).ResultContainer as CustomerContainer)?.TargetCount, StringUtils.BigNumberToString(FindPay(FindStations(level, data))));

    /// <summary>Nobody comes for what is not there.</summary>
    public override StationContainer? FindMissingStation(Level level, UpgradeImplData data) =>
        FindMissing(FindStations(level, data));

    protected override void ApplyCharacterDataForContainer(CustomerContainer container, AddCustomerUpgradeData data) =>
        container.AddTargetCount(data.Count);

    protected override void ApplyDataNoContainer(AddCustomerUpgradeData data)
    {
        if (data.CustomerDirector is { } director) director.AddMaxCustomer(data.Count);
        else Log.Error("An upgrade brings more guests, but names neither a container nor a director that lets them come.");
    }

    /// <summary>Finds where the guests order whom the upgrade brings.</summary>
    private static List<StationContainer> FindStations(Level level, UpgradeImplData data) =>
        [.. FindKitchens(level, (AddCustomerUpgradeData)data).SelectMany(static zone => zone.CookStations).Distinct()];

    /// <summary>Who rides in a bus orders wherever anybody does: the kitchens know the riders, not the bus.</summary>
    private static List<CookZone> FindKitchens(Level level, AddCustomerUpgradeData data)
    {
        var own = level.CookZones.Where(zone => data.ResultContainer is { } guests && zone.Customers.AllContainers.Contains(guests)).ToList();
        return own.Count > 0 ? own : [.. level.CookZones];
    }
}

/// <summary>An upgrade for which somebody is hired.</summary>
public abstract class AddEmployeeUpgradeImpl : AddCharacterUpgradeImpl<AddEmployeeUpgradeData, EmployeeContainer>
{
    public override double FindGain(Level level, UpgradeImplData data) =>
        data is AddEmployeeUpgradeData { Container: { } staff } own ? level.Staffing.FindGainOfOne(staff) * own.Count : 0;

    /// <summary>What the person whom the upgrade hires will wear; none where nobody can tell.</summary>
    public abstract string? FindSkin(LevelBoosterInfo info);
}

/// <summary>An upgrade that hires one more of the people who work there already.</summary>
public sealed class AddDefaultEmployeeUpgradeImpl : AddEmployeeUpgradeImpl
{
    [Authored] private string _analyticsId = "";

    public override string AnalyticsId => _analyticsId;

    public override string? FindSkin(LevelBoosterInfo info) =>
        info.ImplData is AddEmployeeUpgradeData { Container: EmployeeContainer container } data
            ? container.FindComingSkin(CountOthers(info.UpgradesController, data)) : null;

    /// <summary>Whoever would cook at a single station has nothing to do before it stands.</summary>
    public override StationContainer? FindMissingStation(Level level, UpgradeImplData data)
    {
        if (data is not AddEmployeeUpgradeData { Container: EmployeeContainer staff }) return null;
        List<StationContainer> own =
            [.. level.CookZones.Where(zone => zone.Workers.AllContainers.Contains(staff)).SelectMany(static zone => zone.CookStations)];
        return own.Count == 1 ? FindMissing(own) : null;
    }

    protected override void ApplyCharacterDataForContainer(EmployeeContainer container, AddEmployeeUpgradeData data)
    {
        container.BringForward(CountOthers(container.Level.BoostersController, data));
        for (var i = 0; i < data.Count; i++) container.CreateEmployee();
    }

    /// <summary>How many people of the same kind the upgrades before this one offer and the player has not hired.</summary>
    private static int CountOthers(LevelBoostersController upgrades, AddEmployeeUpgradeData data) =>
        upgrades.BoosterInfos.TakeWhile(other => other.ImplData != data)
            .Where(static other => !other.IsPurchased.Value && other.Config.UpgradeImpl is AddDefaultEmployeeUpgradeImpl)
            .Select(static other => other.ImplData).OfType<AddEmployeeUpgradeData>()
            .Where(other => other.Container == data.Container).Sum(static other => other.Count);
}

/// <summary>An upgrade that hires somebody with a name.</summary>
public sealed class AddSpecialEmployeeUpgradeImpl : AddEmployeeUpgradeImpl
{
    [Authored] private EmployeeConfig _employeeConfig = null!;

    public override string AnalyticsId => _employeeConfig.Key;

    public override string? FindSkin(LevelBoosterInfo info) =>
        _employeeConfig.SpawnData.GetExt<SkinCharacterContainerExt>()?.Skins.FirstOrDefault();

    public override string FindTitle(LevelBoosterInfo info) => _employeeConfig.BoostTitle;

    public override void SetDescription(TextUniversal text, LevelBoosterInfo info) => text.SetText(_employeeConfig.Name, true);

    protected override void ApplyCharacterDataForContainer(EmployeeContainer container, AddEmployeeUpgradeData data)
    {
        if (_employeeConfig.Key.Length > 0)
            container.Level.QuestsController.SetProgress<HireSpecEmployeeQuestImpl>(1, _employeeConfig.Key);
        for (var i = 0; i < data.Count; i++) container.CreateEmployee(_employeeConfig.SpawnData);
    }
}

/// <summary>An upgrade with which people walk faster.</summary>
public sealed class SpeedCharactersUpgradeImpl : CharactersUpgradeImpl<SpeedCharactersUpgradeData, ICharacterContainer>
{
    public const string BoosterKey = "Booster";
    public const string CategoryKey = "speed";

    [Authored] private string _analyticsId = "";

    public override string AnalyticsCategory => CategoryKey;

    public override string AnalyticsId => _analyticsId;

    /// <summary>Ways are about a third of the work.</summary>
    public override double FindGain(Level level, UpgradeImplData data) =>
        data is SpeedCharactersUpgradeData { Container: { } staff } own ? (own.SpeedValue - 1) / 3 * level.Staffing.FindServedShare(staff) : 0;

    public override string? FindMistake(Level level, UpgradeImplData data) =>
        data is SpeedCharactersUpgradeData { Container: CustomerContainer guests } ? $"makes {guests.Name} faster, not the staff"
            : base.FindMistake(level, data);

    public override void SetDescription(TextUniversal text, LevelBoosterInfo info) =>
        text.SetText(info.ResultDescription, info.ImplData.UiValueText);

    protected override void ApplyCharacterDataForContainer(ICharacterContainer container, SpeedCharactersUpgradeData data) =>
        container.AddSpeed(BoosterKey, data.SpeedValue);
}
