using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>Pages of the publisher about the player's data: the part "consent" of the service settings.</summary>
public sealed record ConsentAddresses
{
    /// <summary>The terms of use; without it the game shows its own.</summary>
    public Uri? Terms { get; init; }

    /// <summary>The privacy notes; without it the game shows its own.</summary>
    public Uri? Privacy { get; init; }

    /// <summary>
    /// The address that tells in which country the player is, and in which countries everybody is asked in detail.
    /// </summary>
    public Uri? Regions { get; init; }

    /// <summary>
    /// The name of the game's publisher in the documents and in the question for consent; without it the game's own.
    /// </summary>
    public string? Company { get; init; }

    /// <summary>Whether some data may leave this computer, and only the publisher can say which.</summary>
    public bool NeedsOwnPrivacyNotes => Privacy is null && Regions is not null;

    public static ConsentAddresses Read() => ServiceSettings.Get<ConsentAddresses>("consent") ?? new ConsentAddresses();
}
