using Farmstead.Consent;
using Farmstead.DebugMenu;
using Farmstead.Outside;

namespace Farmstead.Account;

/// <summary>Debug menu rows that let outside services, such as the one for accounts, fail or answer oddly, for tests.</summary>
public sealed class OutsideDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create()
    {
        yield return new EnumElement("Accounts are", SetMood, Enum.GetNames<AccountsMood>());
        yield return new StringFieldElement("Region", static region => Preferences.Set(RegionCode.PrefKey, region));
        yield return new ButtonElement("Forget the consent", UserConsentManager.Instance.RemoveConsent);
        yield return new StringFieldElement(
            "Come by link", static key => (OutsideServices.Current.Attribution as NoAttribution)?.Open(key));
    }

    private static void SetMood(string mood)
    {
        if (OutsideServices.Current.Accounts is LocalAccounts accounts) accounts.Mood = Enum.Parse<AccountsMood>(mood);
    }
}
