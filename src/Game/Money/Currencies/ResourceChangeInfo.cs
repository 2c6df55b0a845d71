using Farmstead.Outside;

namespace Farmstead.Money;

/// <summary>
/// Says on which screen or by which feature something that the player owns has changed, what for, and how it was paid.
/// </summary>
/// <param name="Placement">The screen or popup by its name in the statistics, or the feature.</param>
/// <param name="Purpose">The item, reward or action.</param>
/// <param name="PurchaseType">"free", "ad", or the name of the currency that paid.</param>
public readonly record struct ResourceChangeInfo(string Placement, string Purpose, string PurchaseType)
{
    /// <summary>Says about a change of what the player owns that the statistics need not know where it came from.</summary>
    public static readonly ResourceChangeInfo EmptyCollect = new("");

    public ResourceChangeInfo(string placement) : this(placement, placement, AnalyticsKeys.PurchaseType.Untracked) { }

    /// <summary>
    /// Whether packs among what is given wait for their turn in the queue of what the player is shown; else they are opened at
    /// once.
    /// </summary>
    public bool LeavesPacksClosed { get; init; }

    public string ComplexPlacement => string.IsNullOrEmpty(Purpose) ? Placement : $"{Placement}_{Purpose}";

    /// <summary>Says of a gift where the player got it and what for: nothing was paid.</summary>
    public static ResourceChangeInfo Free(string placement, string purpose) => new(placement, purpose, AnalyticsKeys.PurchaseType.Free);

    public override string ToString() => $"Change info [Placement:{Placement} Purpose:{Purpose} PurchaseType:{PurchaseType}]";
}
