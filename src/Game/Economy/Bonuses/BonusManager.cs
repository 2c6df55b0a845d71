using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>Offers the player a bonus now and then. There are none yet.</summary>
public sealed class BonusManager : Singleton<BonusManager>
{
    /// <summary>Bonuses may be dealt out anew.</summary>
    public ChangeableValue<bool> CanRefreshBonus { get; } = new();

    /// <summary>Another level begins: what was on offer is off the table.</summary>
    public void ResetBonus() { }

    /// <summary>Begins with the bonuses that new players get first.</summary>
    public void SetStartSequence() { }
}
