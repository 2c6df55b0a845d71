using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Says at the end what the festival has brought, as soon as the player looks at the level.</summary>
public sealed class FarewellEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>{0} is how many coins came in while it lasted.</summary>
    [Authored(Text = true)] public string Words { get; private set; } = "";

    public FestivalEntityExt CreateEntityExt => new FarewellEntityExt(this);
}

public sealed class FarewellEntityExt(FarewellEntityConfigExt configExt) : FestivalEntityExt
{
    private FestivalActivitySaveData Activity => Entity.ActivateExt.SaveData;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        this.Hear(Entity.ActivateExt.IsActive, isActive =>
        {
            if (isActive) Activity.Earned = 0;
            // A journey ends it as well, and pays back what was left.
            else if (Activity.RefundCount == 0) LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(SayGoodbye));
        });
        LevelCurrencyHandler.Instance.UpdateBalance += Count;
        this.AtEnd(() => LevelCurrencyHandler.Instance.UpdateBalance -= Count);
    }

    private void Count(CurrencyUpdateData change)
    {
        if (Entity.ActivateExt.IsActive.Value) Activity.Earned += Math.Max(0, change.newBalance - change.oldBalance);
    }

    private PopupBase? SayGoodbye()
    {
        TaskInfoPopup.Tell(configExt.Words, StringUtils.BigNumberToString(Activity.Earned));
        return null;
    }
}
