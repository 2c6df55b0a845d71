using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>What the player has seen of all offers, by their ids.</summary>
[SaveName("Offers.AllOffersSaveData")]
public sealed class AllOffersSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, OfferSaveData> OffersSave { get; set; } = [];

    [StovanicSave] public Dictionary<string, OfferContainerSaveData> ListsSave { get; set; } = [];

    [StovanicSave] public Dictionary<string, CycleStateOfferSaveData> CycleStateSave { get; set; } = [];

    [StovanicSave] public Dictionary<string, LimitedOfferSaveData> LimitedOffers { get; set; } = [];

    [StovanicSave] public Dictionary<string, FirstShowOnAvailableSaveData> FirstShowOnAvailableOffers { get; set; } = [];
}

[SaveName("OfferSaveData")]
public sealed class OfferSaveData
{
    [StovanicSave] public DateTime LastShowDate { get; set; } = DateTime.MinValue;

    [StovanicSave] public int ShowsCount { get; set; }

    /// <summary>Whether the player has paid for the offer.</summary>
    [StovanicSave] public bool IsTaken { get; set; }
}

[SaveName("OfferContainerSaveData")]
public sealed class OfferContainerSaveData
{
    [StovanicSave] public DateTime LastShowDate { get; set; } = DateTime.MinValue;
}

/// <summary>Whether an offer that comes again and again can be had just now, or rests.</summary>
public enum OfferState
{
    None = 0,

    /// <summary>The offer rests: the player cannot have it now.</summary>
    InActive = 1,

    /// <summary>The offer can be had: the player can take it now.</summary>
    Active = 2,
}

[SaveName("CycleStateOfferSaveData")]
public sealed class CycleStateOfferSaveData
{
    /// <summary>When the present state of an offer ends, in which the player can have it or it rests.</summary>
    [StovanicSave] public DateTime FinishDate { get; set; } = DateTime.MinValue;

    [StovanicSave] public OfferState State { get; set; }
}

[SaveName("LimitedOfferSaveData")]
public sealed class LimitedOfferSaveData
{
    /// <summary>When the offer's time is over; the smallest date as long as the time has not begun.</summary>
    [StovanicSave] public DateTime LimitFinishDate { get; set; } = DateTime.MinValue;

    /// <summary>Whether the offer's time was over once: setting the clock back does not bring it again.</summary>
    [StovanicSave] public bool IsOver { get; set; }

    [StovanicSave] public bool CanOnceShow { get; set; } = true;
}

[SaveName("FirstShowOnAvailableSaveData")]
public sealed class FirstShowOnAvailableSaveData
{
    [StovanicSave] public bool CanOnceShow { get; set; } = true;
}

/// <summary>Knows every offer. Each offer begins when somebody first asks for it.</summary>
public sealed class OffersManager : Singleton<OffersManager>
{
    private readonly Dictionary<string, OfferEntity> _offers = [];
    private readonly Dictionary<string, ContainerEntity> _containers = [];

    public AllOffersSaveData SaveData { get; private set; } = null!;

    public override void Initialize() => SaveData = StovanicSave.Instance.GetData<AllOffersSaveData>()!;

    /// <summary>Counts all offers that cost nothing by now as taken.</summary>
    public void MarkPresentsTaken()
    {
        foreach (var offer in _offers.Values)
            if (offer is { CanShow.Value: true, Config.RewardInfo.UnlockInfo: FreeMultiStateInfo }) offer.MarkTaken();
    }

    public OfferEntity GetOfferByConfig(OfferConfig config)
    {
        if (_offers.TryGetValue(config.Id, out var offer)) return offer;
        _offers[config.Id] = offer = new OfferEntity(config, this);
        offer.Begin();
        return offer;
    }

    public ContainerEntity GetContainerByConfig(OffersListContainer config)
    {
        if (!_containers.TryGetValue(config.Id, out var container))
            _containers[config.Id] = container = new ContainerEntity(config, this);
        return container;
    }
}
