using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>The bonus that can be had now, and for how long.</summary>
public sealed class AvailableBonus(BonusConfig config, float time)
{
    public BonusConfig Config { get; } = config;

    /// <summary>Seconds for which the bonus can still be had.</summary>
    public ChangeableValue<float> TimeLeft { get; } = new(time);

    public float TimerRatio => TimeLeft.Value / time;
}

/// <summary>Whether a bonus is offered to the player just now, and whether its time runs.</summary>
public enum AvailableBonusState
{
    /// <summary>The game offers no bonuses at present.</summary>
    None = 0,

    /// <summary>There are bonuses in the game, but none is offered just now.</summary>
    Empty = 1,

    /// <summary>
    /// A bonus is there for the player, but its time stands still until the conditions for bonuses hold again.
    /// </summary>
    Preparing = 2,
    Available = 3,
}

/// <summary>
/// Offers the player one bonus after the other, as soon as somebody lets it begin. In the game nobody does yet.
/// </summary>
public sealed class BonusManager : Singleton<BonusManager>
{
    private readonly Queue<BonusConfig> _sequence = [];
    private readonly List<float> _delays = [];
    private BonusContainerConfig? _config;

    public ChangeableValueObject<AvailableBonus> AvailableBonus { get; } = new();

    /// <summary>Whether bonuses may be dealt out and their time passes.</summary>
    public ChangeableValue<bool> CanRefreshBonus { get; } = new();

    public AvailableBonusState BonusState =>
        _config is null ? AvailableBonusState.None
        : AvailableBonus.Value is null ? AvailableBonusState.Empty
        : CanRefreshBonus.Value ? AvailableBonusState.Available
        : AvailableBonusState.Preparing;

    private static BonusManagerSaveData SaveData => StovanicSave.Instance.GetData<BonusManagerSaveData>()!;

    /// <summary>Begins to offer the player bonuses from time to time.</summary>
    public void Begin(BonusContainerConfig config)
    {
        End();
        _config = config;
        this.Follow(
            config.ShowConditions,
            () => CanRefreshBonus.Value = CommonConditionsUtils.IsConditionsSuccess(config.ShowConditions));
        var pulse = MainGameBehaviour.Instance;
        pulse.AddUpdater(EngineUpdateType.Default, CountDown);
        this.AtEnd(() => pulse.RemoveUpdater(EngineUpdateType.Default, CountDown));
        SetNewAvailableBonus();
    }

    public void End()
    {
        this.StopFollowing();
        (AvailableBonus.Value, CanRefreshBonus.Value, _config) = (null, false, null);
        _sequence.Clear();
    }

    /// <summary>Takes the offered bonus back when another level begins.</summary>
    public void ResetBonus() => SetNewAvailableBonus();

    /// <summary>Offers the next bonus in place of the present one; none when none can be had.</summary>
    public void SetNewAvailableBonus()
    {
        if (_config is not { } config) return;
        if (_sequence.Count == 0) RefreshSequence(config);
        if (!_sequence.TryDequeue(out var next))
        {
            AvailableBonus.Value = null;
            return;
        }
        SaveData.SequenceBonuses.Remove(next.Key);
        var number = SaveData.ShowedBonusCount++;
        AvailableBonus.Value = new AvailableBonus(
            next, number < config.StartBonuses.Count ? config.StartBonuses[number].PrepareTime : TakeDelay(config));
    }

    private void CountDown()
    {
        if (!CanRefreshBonus.Value || AvailableBonus.Value is not { } bonus) return;
        bonus.TimeLeft.Value = Math.Max(bonus.TimeLeft.Value - Clock.Delta, 0);
        if (bonus.TimeLeft.Value == 0) SetNewAvailableBonus();
    }

    /// <summary>
    /// Puts the coming bonuses in order: first those for new players, then those that could not be offered before, then
    /// preferred ones, then all others at random.
    /// </summary>
    private void RefreshSequence(BonusContainerConfig config)
    {
        SaveData.SequenceBonuses.Clear();
        foreach (var start in config.StartBonuses.Skip(SaveData.ShowedBonusCount)) TryAdd(start.Bonus);
        if (_sequence.Count > 0) return;
        var skipped = SaveData.SkipedBonuses.ToArray();
        SaveData.SkipedBonuses.Clear();
        foreach (var key in skipped)
            if (config.AllBonuses.Find(bonus => bonus.Key == key) is { } bonus) TryAdd(bonus);
        AddShuffled(config.FirstPriorityBonuses);
        AddShuffled(config.AllBonuses);
    }

    private void AddShuffled(List<BonusConfig> bonuses)
    {
        List<BonusConfig> shuffled = [.. bonuses];
        ListUtills.Shuffle(shuffled);
        shuffled.ForEach(TryAdd);
    }

    private void TryAdd(BonusConfig bonus)
    {
        if (_sequence.Contains(bonus)) return;
        if (CommonConditionsUtils.IsConditionsSuccess(bonus.BonusConditions, out _))
        {
            SaveData.SequenceBonuses.Add(bonus.Key);
            _sequence.Enqueue(bonus);
        }
        else if (!SaveData.SkipedBonuses.Contains(bonus.Key)) SaveData.SkipedBonuses.Add(bonus.Key);
    }

    private float TakeDelay(BonusContainerConfig config)
    {
        if (_delays.Count == 0) _delays.AddRange(config.DelaysBetweenBonuses);
        var index = Chance.Range(0, _delays.Count);
        var delay = _delays[index];
        _delays.RemoveAt(index);
        return delay;
    }
}
