/*
 * Asks every member to spend the same amount, but only once all of them can, and gathers their
 * answers into one callback.
 */
namespace Farmstead.Economy;

/// <summary>Lets several prices pay the same amount each. It has paid when all of them have.</summary>
public sealed class GroupSpendImplementation : ISpendImplementation
{
    public GroupSpendImplementation(IReadOnlyList<SpendSettingsBase> settings)
    {
        Settings = settings;
        foreach (var member in settings) member.Implementation.OnSpendImplRefresh += () => OnSpendImplRefresh?.Invoke();
    }

    public event Action? OnSpendImplRefresh;

    public IReadOnlyList<SpendSettingsBase> Settings { get; }

    public string AnalyticsPurchaseType => "";

    public bool CanSpendValue(double value) => Settings.All(member => member.CanSpendValue(value));

    public void TrySpendValue(SpendInfo spendInfo)
    {
        // Starts at the full count, so a member that answers at once cannot end the wait early: of
        // three, the third answer reports.
        var left = Settings.Count;
        var isPaid = CanSpendValue(spendInfo.Value);
        // An empty group passes the check and reports true here, since no member would call
        // Finish.
        if (!isPaid || left == 0)
        {
            spendInfo.Callback?.Invoke(isPaid);
            return;
        }
        foreach (var member in Settings) member.TrySpendValue(spendInfo with { Callback = Finish });

        void Finish(bool isMemberPaid)
        {
            isPaid &= isMemberPaid;
            if (--left == 0) spendInfo.Callback?.Invoke(isPaid);
        }
    }
}
