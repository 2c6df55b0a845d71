using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>Advice that players may like to read while they wait.</summary>
public sealed class LoadingAdviceConfig : ConfigAsset
{
    [Authored(Text = true)] public List<string> AdviceInfos { get; private set; } = [];
}

/// <summary>Shows another tip each time its screen comes, and none twice before all were shown.</summary>
public sealed class LoadingAdviceController : Component, IScreenComponent
{
    // The list of tips outlives its screen: one of the loading scene lives for one start only.
    private static readonly PerHost<List<string>> AvailableAdvices = new();

    [Authored] private LoadingAdviceConfig _loadingAdviceConfig = null!;
    [Authored] private TextUniversal _adviceText = null!;
    [Authored] private DynamicShowHideUiElementsSequence _animation = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _animation.Create();

    public void Show()
    {
        var available = AvailableAdvices.Value;
        if (available.Count == 0) available.AddRange(_loadingAdviceConfig.AdviceInfos);
        var index = Chance.Range(0, available.Count);
        _adviceText.SetText(available[index], true);
        available.RemoveAt(index);
        _animation.Show();
    }

    public void Hide() => _animation.Close();
}
