using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

// Makes the first festival tickets cost nothing, also for a player who has left the lesson about them.

/// <summary>Marks an offer of festival tickets that can be the player's first ones.</summary>
public sealed class FirstTicketsInfoExt : InfoExt, ICreatableInfoExt
{
    public EntityExt CreateEntityExt => new FirstTicketsEntityExt();
}

public sealed class FirstTicketsEntityExt : EntityExt
{
    public override void CollectReward(ResourceChangeInfo changeInfo) => FestivalManager.Instance.TakeFirstTickets();
}

/// <summary>Asks no price for the player's first festival tickets.</summary>
public sealed class FirstTicketsViewExt : ViewExt
{
    public override void SuccessPurchase()
    {
        // The envelope is opened in a window of its own. Behind it lies the price then, where nobody has seen one before.
        if (FestivalManager.Instance.HasFirstTickets.Value)
            this.Hear(ScreensManager.Instance.NestingIndex, () => View.States!.Object.RestAfterPresent());
    }

    protected override void InitializeImpl()
    {
        this.Follow(FestivalManager.Instance.HasFirstTickets, Refresh);
        this.Hear(View.ViewState, Refresh);
    }

    private void Refresh()
    {
        if (View is not { States: { } button, ViewState.Value: { } state }) return;
        if (FestivalManager.Instance.HasFirstTickets.Value) button.SetSpecificState(button.FreeImpl);
        else state.CycleRewardStateData.StateInfo?.FullInitState(button);
    }
}
