using Farmstead.Life;
using Farmstead.Outside;

namespace Farmstead.Start;

/// <summary>Asks what may be done with the player's data, before any outside service hears of them.</summary>
public sealed class KorvelConsentFlowInitializeEntity : GameInitializeEntityBase
{
    protected override async Task Load() =>
        MainGameBehaviour.Instance.SetUserId(await OutsideServices.Current.Consent.Complete());
}
