using Farmstead.Consent;
using Farmstead.Life;
using Farmstead.Outside;

namespace Farmstead.Start;

/// <summary>Asks what may be done with the player's data, before any outside service hears of them.</summary>
public sealed class KorvelConsentFlowInitializeEntity : GameInitializeEntityBase
{
    protected override bool IsNeeded => true;

    protected override async Task Load()
    {
        await UserConsentManager.Instance.StartFlow();
        OutsideServices.Current.AdMediation?.SetHasUserConsent(UserConsentManager.Instance.GdprConsent);
        MainGameBehaviour.Instance.SetUserId(await ApplicationIdentity.RequestAsync());
    }
}
