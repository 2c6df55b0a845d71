/*
 * Receives the game's analytics events and keeps running totals of coins and gems; nothing resets
 * them, so one instance added to several games in turn goes on counting.
 */
using System.Globalization;
using Farmstead.Outside;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Adds up every change of the player's money that the game reports.</summary>
internal sealed class Ledger : IAnalyticsImplementation
{
    public double Coins { get; private set; }

    public double Gems { get; private set; }

    public AnalyticsType Type => AnalyticsType.All;

    public Task Start() => Task.CompletedTask;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        if (eventName == "coins_change") Coins += Read(parameters);
        if (eventName == "gems_change") Gems += Read(parameters);
    }

    public void ForceSendAll() { }

    /// <summary>
    /// The amount must be a string, read with a decimal point whatever the machine's language; a
    /// missing or differently typed value throws.
    /// </summary>
    private static double Read(IReadOnlyDictionary<string, object> parameters) => double.Parse((string)parameters["value"], CultureInfo.InvariantCulture);
}
