using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>An offer of several things together, for less than one by one.</summary>
public sealed class OfferConfig : ConfigAsset, ISelfChecking, ICheckedAmongAll
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored(Text = true)] public string OfferName { get; private set; } = "";

    /// <summary>Names the offer in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>Whether the offer can be taken again and again. Others are gone once they are taken.</summary>
    [Authored] public bool IsRepeatable { get; private set; }

    /// <summary>What the player gets, and how they pay.</summary>
    [Authored] public MultiStateRewardInfo RewardInfo { get; private set; } = new();

    /// <summary>The extensions that all offers have which are built on the same one.</summary>
    [Authored] private List<OfferConfigExt> _commonExts = [];

    /// <summary>Extensions that say how the offer looks, and when it comes and goes.</summary>
    [Authored] private List<OfferConfigExt> _configExts = [];

    private IReadOnlyList<OfferConfigExt>? _allExts;

    public IReadOnlyList<OfferConfigExt> ConfigExts => _allExts ??= [.. _commonExts, .. _configExts];

    /// <summary>The conditions that must all hold before the offer is made unasked.</summary>
    [Authored] public List<CommonConditionBase> MainConditions { get; private set; } = [];

    public OfferEntity OfferEntity => OffersManager.Instance.GetOfferByConfig(this);

    public T? GetExt<T>() where T : class => ConfigExts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => ConfigExts.TryGetTElement(out ext);

    public IEnumerable<string> FindMistakes()
    {
        if (Id.Length == 0)
            yield return "An offer needs an \"id\": without it the game would forget that the player has seen it.";
        if (GetExt<SaleOfferConfigExt>() is { SourcePrice: var before }
            && RewardInfo.UnlockInfo is SpendMultiStateInfo { SpendInfo.Value: var price } && price >= before)
            yield return $"The offer costs {price}, no less than the \"sourcePrice\" of {before} that it strikes out.";
        if (LevelsCountCondition.FindContradiction(MainConditions) is { } contradiction) yield return contradiction;
        if (GetExt<AdditionalOfferConfigExt>()?.AdditionalOffer == this) yield return "The offer stands beside itself: players would see it twice.";
    }

    /// <summary>A struck-out price is no more than what the shop takes for the same things one by one.</summary>
    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (GetExt<SaleOfferConfigExt>() is not { SourcePrice: var claimed }) yield break;
        var deals = all.OfType<ShopElementConfig>().Select(static element => element.Deal).OfType<ShopDeal>().ToList();
        var sum = RewardInfo.RewardsList.Sum(thing => deals.Where(deal => deal.Reward == thing.Reward)
            .Select(deal => deal.Price * Math.Ceiling(thing.Value / deal.Amount)).DefaultIfEmpty().Min());
        if (claimed > sum) yield return $"The \"sourcePrice\" is {claimed}, but the shop sells the same things for {sum}.";
    }

    /// <summary>What the offer lacks to be shown in a kind of place.</summary>
    public IEnumerable<string> FindMissing(string viewTag)
    {
        if (!ConfigExts.OfType<CustomViewConfigExt>().Any(look => look.Tag == viewTag))
            yield return $"The offer {Name} has no look for \"{viewTag}\".";
        if (!TryGetExt<PopupOfferConfigExt>(out _)) yield return $"The offer {Name} has no window: it needs a PopupOfferConfigExt.";
    }
}

public abstract class OfferConfigExt;

/// <summary>Makes a part of an offer that has a say in whether it holds.</summary>
public abstract class CreateEntityExtConfigExt : OfferConfigExt
{
    public abstract EntityExt CreateExt();
}

/// <summary>The window in which the offer is shown.</summary>
public sealed class PopupOfferConfigExt : OfferConfigExt
{
    [Authored, ResourceLink(typeof(PopupBase))] public ResourceAssetLink PopupPrefab { get; private set; } = new();
}

/// <summary>The kinds of places in which offers are seen.</summary>
public static class CustomViewTag
{
    public const string Banner = "Banner";
    public const string Section = "Section";
    public const string Click = "Click";
    public const string Popup = "Popup";
    public const string Button = "Button";
    public const string StarterPackShop = "StarterPackShop";
    public const string AdditionalShop = "Additional_Shop";
    public const string AdditionalPopup = "Additional_Popup";
}

