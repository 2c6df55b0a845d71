using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Shows the present farm and another one beside each other, and goes on with the one that the player chooses.</summary>
public abstract class TwoFarmsPopup : PopupBase
{
    [Authored] private FarmCard _here = null!;
    [Authored] private FarmCard _other = null!;

    /// <summary>What is shown while the choice between two farms is carried out.</summary>
    [Authored] private SwitchableUiElementBase _working = null!;

    private bool _isChosen;

    /// <param name="isHereNewer">
    /// Whether the present farm is newer than the other farm; none when neither is a later state of the other: then both are
    /// proposed.
    /// </param>
    protected void Offer(SavedFarm here, SavedFarm? other, bool? isHereNewer, Func<Task> stay, Func<Task> change)
    {
        _isChosen = false;
        _working.SwitchActivity(false);
        _here.Show(here, isHereNewer);
        _other.Show(other, !isHereNewer);
        this.Hear(_here.Button, () => Choose(stay).Forget());
        this.Hear(_other.Button, () => Choose(change).Forget());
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

/// <summary>
/// Asks which farm goes on when it was played here and elsewhere. The other one is kept. Whoever closes the window is asked
/// again at the next start.
/// </summary>
public sealed class FarmChoicePopup : TwoFarmsPopup
{
    private static StovanicSave Saves => StovanicSave.Instance;

    protected override void ShowImpl()
    {
        var here = SavedFarm.Current with { PlayedAt = Saves.Others.PlayedBefore ?? Clock.UtcNow };
        var other = Saves.Others.InAccount is { } texts ? SavedFarm.Read(texts) : SavedFarm.Current;
        Offer(here, other, isHereNewer: here.PlayedAt >= other?.PlayedAt, Saves.Others.KeepThisFarm, TakeOther);
    }

    private static async Task TakeOther()
    {
        if (Saves.Others.InAccount is null) return;
        await Saves.ClearLocalSaveDate();
        GameManager.TryRestartGame().Forget();
    }
}

/// <summary>A request to sign in to an account that has a farm of its own.</summary>
public sealed class AccountFarmPopupShowInfo : PopupShowInfo
{
    public required LocalAccount Account { get; init; }

    /// <summary>Signs the player in to the account; the second value says whether the present farm goes on there.</summary>
    public required Action<LocalAccount, bool> SignIn { get; init; }
}

/// <summary>Asks a player who signs in to an account that has a farm of its own which farm goes on there.</summary>
public sealed class AccountFarmPopup : TwoFarmsPopup
{
    [Authored] private TextUniversal _question = null!;

    /// <summary>The words above the two farms, with {0} for the account's name.</summary>
    [Authored(Text = true)] private string _format = "";

    protected override void ShowImpl()
    {
        var request = (AccountFarmPopupShowInfo)ShowData!;
        _question.SetText(_format, Text.AsTyped(request.Account.Name));
        var other = SavedFarm.Find(request.Account);
        Offer(
            SavedFarm.Current, other, isHereNewer: other is { IsOutrun: true } ? true : null,
            () => SignIn(request, keepsFarm: true), () => SignIn(request, keepsFarm: false));
    }

    private static Task SignIn(AccountFarmPopupShowInfo request, bool keepsFarm)
    {
        request.SignIn(request.Account, keepsFarm);
        return Task.CompletedTask;
    }
}

/// <summary>A request to go back to a farm that has given way to another one.</summary>
public sealed class KeptFarmPopupShowInfo : PopupShowInfo
{
    public required KeptFarm Farm { get; init; }
}

/// <summary>
/// Asks whether the player wants to go back to an earlier farm, and shows it beside the present one, which is kept for later.
/// </summary>
public sealed class KeptFarmPopup : TwoFarmsPopup
{
    /// <summary>The message that going back to an earlier farm has failed and everything is as it was.</summary>
    [Authored] private TextualToastInfo _failure = new();

    protected override void ShowImpl()
    {
        var farm = ((KeptFarmPopupShowInfo)ShowData!).Farm;
        // The present farm may itself be one that the player has gone back to before.
        Offer(
            SavedFarm.Current, SavedFarm.Read(farm.Texts), isHereNewer: null,
            static () => Task.CompletedTask, () => GoBack(farm));
    }

    private async Task GoBack(KeptFarm farm)
    {
        if (await StovanicSave.Instance.Others.GoBackTo(farm)) GameManager.TryRestartGame().Forget();
        else ToastManager.Instance.ShowToast(_failure);
    }
}

/// <summary>One of the farms to choose from.</summary>
public sealed class FarmCard : Component
{
    [Authored] private Image _portrait = null!;

    /// <summary>Pictures of Robin as dressed in each location, in the locations' order.</summary>
    [Authored] private List<Sprite> _portraits = [];

    /// <summary>The number of the level that a farm has reached.</summary>
    [Authored] private TextUniversal _number = null!;

    /// <summary>Tells that the farm's player has been everywhere and goes through all places again.</summary>
    [Authored] private TextUniversal _round = null!;

    /// <summary>What the card shows only from the second round through all places on.</summary>
    [Authored] private SwitchableUiElementBase _roundSwitcher = null!;

    [Authored] private TextUniversal _place = null!;
    [Authored] private TextUniversal _coins = null!;
    [Authored] private TextUniversal _time = null!;
    [Authored] private PlayedText _played = new();

    /// <summary>The text instead of the place of a farm that another version of the game has saved.</summary>
    [Authored(Text = true)] private string _unknownPlace = "";

    /// <summary>A mark that is on if the card shows the newer of two farms.</summary>
    [Authored] private SwitchableUiElementBase _newer = null!;

    /// <summary>
    /// The mark of the farm that the game proposes to go on with. The card of an older farm does not show it.
    /// </summary>
    [Authored] private SwitchableUiElementBase _proposed = null!;

    /// <summary>The button by which the player goes on with the farm that this card shows.</summary>
    [Authored] public Button Button { get; private set; } = null!;

    /// <param name="isNewer">Whether the farm is the newer of the two; none where nobody can tell.</param>
    public void Show(SavedFarm? farm, bool? isNewer)
    {
        _portrait.Sprite = _portraits[(farm?.Location?.Index ?? 0) % _portraits.Count];
        _number.SetText(farm?.Level?.GetInfoImpl<LocalLevelInfoImpl>()?.LevelNumberText ?? "?", useLocalization: false);
        _round.SetText("round_number", farm?.Round);
        _roundSwitcher.SwitchActivity(farm?.Round > 1);
        _place.SetText(farm?.Level?.LevelInfoExt?.Name ?? _unknownPlace, useLocalization: true);
        _coins.SetText(StringUtils.BigNumberToString(farm?.Coins ?? 0), useLocalization: false);
        _played.Write(_time, farm?.PlayedAt);
        _newer.SwitchActivity(isNewer == true);
        _proposed.SwitchActivity(isNewer != false);
    }
}
