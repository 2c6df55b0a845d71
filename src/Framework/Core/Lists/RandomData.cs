namespace Farmstead.Core;

/// <summary>One of several things that chance can pick, with its weight against the others.</summary>
public class RandomDataInfo
{
    /// <summary>The weight of an entry against the other entries of its table of chances.</summary>
    [Authored(Needed = true)] public float Chance { get; set; }

    /// <summary>The chance of a thing to be drawn, in percent, as players are told it.</summary>
    [Authored(Most = 100)] public float ChancePercent { get; set; }
}

/// <summary>A thing in a table of chances that can be drawn only so often; 0 means without limit.</summary>
public interface ILimitedRandomData
{
    int AvailableRandomCount { get; set; }
}

/// <summary>
/// A table of things that are drawn by their chances. Limited entries leave it when they are used up: draw from a copy of a
/// table that belongs to an asset.
/// </summary>
public sealed class RandomData<T> where T : RandomDataInfo
{
    [Authored(Needed = true)] private List<T> _infos = [];

    public IReadOnlyList<T> Infos => _infos;

    public void AddInfo(T info) => _infos.Add(info);

    public void RemoveInfo(T info) => _infos.Remove(info);

    /// <summary>Draws one thing from a table of chances; none when the table is empty.</summary>
    public T? RandomInfo()
    {
        var info = Find(Ambient.Chance.Value * RecalculateSum());
        if (info is not null) RandomUtils.CheckLimited(this, info);
        return info;
    }

    /// <summary>
    /// The sum of all chances in a table for random draws. It is added up each time, so the chances may change whenever they
    /// like.
    /// </summary>
    public float RecalculateSum()
    {
        var sum = 0f;
        foreach (var info in _infos) sum += info.Chance;
        return sum;
    }

    private T? Find(float target)
    {
        var sum = 0f;
        foreach (var info in _infos)
        {
            sum += info.Chance;
            if (target <= sum) return info;
        }
        return null;
    }
}