/// <summary>How an offer looks in one kind of place.</summary>
public sealed class CustomViewConfigExt : OfferConfigExt
{
    [Authored(Words = typeof(CustomViewTag))] public string Tag { get; private set; } = "";

    [Authored(Needed = true), ResourceLink(typeof(OfferView))] public ResourceAssetLink ViewPrefab { get; private set; } = new();
}

/// <summary>The kinds of search for offers.</summary>
public static class ConditionTag
{
    public const string None = "None";
    public const string PopupSequential = "PopupSequential";
}

/// <summary>Further conditions of an offer, which count only in one kind of search for offers.</summary>
public sealed class AdditionalConditionsConfigExt : OfferConfigExt
{
    [Authored(Words = typeof(ConditionTag))] public string Tag { get; private set; } = ConditionTag.None;

    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}

/// <summary>A smaller offer that is shown beside this one, for as long as this one can be had.</summary>
public sealed class AdditionalOfferConfigExt : OfferConfigExt
{
    [Authored] public OfferConfig AdditionalOffer { get; private set; } = null!;
}

/// <summary>The offer's picture and its name on a small button.</summary>
public sealed class ButtonOfferConfigExt : OfferConfigExt
{
    [Authored] public Sprite ButtonIcon { get; private set; } = null!;

    /// <summary>The offer's name in a word or two: there is little room on the button.</summary>
    [Authored(Text = true)] public string ButtonName { get; private set; } = "";
}

/// <summary>The large picture of an offer, and words that say why it helps just now.</summary>
public sealed class IllustrationOfferConfigExt : OfferConfigExt
{
    [Authored] public Sprite Illustration { get; private set; } = null!;

    [Authored(Text = true)] public string Words { get; private set; } = "";
}

/// <summary>Says what the things of the offer cost one by one.</summary>
public sealed class SaleOfferConfigExt : OfferConfigExt
{
    [Authored(Needed = true)] public double SourcePrice { get; private set; }
}

/// <summary>Lets the offer rest after each showing.</summary>
public sealed class ShowCooldownConfigExt : CreateEntityExtConfigExt
{
    [Authored] private TimeInfo _cooldown;

    public override EntityExt CreateExt() => new ShowCooldownExt(_cooldown.Time);
}

/// <summary>Lets the offer hold once, for a time that begins when it first can be had.</summary>
public sealed class LimitedOfferConfigExt : CreateEntityExtConfigExt
{
    [Authored(Needed = true)] public TimeInfo ShowDuration { get; private set; }

    /// <summary>The conditions that must hold for the time to begin, and do not matter afterwards.</summary>
    [Authored] public List<CommonConditionBase> StartConditions { get; private set; } = [];

    /// <summary>Whether the offer's window opens by itself as soon as it can.</summary>
    [Authored] public bool ShouldShowWhenAvailable { get; private set; }

    /// <summary>Seconds for which the window then answers to no press.</summary>
    [Authored] public float LockDelayOnShow { get; private set; } = -1;

    public override EntityExt CreateExt() => new LimitedOfferExt(this);
}

/// <summary>Lets the offer hold for a time that begins when the player sees it, rest, and then be had again.</summary>
public sealed class CycleStateEntityConfigExt : CreateEntityExtConfigExt
{
    [Authored(Needed = true)] public TimeInfo ShowDuration { get; private set; }

    [Authored] public TimeInfo ShowCooldown { get; private set; }

    public override EntityExt CreateExt() => new CycleStateEntityExt(this);
}

/// <summary>Lets the offer hold while the player lacks one part of something, and bring that part.</summary>
public sealed class LastPartOfferConfigExt : CreateEntityExtConfigExt
{
    public override EntityExt CreateExt() => new LastPartOfferExt();
}

/// <summary>Lets the offer's window open by itself when it first can be had.</summary>
public sealed class FirstShowOnAvailableConfigExt : CreateEntityExtConfigExt
{
    /// <summary>Seconds for which the window then answers to no press.</summary>
    [Authored] public float LockDelayOnShow { get; private set; } = -1;

    public override EntityExt CreateExt() => new FirstShowOnAvailableExt(this);
}
