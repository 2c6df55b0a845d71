using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Festival;

/// <summary>A festival: what it costs, what it brings and how it looks stand in its extensions.</summary>
public sealed class FestivalEntityConfig : ConfigAsset
{
    /// <summary>Names the festival in what is saved.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>What the statistics call the festival and its tickets.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored] public List<FestivalEntityConfigExt> Exts { get; private set; } = [];

    public FestivalEntity Entity => FestivalManager.Instance.GetEntity(this);

    public T? GetExt<T>() where T : class => Exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => Exts.TryGetTElement(out ext);
}

/// <summary>A part of a festival's config: something that the festival has or does.</summary>
public abstract class FestivalEntityConfigExt;

/// <summary>A part of a festival's config that makes a part of its own for each festival that runs.</summary>
public interface ICreatableFestivalConfigExt
{
    /// <summary>Makes the part that adds something to a festival while it is in the game, a new one each time.</summary>
    FestivalEntityExt CreateEntityExt { get; }
}

/// <summary>The places in the interface that show festivals.</summary>
public static class FestivalInfoTag
{
    /// <summary>The window in which festivals are started.</summary>
    public const string Popup = "Popup";

    /// <summary>The main screen, which shows festivals while they run.</summary>
    public const string Widget = "Widget";

    /// <summary>The offer to make running festivals longer.</summary>
    public const string WidgetRenew = "WidgetRenew";

    /// <summary>The rockets that rise over the picture of a festival while it runs.</summary>
    public const string Rockets = "Rockets";
}

/// <summary>How the festival is started and made longer. Each festival needs this part.</summary>
public sealed class PurchaseConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>The time of the festival that is sold, and its price.</summary>
    [Authored] public MultiStateRewardInfo RewardInfo { get; private set; } = new();

    public FestivalEntityExt CreateEntityExt => new PurchaseEntityExt(this);
}

/// <summary>
/// The longest time that a festival can last. Time beyond it is lost; left out, there is no end to what can be bought.
/// </summary>
public sealed class MaxDurationEntityConfigExt : FestivalEntityConfigExt
{
    [Authored(Needed = true)] public TimeInfo MaxDuration { get; private set; }
}

/// <summary>The window that tells more about the festival.</summary>
public sealed class InfoEntityConfigExt : FestivalEntityConfigExt
{
    [Authored, ResourceLink(typeof(EntityPopup))] public ResourceAssetLink EntityInfoPopup { get; private set; } = new();
}

/// <summary>A part of a festival's config for one of the places of <see cref="FestivalInfoTag"/>.</summary>
public abstract class TaggedFestivalConfigExt : FestivalEntityConfigExt
{
    [Authored(Words = typeof(FestivalInfoTag))] public string Tag { get; private set; } = FestivalInfoTag.Popup;
}

/// <summary>The view that shows the festival in a place of the interface.</summary>
public sealed class EntityViewConfigExt : TaggedFestivalConfigExt
{
    [Authored, ResourceLink(typeof(FestivalEntityView))] public ResourceAssetLink ViewPrefab { get; private set; } = new();
}

/// <summary>The festival's poster.</summary>
public sealed class IllustrationEntityConfigExt : TaggedFestivalConfigExt
{
    [Authored] public Sprite? Illustration { get; private set; }
}

/// <summary>The festival's colour. A place in the interface without a colour of its own takes the first.</summary>
public sealed class ColorEntityConfigExt : TaggedFestivalConfigExt
{
    [Authored] public Color Color { get; private set; } = Color.White;
}

/// <summary>A festival that has a game, with the film that shows how the game goes.</summary>
public interface IMiniGameConfigExt
{
    ResourceAssetLink MiniGameVideo { get; }
}

/// <summary>A game that is played while the festival runs.</summary>
public abstract class MiniGameConfigExt : FestivalEntityConfigExt, IMiniGameConfigExt
{
    [Authored] public ResourceAssetLink MiniGameVideo { get; private set; } = new();
}
