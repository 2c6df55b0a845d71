using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Says at the end of a festival what it has brought, as soon as the player looks at the level.</summary>
public sealed class FarewellEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>The festival's farewell: {0} is how many coins came in that would not have come without it.</summary>
    [Authored(Text = true)] public string Words { get; private set; } = "";

    /// <summary>The farewell for a player who was away when the festival ended, with {0} for the same coins.</summary>
    [Authored(Text = true)] public string AwayWords { get; private set; } = "";

    public FestivalEntityExt CreateEntityExt => new FarewellEntityExt(this);
}

public sealed class FarewellEntityExt(FarewellEntityConfigExt configExt) : FestivalEntityExt
{
    /// <summary>
    /// Seconds after the return in which the player still hears what went by while they were away. Later it is stale.
    /// </summary>
    private const double Fresh = 45;

    private FestivalActivitySaveData Activity => Entity.ActivateExt.SaveData;

    /// <summary>
    /// The part of what guests pay that comes from the festival. Gifts and the time away pay the same without it.
    /// </summary>
    private double Share
    {
        get
        {
            var income = ProfitService.Instance.AllStationsIncomeMult;
            return income.Values.GetValue(Entity.Id) / income.Value;
        }
    }

    /// <summary>
    /// Whether the player does not know yet what the festival has brought, now that it is over. There is nothing to say of one that
    /// has brought nothing.
    /// </summary>
    private bool IsOwed => !Entity.ActivateExt.IsActive.Value && Activity.Brought >= 1;

    /// <summary>Says the farewell of a festival that has ended while the game was closed.</summary>
    public void SayWhatIsOwed()
    {
        if (!IsOwed) return;
        // A journey to another level ends the festival as well, and pays back what was left of it.
        if (Activity.RefundCount > 0) Activity.Brought = 0;
        else LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(SayGoodbye, isNews: true));
    }

    /// <summary>Leaves out the farewell of a festival that is over: its coins mean nothing in the next level.</summary>
    public void Forget() => (Activity.Brought, Entity.ActivateExt.HasEndedUnseen) = (0, false);

    /// <summary>Counts the coins that the festival's game has paid: all of them came in thanks to the festival.</summary>
    public void CountGift(double coins) => Activity.Brought += coins;

    protected override void InitializeImpl()
    {
        // Whoever saw the festival end before they closed the game is not told of it at the next visit.
        if (Entity.ActivateExt is { IsActive.Value: false, HasEndedUnseen: false }) Activity.Brought = 0;
        this.Hear(Entity.ActivateExt.IsActive, SayWhatIsOwed);
        this.Hear(ProfitService.Instance.OnGuestPaid, Count);
    }

    private void Count(double coins)
    {
        // On the market, guests pay with other coins.
        if (Entity.ActivateExt.IsActive.Value && LevelsManager.Instance.IsOnFarm)
            Activity.Brought += coins * Share;
    }

    private PopupBase? SayGoodbye()
    {
        // The festival may have begun again meanwhile, or the player may have been told already that it is over.
        if (!IsOwed) return null;
        var (wasAway, brought) = (Entity.ActivateExt.HasEndedUnseen, StringUtils.BigNumberToString(Activity.Brought));
        Forget();
        if (wasAway && Clock.UnscaledTime - Entity.ActivateExt.ReturnedAt > Fresh) return null;
        return TaskInfoPopup.Tell(wasAway ? configExt.AwayWords : configExt.Words, brought);
    }
}
