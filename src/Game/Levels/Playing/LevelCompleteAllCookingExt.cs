using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>An extension by which now and then a dish that is done lets all others be done at once.</summary>
public sealed class LevelCompleteAllCookingExt : LocalLevelExt
{
    private bool _isCompleting;

    /// <summary>Called by a cook who has finished a dish; true when all others are finished with it.</summary>
    public bool TryCompleteAllCooking()
    {
        // Cooks whose dishes are completed here at once call this method again, which must not begin anew.
        if (_isCompleting) return true;
        if (!ProfitService.Instance.AllStationsInstantChance.ChanceCheck) return false;
        _isCompleting = true;
        foreach (var zone in LocalLevel.CookZones) zone.CompleteAllActiveCooking();
        _isCompleting = false;
        return true;
    }
}
