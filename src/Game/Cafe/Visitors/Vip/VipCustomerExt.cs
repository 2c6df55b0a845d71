using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Tasks;

namespace Farmstead.Cafe;

/// <summary>Makes a guest the critic, who waits for the player first.</summary>
public sealed class VipCustomerExt : DefaultCustomerExt
{
    /// <summary>The bubble over the critic's head on her way in.</summary>
    [Authored] private VipEntryInGamePopup _entryPopup = null!;

    /// <summary>The bubble over the critic's head while she waits.</summary>
    [Authored] private VipAwaitInGamePopup _awaitPopup = null!;

    /// <summary>How the critic reacts when she is asked to the counter.</summary>
    [Authored] private CharacterReactionConfig _confirmReaction = null!;

    /// <summary>How the critic reacts when the player sends her away.</summary>
    [Authored] private CharacterReactionConfig _denyReaction = null!;

    /// <summary>What became of the critic's offer. Remembered after she has gone: it decides when she comes again.</summary>
    public IdleCharacterState State { get; private set; }

    /// <summary>Whether the critic has told what she offers.</summary>
    public bool HasOffered { get; private set; }

    private CharacterInfoController Info => Customer.Character.InfoController;

    public override void PlayFinish() => TasksManager.Instance.AddProgress<ServeVipTaskImpl>(1);

    public void ShowOffer(LocalTimer timer, CommonRewardsList rewards)
    {
        HasOffered = true;
        Info.HideCurrentAnimated(() => Info.ShowInfo(_awaitPopup).Setup(timer, rewards));
    }

    /// <summary>Shows the critic's bubble for the way in.</summary>
    public void Greet() => Info.ShowInfo(_entryPopup);

    public void Click() => State = IdleCharacterState.Clicked;

    /// <summary>The player may ask the critic again.</summary>
    public void WaitOn() => State = IdleCharacterState.None;

    /// <summary>Sends the critic to the counter as soon as there is a place, before all who wait for one.</summary>
    public void Confirm(float speed)
    {
        Customer.OrderExt!.OrderData.Value!.IsWork = true;
        Decide(IdleCharacterState.ClickedConfirm, speed, _confirmReaction);
        Customer.Character.Level!.VipDirector!.FindPlace(Customer);
    }

    /// <summary>The critic leaves without having ordered.</summary>
    public void Skip(float speed)
    {
        Customer.OrderExt!.OrderData.Value = null;
        Decide(IdleCharacterState.ClickedSkip, speed, _denyReaction);
    }

    protected override void InitializeImpl()
    {
        State = IdleCharacterState.None;
        HasOffered = false;
        Customer.OrderCollectType = AnalyticsKeys.PurchaseType.Ad;
        if (Customer.Character.Level?.VipDirector is not { IsSilent: true }) Greet();
    }

    private void Decide(IdleCharacterState state, float speed, CharacterReactionConfig reaction)
    {
        State = state;
        Customer.Character.MovingController.SetSpeed(speed);
        Info.HideCurrentForce();
        Customer.CustomerInfo?.ShowReaction(reaction);
    }
}
