using System.Globalization;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request to greet the player in a new level.</summary>
public sealed class WelcomePopupShowInfo : PopupShowInfo
{
    public Level Level { get; set; } = null!;

    public Sprite? WelcomeSprite { get; set; }

    /// <summary>The name of the level, as a key of the language files.</summary>
    public string Name { get; set; } = "";

    /// <summary>Called when the greeting is over.</summary>
    public Action? Callback { get; set; }

    /// <summary>What the player begins the new level with. Whoever shows the popup gives it.</summary>
    public IReadOnlyList<CommonRewardEntity> Gifts { get; set; } = [];
}

/// <summary>Greets the player in a new level.</summary>
public class WelcomePopupBase : PopupBase
{
    [Authored] private WelcomePopupController _popupController = null!;

    public WelcomePopupShowInfo? ShowInfo { get; private set; }

    protected override void ShowImpl()
    {
        if (ShowData is not WelcomePopupShowInfo info) return;
        ShowInfo = info;
        _popupController.Initialize(this);
    }

    protected override void HideImpl()
    {
        if (ShowInfo is null) return;
        _popupController.Dispose();
        ShowInfo = null;
    }

    protected override void HideFinishImpl() => _popupController.Clear();
}

/// <summary>Greets the player in the next level of the same location.</summary>
public sealed class WelcomePopupLevel : WelcomePopupBase;

/// <summary>Greets the player in another location.</summary>
public sealed class WelcomePopupLocation : WelcomePopupBase
{
    /// <summary>The picture of the place behind whoever cheers, which only wide windows show.</summary>
    [Authored] private Image _place = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        var place = ShowInfo?.Level.Setup.WelcomeInfos.OfType<LevelWelcomePlaceInfo>().FirstOrDefault();
        _place.Object.Active = place is not null;
        _place.Sprite = place?.Picture;
    }
}

/// <summary>Greets the player where all locations begin again: what they have seen, and what stays.</summary>
public sealed class WelcomePopupRound : WelcomePopupBase
{
    /// <summary>The smallest gain in income that is told: a smaller one is no news.</summary>
    private const double SmallestGain = 1.1;

    /// <summary>Names the player's round through all locations, by its number.</summary>
    [Authored] private TextUniversal _title = null!;

    /// <summary>Tells how many levels the player has seen.</summary>
    [Authored] private TextUniversal _seen = null!;

    /// <summary>Tells what all that stays with the player earns from the first stall on.</summary>
    [Authored] private TextUniversal _earns = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowInfo?.Level.Provider?.Config is not { } road) return;
        _title.SetText("round_number", road.Round);
        _seen.SetText("welcome_round_seen", road.LevelsCount);
        // The gain in income is measured against the first round, in which stalls began with nothing but their own price.
        var gain = ProfitService.Instance.IncomeProfit.Value;
        _earns.Object.Active = gain >= SmallestGain;
        _earns.SetText("welcome_round_earns", gain.ToString("0.#", CultureInfo.InvariantCulture));
    }
}

/// <summary>A part of a level that greets whoever arrives in its own way.</summary>
public interface IGreetingExt
{
    /// <summary>Shows a special greeting to a player who comes to the level.</summary>
    /// <returns>None when the usual greeting should be shown instead.</returns>
    WelcomePopupBase? Greet(WelcomePopupShowInfo info);
}
