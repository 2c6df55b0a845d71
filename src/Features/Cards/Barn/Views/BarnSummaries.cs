using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Cards;

// What the barn tells beside its grid of cards.

/// <summary>Shows the card that the player found last.</summary>
public sealed class LastFoundBarnPopupExt : BarnPopupExt
{
    [Authored] private BarnCardView _view = null!;

    /// <summary>On as soon as the player has any card.</summary>
    [Authored] private SwitchableUiElementBase _anySwitcher = null!;

    protected override void InitializeImpl()
    {
        this.Follow(BarnCardsManager.Instance.FoundCount, Show);
        this.AtEnd(_view.Dispose);
    }

    private void Show()
    {
        _view.Dispose();
        var card = BarnCardsManager.Instance.LastFound;
        _anySwitcher.SwitchActivity(card is not null);
        if (card is not null) _view.Initialize(card, Controller);
    }
}

/// <summary>Shows some of the numbers that all cards together add to, and says how many more there are.</summary>
public abstract class ProfitsBarnPopupExt : BarnPopupExt
{
    /// <summary>The text that says how many more numbers there are; hidden while there are none.</summary>
    [Authored] private TextUniversal _others = null!;

    [Authored(Text = true)] private string _othersFormat = "{0}";

    protected override void InitializeImpl()
    {
        foreach (var profit in BarnCardsManager.Instance.AllBarnProfits) this.Hear(profit.OnVoidRefreshed, Refresh);
        Refresh();
    }

    protected static float AddedTo(LevelProfitImpl profit) =>
        profit.TryGetGroup(BarnCardsManager.Key, out var cards) ? profit.ValueForIds(cards) : 0;

    /// <summary>Shows as many of the numbers as there is room for.</summary>
    /// <param name="raised">All numbers that cards add to.</param>
    /// <returns>How many are shown.</returns>
    protected abstract int Show(List<LevelProfitImpl> raised);

    private void Refresh()
    {
        var raised = BarnCardsManager.Instance.AllBarnProfits.FindAll(static profit => AddedTo(profit) != 0);
        var left = raised.Count - Show(raised);
        _others.Object.Active = left > 0;
        _others.SetText(_othersFormat, left);
    }
}

/// <summary>
/// Writes what all cards together add to one number of the economy, or to another one as long as they add nothing to that.
/// </summary>
public sealed class TotalProfitBarnPopupExt : ProfitsBarnPopupExt
{
    [Authored] private ItemProfitConfig _config = null!;
    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _text = null!;

    protected override int Show(List<LevelProfitImpl> raised)
    {
        var shown = raised.Find(profit => profit.Config == _config) ?? raised.FirstOrDefault();
        var config = shown?.Config ?? _config;
        if (config.TryGetExt<PictureProfitConfigExt>(out var look)) _picture.Sprite = look.Picture;
        _text.SetText("+{0}", config.ValueConvert.GetUiValue(shown is null ? 0 : AddedTo(shown)));
        return 1;
    }
}

/// <summary>Shows the numbers to which all cards together add most.</summary>
public sealed class LargestProfitsBarnPopupExt : ProfitsBarnPopupExt
{
    /// <summary>Shows the largest profit first; those that are left over are hidden.</summary>
    [Authored] private List<LevelProfitView> _views = [];

    /// <summary>On as soon as the cards add to any number.</summary>
    [Authored] private SwitchableUiElementBase _anySwitcher = null!;

    /// <summary>Opens the window with all of them.</summary>
    [Authored] private Button _allButton = null!;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        this.Hear(_allButton, BarnCardsManager.Instance.ShowTotalProfitPopup);
    }

    protected override void DisposeImpl()
    {
        foreach (var view in _views) view.Dispose();
    }

    protected override int Show(List<LevelProfitImpl> raised)
    {
        var shown = raised.OrderByDescending(AddedTo).Take(_views.Count).ToList();
        for (var i = 0; i < _views.Count; i++)
        {
            _views[i].Object.Active = i < shown.Count;
            if (i >= shown.Count) continue;
            _views[i].Initialize(shown[i]);
            _views[i].Exts.GetExt<SetValueProfitViewExt>()?.SetValue(AddedTo(shown[i]));
        }
        _anySwitcher.SwitchActivity(shown.Count > 0);
        return shown.Count;
    }
}
