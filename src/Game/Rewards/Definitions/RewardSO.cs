using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Saving;

namespace Farmstead.Rewards;

/// <summary>One kind of thing that the player can be given: what it is called, how it looks, and where it goes.</summary>
public abstract class RewardSO : ConfigAsset, ISelfChecking, ICheckedAmongAll
{
    /// <summary>The reward's name for the game; no two rewards share one.</summary>
    [Authored] private string _rewardId = "";

    /// <summary>How the reward looks, in general and in some places of the interface.</summary>
    [Authored] private UiInfoSetups _rewardInfoSetups = new ComplexUiInfoSetups();

    /// <summary>How good the reward is, compared with other rewards.</summary>
    [Authored] private float _weight;

    /// <summary>How many digits are shown of the reward's amount.</summary>
    [Authored] private int _valueAmountNumbers = 3;

    [Authored] private string _defaultAnalyticsName = "";

    /// <summary>The amount of the reward that is given where nobody names one.</summary>
    [Authored] private double _defaultValue = 1;

    /// <summary>
    /// The level from which on chests and packs hold the reward. The player may be given the reward before, and who has found
    /// everything else finds clothes sooner.
    /// </summary>
    [Authored, WonLevels] private int _firstPlace;

    /// <summary>The player's way along the road on which they come to that level: 2 when it has begun anew.</summary>
    [Authored(Least = 1)] private int _firstRound = 1;

    /// <summary>How many levels the player has won when chests and packs begin to hold the reward.</summary>
    public int FirstPlace =>
        _firstRound == 1 ? _firstPlace : LevelsManager.Instance.MainProvider.Config.CountWon(_firstPlace, _firstRound);

    /// <summary>A word for the reward's kind of thing; see <see cref="RewardTypes"/>.</summary>
    public abstract string RewardType { get; }

    /// <summary>The store that the reward goes to; none for rewards that do something by themselves.</summary>
    public abstract IHandler? BaseHandler { get; }

    public virtual RewardSoEntity NewEntity => new(this);

    /// <summary>Whether the player could do anything with the reward.</summary>
    public virtual bool CanCollect => true;

    /// <summary>What lists of rewards hold in its place, where that goes by what the player has; none for a usual reward.</summary>
    public virtual CommonRewardEntity? Choice => null;

    /// <summary>Whether the reward starts to run in the moment in which it is given, or is opened.</summary>
    public virtual bool ActsAtOnce => false;

    public virtual float RewardWeight => _weight;

    public virtual double DefaultValue => _defaultValue;

    public virtual string AnalyticsName => _defaultAnalyticsName;

    public virtual UiInfoSetups RewardInfoSetups => _rewardInfoSetups;

    public virtual string Id => _rewardId;

    public virtual string ValueText => TextForValue(DefaultValue);

    public virtual string FileName => base.Name;

    /// <summary>The reward's name that the player reads, not that of the asset.</summary>
    public new virtual string Name => UiInfo(null).Name;

    public virtual RewardSoEntity RewardEntity => RewardSoContainer.Instance.GetEntity(this);

    public virtual string TextForValue(double value) => StringUtils.BigNumberToString(value, _valueAmountNumbers, true);

    /// <summary>How the reward looks in a place of the interface; see <see cref="RewardUiElementTag"/>.</summary>
    public virtual RewardUiInfo UiInfo(string? tag) => RewardUiInfoContainer.Instance.GetInfo(_rewardId, tag, RewardInfoSetups);

    /// <summary>
    /// Whether the reward asks for a save; not where money comes all the time and is earned again in a minute.
    /// </summary>
    protected virtual bool IsWorthSaving => true;

    /// <summary>Whether the amount of the reward is seconds.</summary>
    protected virtual bool IsTime => false;

    /// <summary>Says why so much of the reward is no gift; none if it is one.</summary>
    public string? FindMistake(double amount) =>
        amount <= 0 ? $"0 {AssetPath} is no gift."
            : IsTime && amount < 60 ? $"{AssetPath} is counted in seconds: {amount} are over before anybody sees it." : null;

    public virtual void Collect(ResourceChangeInfo changeInfo) => CollectValue(DefaultValue, changeInfo);

    public virtual void CollectValue(double value, ResourceChangeInfo changeInfo)
    {
        CollectValueImpl(value, changeInfo);
        if (IsWorthSaving) StovanicSave.Instance.SaveSoon();
    }

    public virtual void UnCollect(ResourceChangeInfo changeInfo) => UnCollectValueImpl(DefaultValue, changeInfo);

    public virtual void UnCollectValue(double value, ResourceChangeInfo changeInfo) => UnCollectValueImpl(value, changeInfo);

    public virtual IEnumerable<string> FindMistakes()
    {
        if (_rewardId.Length == 0) yield return "A reward needs a \"rewardId\": its looks are kept under it.";
        var look = new RewardUiInfo();
        RewardInfoSetups.Setup(look, "");
        if (look.UIElement is null) yield return "A reward needs a \"uiElement\" in its looks: nothing would show it.";
        if (look.Name.Length == 0) yield return "A reward needs a \"name\" in its looks.";
    }

    public virtual IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (_firstRound > 1 && all.OfType<CommonLocationsSettings>().Any(road => _firstPlace < road.FirstRoundOnlyLevelsCount))
            yield return $"\"firstPlace\" is a level that only comes in the first round, but \"firstRound\" is {_firstRound}: name one that comes again.";
        if (!ActsAtOnce && all.OfType<AllRewardsContainer>().Any(list => !list.Rewards.Exists(part => part.Holds(this))))
            yield return $"{FileName} is missing among all rewards: what waits to be taken would be lost.";
        var held = FindContents(all).ToList();
        for (var i = 0; i < held.Count; i++) held.AddRange(held[i].FindContents(all).Except(held));
        if (held.Contains(this)) yield return $"{FileName} holds itself: whoever opens one would never come to an end.";
    }

    /// <summary>What is surely in the reward, such as the things in a chest.</summary>
    protected virtual IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) => [];

    /// <summary>Gives the reward to the player.</summary>
    protected abstract void CollectValueImpl(double value, ResourceChangeInfo changeInfo);

    /// <summary>Takes this reward away from the player again.</summary>
    protected abstract void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo);
}
