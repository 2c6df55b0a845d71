using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>
/// A free gift that needs no choice and waits for whoever comes back. Its feature hands it over in its own way, and goes on
/// from there.
/// </summary>
public abstract class MorningGift
{
    /// <summary>
    /// Conditions that all hold when the player knows the gift's feature: what a lesson gives first is no morning gift.
    /// </summary>
    [Authored] private List<CommonConditionBase> _conditions = [];

    [Authored(Text = true)] private string _name = "";
    [Authored] private Sprite _picture = null!;

    /// <summary>The gift's name in the statistics.</summary>
    [Authored] public string Purpose { get; private set; } = "";

    /// <summary>The gift's name, as a text of the game.</summary>
    public virtual string Name => _name;

    public virtual Sprite Picture => _picture;

    /// <summary>Whether the morning gift has a window of its own that opens by itself, where nothing else waits.</summary>
    public virtual bool ComesByItself => false;

    public bool IsKnown => CommonConditionsUtils.IsConditionsSuccess(_conditions);

    /// <summary>The rewards of the morning gift that the player would get now; none while nothing waits.</summary>
    /// <param name="reader">Until the reader has gone, the gift stays as it is: what is read is what is given.</param>
    public abstract IEnumerable<CommonRewardEntity> Look(IFollower reader);

    /// <summary>Gives the player all rewards of the morning gift that wait.</summary>
    public abstract void Take(ResourceChangeInfo change);

    /// <summary>
    /// Whether the morning gift can bring these rewards: none of them may start to run in the moment in which it is given. The
    /// player chooses that moment.
    /// </summary>
    protected static bool CanBring(IEnumerable<CommonRewardEntity> rewards) =>
        rewards.All(static reward => !reward.Reward.ActsAtOnce);
}
