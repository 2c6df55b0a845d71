namespace Farmstead.Desktop;

/// <summary>The main scene on its busiest day: forty figures are about, and coins come in every second.</summary>
internal sealed class BusyLevel
{
    private const int Figures = 40;
    private const int FramesBetweenCoins = 60;

    private readonly Text? _coins;

    // Prepared, so that only the game's own work is counted.
    private readonly string[] _amounts = [.. Enumerable.Range(0, 100).Select(n => FormattableString.Invariant($"{n * 37 % 1000 / 100f:0.00}K"))];

    private int _frame;

    public BusyLevel()
    {
        var people = Scenes.FindAll<Skeleton>();
        for (var i = people.Count; i < Figures && people.Count > 0; i++)
        {
            var model = people[i % people.Count].Object;
            model.Instantiate(model.Parent);
        }
        _coins = Scenes.Find("coins")?.GetBelow<Text>().FirstOrDefault();
    }

    /// <summary>Call it before each frame.</summary>
    public void Prepare()
    {
        if (++_frame % FramesBetweenCoins == 0 && _coins is not null) _coins.Value = _amounts[_frame / FramesBetweenCoins % _amounts.Length];
    }
}
