using System.Globalization;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>
/// The farm was played here and elsewhere, and the player chooses which one goes on. The other one is kept. Whoever closes the
/// window is asked again at the next start.
/// </summary>
public sealed class FarmChoicePopup : PopupBase
{
    [Authored] private FarmCard _here = null!;
    [Authored] private FarmCard _account = null!;

    /// <summary>On while the choice is carried out.</summary>
    [Authored] private SwitchableUiElementBase _working = null!;

    private bool _isChosen;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        _isChosen = false;
        _working.SwitchActivity(false);
        var other = StovanicSave.Instance.OtherFarm;
        _here.Show(SavedFarm.Current);
        _account.Show(other is null ? SavedFarm.Current : SavedFarm.Read(other));
        this.Hear(_here.Button, () => Choose(StovanicSave.Instance.KeepThisFarm).Forget());
        this.Hear(_account.Button, () => Choose(TakeOther).Forget());
    }

    private static async Task TakeOther()
    {
        if (StovanicSave.Instance.OtherFarm is null) return;
        await StovanicSave.Instance.GiveWayToAccount();
        GameManager.TryRestartGame().Forget();
    }

    private async Task Choose(Func<Task> carryOut)
    {
        if (_isChosen) return;
        _isChosen = true;
        _working.SwitchActivity(true);
        await carryOut();
        ClosePopup();
    }
}

/// <summary>One of the farms to choose from.</summary>
public sealed class FarmCard : Component
{
    [Authored] private Image _portrait = null!;

    /// <summary>Robin as dressed in each location, in their order.</summary>
    [Authored] private List<Sprite> _portraits = [];
    [Authored] private TextUniversal _place = null!;
    [Authored] private TextUniversal _coins = null!;
    [Authored] private TextUniversal _time = null!;

    /// <summary>With {0} for the time of the day.</summary>
    [Authored(Text = true)] private string _today = "";

    [Authored(Text = true)] private string _yesterday = "";

    /// <summary>With {0} for the days.</summary>
    [Authored(Text = true)] private string _daysAgo = "";

    /// <summary>Instead of the place of a farm that another version has saved.</summary>
    [Authored(Text = true)] private string _unknownPlace = "";

    /// <summary>Goes on with this farm.</summary>
    [Authored] public Button Button { get; private set; } = null!;

    public void Show(SavedFarm? farm)
    {
        _portrait.Sprite = _portraits[(farm?.Location?.Index ?? 0) % _portraits.Count];
        _place.SetText(farm?.Level?.LevelInfoExt?.Name ?? _unknownPlace, useLocalization: true);
        _coins.SetText(StringUtils.BigNumberToString(farm?.Coins ?? 0), useLocalization: false);
        if (farm?.PlayedAt is not { } played) _time.SetText("", useLocalization: false);
        else if ((Clock.Now.Date - ToLocal(played).Date).Days is > 1 and var days) _time.SetText(_daysAgo, days);
        else if (Clock.Now.Date > ToLocal(played).Date) _time.SetText(_yesterday, useLocalization: true);
        else _time.SetText(_today, ToLocal(played).ToString("HH:mm", CultureInfo.InvariantCulture));
    }

    private static DateTime ToLocal(DateTime universal) => universal + (Clock.Now - Clock.UtcNow);
}
