namespace Farmstead.Economy;

/// <summary>Values that chosen levels of a station take in place of the formula.</summary>
[Authored]
public abstract class StationSetupOverrideInfo<T> where T : struct
{
    /// <summary>Rows of values for levels of a station. Where two cover a level, the first one counts.</summary>
    [Authored] private List<OverrideData> _overridesData = [];

    /// <param name="level">The station's level, from 0, which the player knows as 1.</param>
    public bool TryGetInfoByLevel(int level, out T value)
    {
        foreach (var row in _overridesData)
        {
            var index = level + 1 - row.FromLevel;
            if (index < 0 || index >= row.Overrides.Count) continue;
            value = row.Overrides[index];
            return true;
        }
        value = default;
        return false;
    }

    /// <summary>Special values, such as prices, for several levels of a station in a row.</summary>
    [Authored]
    public sealed class OverrideData
    {
        /// <summary>The level of the station, as the player counts, from which on these special values hold.</summary>
        public int FromLevel { get; set; } = 1;

        public List<T> Overrides { get; set; } = [];
    }
}

/// <summary>Prices or incomes for chosen levels of a station.</summary>
public sealed class DoubleStationOverrideInfo : StationSetupOverrideInfo<double>;
