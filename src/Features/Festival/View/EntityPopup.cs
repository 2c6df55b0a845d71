/*
 * Binds a festival view to one festival, taken from the popup's show data or from a ticket reward.
 * Data of another type leaves the view unbound, so both teardown methods look for a festival
 * before they dispose the view.
 */
using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

public sealed class EntityPopupShowInfo : PopupShowInfo
{
    public required FestivalEntity Entity { get; init; }
}

/// <summary>The window that shows one festival.</summary>
public sealed class EntityPopup : PopupBase
{
    [Authored] private FestivalEntityView _view = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not EntityPopupShowInfo info) return;
        _view.Initialize(info.Entity, this);
        TicketPackHandler.Instance.Wish = info.Entity.Exts.GetExt<TicketEntityExt>()?.DefaultReward;
        // The wish sits on the shared handler and would outlast this window if it were not
        // cleared.
        this.AtEnd(static () => TicketPackHandler.Instance.Wish = null);
    }

    protected override void HideImpl()
    {
        if (_view.Entity is not null) _view.Dispose();
    }
}

/// <summary>Shows the festival that a festival ticket is for, on the view of the ticket.</summary>
public sealed class FestivalEntityVewRewardUiExt : RewardUiExt
{
    [Authored] private FestivalEntityView _view = null!;

    public FestivalEntity? Entity { get; private set; }

    protected override void InitializeImpl()
    {
        if (RewardView.Reward is not FestivalTicketReward ticket) return;
        Entity = ticket.EntityConfig.Entity;
        _view.Initialize(Entity, RewardView.VisualRoot);
    }

    protected override void DisposeImpl()
    {
        // Null means that the reward was no festival ticket; resetting it below keeps a second
        // disposal from reaching the view.
        if (Entity is null) return;
        _view.Dispose();
        Entity = null;
    }
}
