/*
 * Checks that all prices can be paid before any is asked to pay, then gathers their answers, which
 * may come at once or later. The last answer settles the request: it leads to refunds or success,
 * and then to the caller's callback.
 */
namespace Farmstead.Money;

/// <summary>
/// A payer that lets several prices pay the same amount each. It has paid when all of them have; else they get their money
/// back.
/// </summary>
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
        var isPossible = CanSpendValue(spendInfo.Value);
        // An empty group answers true here, as All holds for no members; the loop would never call
        // back.
        if (!isPossible || Settings.Count == 0)
        {
            spendInfo.Callback?.Invoke(isPossible);
            return;
        }
        // Counts from the full number, so that with three members paying at once only the third
        // answer reaches 0.
        var left = Settings.Count;
        var paid = new List<ISpendImplementation>();
        foreach (var member in Settings)
        {
            member.TrySpendValue(spendInfo with
            {
                Callback = isPaid =>
                {
                    if (isPaid) paid.Add(member.Implementation);
                    if (--left == 0) Finish(spendInfo, paid);
                },
            });
        }
    }

    private void Finish(SpendInfo spendInfo, List<ISpendImplementation> paid)
    {
        var isPaid = paid.Count == Settings.Count;
        // If two of three paid, those that are currencies regain the full value before the caller
        // hears false.
        if (!isPaid)
            foreach (var currency in paid.OfType<ICurrencyHandler>()) currency.AddResource(spendInfo.Value, spendInfo.ChangeInfo);
        spendInfo.Callback?.Invoke(isPaid);
    }
}
