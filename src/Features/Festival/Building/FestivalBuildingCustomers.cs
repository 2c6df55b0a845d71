using Farmstead.Cafe;
using Farmstead.Tasks;

namespace Farmstead.Festival;

/// <summary>Lets a guest who has got everything they ordered help at the festival building.</summary>
public sealed class FestivalBuildingCustomerExt : DefaultCustomerExt
{
    /// <summary>The sign above a guest who helps.</summary>
    [Authored] private CustomerBuildingProgressInfo _buildingInfo = null!;

    /// <summary>The answer to a tap: what the festival building is good for.</summary>
    [Authored(Text = true)] private string _hint = "";

    /// <summary>Where the guest helps.</summary>
    public BuildingPoint? BuildingPoint { get; private set; }

    /// <summary>Gives the guest a place to help, or none, and gives back the one that they had.</summary>
    public void SetBuildingPoint(BuildingPoint? point)
    {
        BuildingPoint?.Release();
        BuildingPoint = point;
        BuildingPoint?.Take();
    }

    /// <param name="callback">Called when the guest has helped.</param>
    public void StartBuilding(Action callback)
    {
        var info = Customer.Character.InfoController;
        Customer.Character.SwitchCollider(true);
        info.ShowInfo(_buildingInfo).Setup(() =>
        {
            Customer.Character.SwitchCollider(false);
            info.HideCurrentAnimatedSilent();
            callback();
        });
    }

    protected override void InitializeImpl()
    {
        // On their way the helpers pass before stalls, and a tap there means the stall.
        Customer.Character.SwitchCollider(false);
        Customer.Character.CharacterComponent?.OnClicked += Explain;
    }

    /// <summary>A guest who leaves on the way keeps no place.</summary>
    protected override void DisposeImpl()
    {
        Customer.Character.CharacterComponent?.OnClicked -= Explain;
        SetBuildingPoint(null);
    }

    private void Explain() => TaskInfoPopup.Tell(_hint);
}

/// <summary>
/// Villagers who want to buy nothing: they come to help as long as there is something to build. While the critic waits, nobody
/// hammers beside her.
/// </summary>
public sealed class FestivalHelpersContainer : CustomerContainer
{
    public override bool CanSpawn =>
        base.CanSpawn && Level.FestivalBuilding is { CanBuild: true } && Level.VipDirector?.Character.Value is null;
}

/// <summary>A guest without an order goes to the festival building, as long as there is something to do.</summary>
public sealed class FestivalMoveToBuildingCharacterStateLink : CharacterStateLinkBase
{
    public override CharacterStateBase Implementation => new FestivalMoveToBuildingCharacterState();
}

public sealed class FestivalMoveToBuildingCharacterState : MoveCharacterStateBase
{
    private CustomerImpl? _customer;
    private FestivalBuildingCustomerExt? _festivalExt;

    public override bool CanEntry =>
        _festivalExt is not null && _customer?.OrderExt is not { HasOrder: true }
        && Character.Level!.FestivalBuilding is { CanBuild: true };

    public override void StateEntry()
    {
        base.StateEntry();
        Character.Level!.FestivalBuilding!.StartMoveToBuilding(_festivalExt!);
        MoveTo(_festivalExt!.BuildingPoint?.Point.Position ?? Character.CenterPoint.Position);
    }

    protected override void CreateImpl()
    {
        _customer = Character.Impl as CustomerImpl;
        (_customer as DefaultCustomerImpl)?.TryGetExt(out _festivalExt);
    }
}

/// <summary>A guest helps at the festival building for a moment and goes on.</summary>
public sealed class FestivalBuildCharacterStateLink : CharacterStateLinkBase
{
    public override CharacterStateBase Implementation => new FestivalBuildCharacterState();
}

/// <summary>A state of guests who help at the festival building. Other guests just pass through it.</summary>
public abstract class FestivalCustomerStateBase : CustomerStateBase
{
    protected FestivalBuildingCustomerExt? FestivalExt { get; private set; }

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = FestivalExt is null;
    }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        if (Customer is DefaultCustomerImpl guest && guest.TryGetExt<FestivalBuildingCustomerExt>(out var ext)) FestivalExt = ext;
    }
}

public sealed class FestivalBuildCharacterState : FestivalCustomerStateBase
{
    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        if (FestivalExt is null) return;
        Character.Level!.FestivalBuilding?.StartAddOrder();
        FestivalExt.StartBuilding(() => CanExit = true);
    }

    public override void StateExit()
    {
        FestivalExt?.SetBuildingPoint(null);
        // A guest who came only for the festival building makes room for the next one.
        if (Customer is { OrderExt: null }) Customer.FinishOrder();
    }
}
