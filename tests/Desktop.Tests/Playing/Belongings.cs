/*
 * Puts money, stations and staff of the current level into one line of text, so that a test can
 * compare two moments with a plain string comparison. A level must be loaded.
 */
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>What the player would miss.</summary>
internal static class Belongings
{
    public static string Describe()
    {
        var level = Level.Current!;
        // Tips that lie on the counter are the player's, too.
        var coins = LevelCurrencyHandler.Instance.Balance + level.SaveData.Tips.Values.Sum();
        var money = new[] { $"{coins} coins", $"{PremiumMoneyHandler.Instance.Balance} gems" };
        var stations = level.StationsController.Stations.Select(station =>
            $"{station.StationConfig.Id} {station.CurrentLevel.Value} {station.CurrentGrade.Value!.Index} {station.Spots.Count}");
        // Staff still counted by the box controller are added, so moving from there into Count
        // changes nothing.
        var staff = level.Employees.Select(staff => $"{staff.Name} {staff.Count + staff.BoxController.Count}");
        return $"{level.LevelInfo!.Number}: {string.Join(", ", [.. money, .. stations, .. staff])}";
    }
}
