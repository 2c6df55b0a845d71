namespace Farmstead.Outside;

/// <summary>Whether the player has to be asked what may be done with their data.</summary>
public enum ConsentStatus
{
    Unknown = 0,
    NotRequired = 1,
    Required = 2,
    Obtained = 3,
}

/// <summary>
/// Forms that ask players in detail what may be done with their data, and keep their answers. Every call may fail, or never
/// end.
/// </summary>
public interface IConsentForms
{
    ConsentStatus Status { get; }

    /// <summary>Whether players must be able to change their answers in the settings.</summary>
    ConsentStatus PrivacyOptions { get; }

    /// <summary>
    /// What the player agrees to: a 1 for each purpose, else a 0, in the order of the common framework; empty before the first
    /// answer.
    /// </summary>
    string Purposes { get; }

    /// <summary>Brings what is known about the consent up to date.</summary>
    Task Update();

    /// <summary>Gets the consent form ready.</summary>
    Task Load();

    /// <summary>Shows the consent form and ends when the player has answered.</summary>
    Task Show();

    /// <summary>Forgets every answer that the player gave about consent.</summary>
    void Reset();
}

/// <summary>The things that a service that counts players may do, as they have agreed to.</summary>
public readonly record struct ConsentSignals(bool Analytics, bool AdStorage, bool AdUserData, bool AdPersonalization);

/// <summary>A service that must be told what it may do with the player's data.</summary>
public interface IConsentListener
{
    /// <exception cref="InvalidOperationException">The service is not ready yet: tell it of the consent again.</exception>
    void SetConsent(ConsentSignals signals);
}
