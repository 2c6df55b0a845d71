using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Leads back to the farms that have given way to others on this computer.</summary>
public sealed class KeptFarmsView : Component, IScreenComponent
{
    /// <summary>
    /// The most farms that are shown to go back to; older ones stay in the data folder. Each is read when the window opens, and
    /// each change of account puts one aside: where people take turns, somebody's only farm soon lies below many others.
    /// </summary>
    private const int Most = 50;

    [Authored] private KeptFarmRow _rowTemplate = null!;

    /// <summary>Asks whether the player really wants to go back to an earlier farm.</summary>
    [Authored] private KeptFarmPopup _popup = null!;

    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    private readonly List<KeptFarmRow> _rows = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        foreach (var farm in StovanicSave.Instance.Others.FindKept().Take(Most))
        {
            var row = PoolUtils.GetFromPool(_rowTemplate, Object);
            row.Show(farm, () => ScreensManager.Instance.ShowPopup(_popup, new KeptFarmPopupShowInfo { Farm = farm }));
            _rows.Add(row);
        }
        Object.Active = _rows.Count > 0;
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    public void Hide() => PoolUtils.ReturnAll(_rows, static row => row.StopFollowing());
}

/// <summary>One row in the list of farms that the player has left; a press on it leads back to that farm.</summary>
public sealed class KeptFarmRow : Component, IFollower
{
    [Authored] private Button _button = null!;
    [Authored] private TextUniversal _text = null!;
    [Authored] private PlayedText _played = new();

    public void Show(KeptFarm farm, Action press)
    {
        var saved = SavedFarm.Read(farm.Texts);
        var place = saved?.Level?.LevelInfoExt?.Name ?? "";
        if (saved is { Round: > 1 and var round }) place = $"{Texts.Get(place)} ({Texts.Format("round_number", round)})";
        _played.Write(_text, saved?.PlayedAt, place, StringUtils.BigNumberToString(saved?.Coins ?? 0));
        this.Hear(_button, press);
    }
}
