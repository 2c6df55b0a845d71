using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Tells what a new grade of the station has brought, one thing after the other.</summary>
[Authored]
public sealed class StationProfitsUiController
{
    [Authored] private StationProfitUiElement? _profitPrefab;
    [Authored] private SceneObject? _profitRoot;
    [Authored] private CustomResizableRect? _profitSizeFitter;

    /// <summary>Seconds between two pieces of news.</summary>
    [Authored] private float _delayBetweenProfitsSpawn = 0.5f;

    /// <summary>The words for each kind of news.</summary>
    [Authored] private Dictionary<ProfitInfoType, ProfitUiInfo> _profitInfoData = [];

    private readonly List<StationProfitUiElement> _profits = [];
    private readonly List<Routine> _waitingProfits = [];

    /// <summary>Whether any news can be read just now.</summary>
    public bool IsTelling => _profits.Count > 0;

    /// <param name="star">The picture of a star beside the words about the station's new grade.</param>
    public void Tell(StationGrade grade, Sprite? star) => grade.GetProfitInfo((type, value) =>
    {
        if (_profitPrefab is null || !_profitInfoData.TryGetValue(type, out var info)) return;
        if (_profits.Count == 0) Add(info.Format, value, star);
        else _waitingProfits.Add(
            DelayManager.Instance.ExecuteInTime(_delayBetweenProfitsSpawn, () => Add(info.Format, value, star)));
    });

    public void Clear()
    {
        foreach (var waiting in _waitingProfits) waiting.Stop();
        _waitingProfits.Clear();
        while (_profits.Count > 0) Remove(_profits[^1]);
    }

    private void Add(string format, int value, Sprite? star)
    {
        var profit = PoolUtils.GetFromPool(_profitPrefab!, _profitRoot);
        _profits.Add(profit);
        profit.OnFinished += Remove;
        profit.Initialize(format, value, star);
        _profitSizeFitter?.ForceRefresh();
    }

    private void Remove(StationProfitUiElement profit)
    {
        _profits.Remove(profit);
        profit.Dispose();
        PoolUtils.ReturnObject(profit);
    }

    /// <summary>How one kind of news is told.</summary>
    [Authored]
    public sealed class ProfitUiInfo
    {
        /// <summary>The text of a bonus: {0} is how much of it there is.</summary>
        [Authored(Text = true)] public string Format { get; set; } = "";
    }
}
