using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>How the next offer of a list is chosen.</summary>
[Flags]
public enum ContainerExtractType
{
    None = 0,
    OrderIn = 1,

    /// <summary>The last offer of the list comes first.</summary>
    OrderOut = 2,
    Shuffle = 32,

    /// <summary>The offer comes first that the player has not seen for the longest time.</summary>
    ExtractMin = 1024,

    /// <summary>Of several offers, the one comes first that the player has seen most recently.</summary>
    ExtractMax = 2048,
}

/// <summary>A list of offers of which one is shown at a time.</summary>
public sealed class OffersListContainer : ConfigAsset
{
    /// <summary>Names the list of offers in what is saved about its last offer.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored] public ContainerExtractType ExtractType { get; private set; } = ContainerExtractType.OrderIn;

    [Authored(Needed = true)] public List<OfferConfig> Offers { get; private set; } = [];

    /// <summary>The time that passes between two shop offers from this list.</summary>
    [Authored] public TimeInfo CommonCooldown { get; private set; }

    [Authored] public List<CommonConditionBase> CommonConditions { get; private set; } = [];

    public ContainerEntity Container => OffersManager.Instance.GetContainerByConfig(this);
}

/// <summary>Chooses the next offer of a list.</summary>
public sealed class ContainerEntity(OffersListContainer config, OffersManager manager)
{
    private readonly List<OfferConfig> _order = [.. config.Offers];
    private readonly OfferContainerSaveData _save = manager.SaveData.ListsSave.ExtractValue(config.Id);

    /// <summary>The conditions that must hold for this list of offers. Others can add theirs.</summary>
    public ConditionsContainer Conditions { get; } = new(config.CommonConditions);

    /// <summary>The time until this list of shop offers may make another one; nothing or less when it may now.</summary>
    public TimeSpan TimeToNext
    {
        get
        {
            var now = CommonDateManager.Instance.Now;
            // A clock that was set back makes the wait for the next offer no longer than usual.
            if (_save.LastShowDate > now) _save.LastShowDate = now;
            return _save.LastShowDate + config.CommonCooldown.Time - now;
        }
    }

    /// <param name="offer">The offer that was found; it counts as shown now, or when its window opens by itself.</param>
    /// <param name="conditionTag">One of <see cref="ConditionTag"/>: which conditions count; empty for none.</param>
    /// <param name="isUnasked">Whether the offer's window opens by itself: only for those who can pay.</param>
    public bool TryGetAvailableOffer([NotNullWhen(true)] out OfferEntity? offer, string conditionTag = "", bool isUnasked = false)
    {
        offer = null;
        if (!Conditions.IsConditionsSuccess() || TimeToNext > TimeSpan.Zero) return false;
        Arrange();
        offer = (config.ExtractType.HasFlag(ContainerExtractType.OrderOut) ? _order.AsEnumerable().Reverse() : _order)
            .Where(candidate => IsAllowed(candidate, conditionTag)).Select(static candidate => candidate.OfferEntity)
            .FirstOrDefault(entity => entity.CanShow.Value && (!isUnasked || entity.CanPay));
        if (offer is null) return false;
        _save.LastShowDate = CommonDateManager.Instance.Now;
        // A window that opens by itself may have to wait until others are closed, and only then has the offer been seen.
        if (!isUnasked) offer.SaveData.LastShowDate = _save.LastShowDate;
        return true;
    }

    private static bool IsAllowed(OfferConfig offer, string tag) => tag.Length == 0
        || offer.ConfigExts.OfType<AdditionalConditionsConfigExt>()
        .FirstOrDefault(ext => ext.Tag.Contains(tag, StringComparison.Ordinal)) is not { } more
        || CommonConditionsUtils.IsConditionsSuccess(more.Conditions);

    private void Arrange()
    {
        if (config.ExtractType.HasFlag(ContainerExtractType.Shuffle)) ListUtills.Shuffle(_order);
        if (config.ExtractType.HasFlag(ContainerExtractType.ExtractMin)) _order.Sort(CompareDates);
        else if (config.ExtractType.HasFlag(ContainerExtractType.ExtractMax)) _order.Sort(static (a, b) => CompareDates(b, a));
    }

    private static int CompareDates(OfferConfig a, OfferConfig b) =>
        a.OfferEntity.SaveData.LastShowDate.CompareTo(b.OfferEntity.SaveData.LastShowDate);
}
