using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Knows what the level earns by itself. Stations could bring more than that, since people have to walk and guests to come: how
/// much of it is really paid shows while the player is there, and counts for the time away and for gifts.
/// </summary>
public sealed class LevelEarnings : LevelController
{
    /// <summary>Seconds of play after which the game measures the level's earnings again.</summary>
    private const float Look = 30;

    /// <summary>
    /// How much a new measurement of the level's earnings counts beside all earlier ones: most of all right after the player has
    /// bought an upgrade, since earlier ones say little about the level from then on.
    /// </summary>
    private static readonly MinMaxDouble Weights = new(0.15, 0.5);

    /// <summary>By how much a measurement counts less than the one before, as long as it counts more than usual.</summary>
    private const double Settling = 0.8;

    /// <summary>
    /// The share of what the stations could earn that counts as really earned, until the game has measured the level.
    /// </summary>
    private const double UsualShare = 0.45;

    /// <summary>
    /// How many times as much a level sells at most while boosts help it, since guests come no faster: by itself it sells something
    /// between that part and all.
    /// </summary>
    private const double MostHelp = 1.5;

    /// <summary>In so many of the first levels, new stalls and people come so fast that larger gifts would skip them.</summary>
    public const int PlacesOfSmallGifts = 2;

    private ProfitService _profits = null!;
    private float _seconds;
    private double _paid;
    private double _weight = Weights.Min;
    private bool _wasHelped;

    /// <summary>What the level earns in a minute, without boosts that end.</summary>
    public double InMinute => Expected * Share;

    /// <summary>The same with the boosts that help now.</summary>
    public double InMinuteNow => InMinute * Boosts;

    /// <summary>How many times as much guests pay for a while.</summary>
    private double Boosts => _profits.IncomeMultiplier.Value / _profits.LastingMultiplier.Value
        * _profits.AllStationsIncomeMult.Value / _profits.AllStationsIncomeMult.LastingValue;

    /// <summary>What one cook at each station would bring in a minute, with all that the player wears and owns.</summary>
    private double Expected => Main.StationsController.IncomeInMinute * _profits.LastingMultiplier.Value;

    private double Share => Main.SaveData.StationsSaveData.EarnedShare is > 0 and var share ? share : UsualShare;

    /// <summary>Whether a boost lets the level sell more for a while than it can by itself.</summary>
    internal static bool IsHelped =>
        ProduceSpeedProfitService.Instance.IsActive.Value || SuperEmployeeProfitService.Instance is { IsActive.Value: true, IsHeld: false };

    /// <summary>Counts the coins that a guest has just paid as earnings of the level.</summary>
    public void Count(double coins)
    {
        _paid += coins / Boosts;
        _profits.OnGuestPaid.Invoke(coins);
    }

    /// <summary>
    /// The player has bought an upgrade, after which the level earns something else. Until the game has measured what faster
    /// stations really add, it expects the less of it, the less of what they cooked before could be carried away.
    /// </summary>
    /// <param name="faster">How many times as much the stations cook as before.</param>
    public void NoteUpgrade(double faster)
    {
        if (faster > 1) Main.SaveData.StationsSaveData.EarnedShare = Share * Math.Pow(faster, (Math.Min(Share, 1) - 1) / 2);
        (_weight, _seconds, _paid) = (Weights.Max, Math.Min(_seconds, 0), 0);
    }

    protected override void CreateImpl() => _profits = ProfitService.Instance;

    protected override void InitializeImpl() => this.Follow(_profits.CurrentIncome, Refresh);

    protected override void DisposeImpl() => _profits.EarnedIncome.Value = 0;

    protected override void StartLevelImpl()
    {
        // Counting the level's earnings starts later: the first guests are still on their way.
        (_seconds, _paid) = (-Look, 0);
    }

    protected override void RefreshImpl(float deltaTime)
    {
        var isBegun = _seconds >= 0;
        _seconds += deltaTime;
        if (_seconds >= 0 && !isBegun) _paid = 0;
        _wasHelped |= IsHelped;
        if (_seconds < Look) return;
        // A level that sells nothing waits for its player, which says nothing about the time away.
        if (_paid > 0 && Expected is > 0 and var expected)
        {
            var share = _paid * 60 / _seconds / expected;
            if (_wasHelped) share = Math.Clamp(Share, share / MostHelp, share);
            Main.SaveData.StationsSaveData.EarnedShare = Share + (share - Share) * _weight;
            _weight = Math.Max(_weight * Settling, Weights.Min);
        }
        (_seconds, _paid, _wasHelped) = (0, 0, false);
        Refresh();
    }

    private void Refresh()
    {
        // Other places than the farm's count their levels from the start, too.
        var hasSmallGifts = Main.Provider == LevelsManager.Instance.MainProvider && Main.LevelIndex < PlacesOfSmallGifts;
        _profits.EarnedIncome.Value = hasSmallGifts ? 0 : InMinute;
    }
}
