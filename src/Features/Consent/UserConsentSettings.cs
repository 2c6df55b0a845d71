using Farmstead.Core;

namespace Farmstead.Consent;

/// <summary>The settings of the questions about consent that players are asked before the game begins.</summary>
public sealed class UserConsentSettings : ConfigAsset, ISelfChecking
{
    /// <summary>
    /// The version of the terms and the privacy notes. Raise it with every change: everybody is then asked again.
    /// </summary>
    [Authored(Needed = true)] public string TermsPrivacyVersion { get; private set; } = "1.0";

    /// <summary>The publisher's logo above the terms; left out, there is none.</summary>
    [Authored] public Sprite? CompanyLogo { get; private set; }

    /// <summary>A second logo, of a partner for example; both are then small and side by side.</summary>
    [Authored] public Sprite? SecondLogo { get; private set; }

    /// <summary>Asks everybody to agree to the terms.</summary>
    [Authored(Needed = true), ResourceLink(typeof(GDPRWindowController))]
    public ResourceAssetLink PopupTemplate { get; private set; } = new();

    /// <summary>Asks in detail about the player's data, where the law of a country wants it.</summary>
    [Authored(Needed = true), ResourceLink(typeof(ConsentFormWindow))]
    public ResourceAssetLink FormTemplate { get; private set; } = new();

    /// <summary>The steps of the question for consent, in their order.</summary>
    [Authored] public List<BaseStep> Steps { get; private set; } = [];

    /// <summary>
    /// The countries, in two small letters each, where players are asked in detail about their data, unless a newer list comes
    /// from outside.
    /// </summary>
    [Authored] public List<string> CmpCountryCodes { get; private set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        if (Steps is not [GdprStep, ..])
            yield return "Players must agree to the terms before anything else: GdprStep comes first.";
        foreach (var code in CmpCountryCodes)
            if (code is not [>= 'a' and <= 'z', >= 'a' and <= 'z']) yield return $"A country has two small letters, such as \"de\", not \"{code}\".";
        if (!Steps.OfType<CmpStep>().Any()) yield return "CmpStep is missing: in some countries players must be asked in detail.";
    }
}
