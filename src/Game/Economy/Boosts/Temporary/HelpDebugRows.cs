using Farmstead.Cafe;
using Farmstead.DebugMenu;

namespace Farmstead.Economy;

/// <summary>Rows of the debug menu that call those who help out for a while.</summary>
public sealed class HelpDebugRows : DebugRows
{
    private const double HelpSeconds = 300;

    public override IEnumerable<ElementBase> Create()
    {
        yield return new ButtonElement("Add Super employee", static () =>
        {
            var star = SuperEmployeeProfitService.Instance;
            if (!star.IsActive.Value) star.AddActiveTime(HelpSeconds);
            VisitorDebugRows.CallInvestor();
        });
    }
}
