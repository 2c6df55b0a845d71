using Farmstead.Rewards;

namespace Farmstead.Money;

/// <summary>A store of something that the player owns, which a kind of reward can name.</summary>
public interface IHandler;

/// <summary>Ends with an event, such as the event's own money. What is left in it is paid back.</summary>
public interface IPassingHandler : IHandler;

/// <summary>Keeps one kind of thing that the player owns, such as coins or chests.</summary>
/// <typeparam name="TData">One change: an amount of money, a piece of clothing.</typeparam>
public interface IResourceHandler<in TData>
{
    void AddResource(TData addData, ResourceChangeInfo changeInfo);

    void RemoveResource(TData removeData, ResourceChangeInfo changeInfo);

    void SetResource(TData setData, ResourceChangeInfo changeInfo);

    /// <summary>Adds something to what the player has, and tells nobody before the next refresh.</summary>
    void CollectWithoutUpdateBalance(TData data, ResourceChangeInfo changeInfo);
}

/// <summary>
/// A store of money or things that can be held: it goes on keeping what comes in, but announces it only when it is let go. So a
/// counter jumps when the coin lands, though the player has long had the money.
/// </summary>
public interface IRefreshableHandler
{
    void CollectWithoutUpdateBalance(CommonRewardEntity reward, ResourceChangeInfo changeInfo)
    {
        SwitchHandlerRefresh(false, true);
        reward.Collect(changeInfo);
        SwitchHandlerRefresh(true, false);
    }

    /// <summary>
    /// Holds back the news of changes, or lets it out again. One call lets it out, however many held it back.
    /// </summary>
    /// <param name="canRefresh">False holds it back.</param>
    /// <param name="withRefresh">Whether changes are announced at once, if they are not held back.</param>
    void SwitchHandlerRefresh(bool canRefresh, bool withRefresh);

    /// <summary>Announces the changes, unless they are held back.</summary>
    void RefreshHandler();

    void EnableHandlerRefresh() => SwitchHandlerRefresh(true, true);

    void DisableHandlerRefresh() => SwitchHandlerRefresh(false, true);
}
