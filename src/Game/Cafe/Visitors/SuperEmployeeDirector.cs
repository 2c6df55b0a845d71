using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// Brings the star, a helper who is very good at everything, for as long as that help was given. The time counts from when the
/// star's box is opened and there is a station to work at; afterwards the work in hand is still finished.
/// </summary>
public sealed class SuperEmployeeDirector : SpecialCharacterDirector<EmployeeImpl>
{
    /// <summary>Seconds until the box with the star who helps out opens by itself.</summary>
    [Authored] private float _autoOpenBoxTime = 20;

    /// <summary>Marks the box with the star who helps out, so that it is found wherever the player looks.</summary>
    [Authored] private TransformWocConnector? _woc;

    private readonly ChangeableValueObject<ContentBox> _createdBox = new();
    private EmployeeContainer? _superContainer;
    private Routine? _autoOpenDelay;

    /// <summary>The number of stations at which the helper could work.</summary>
    public int BuildStationsCount =>
        Kitchens.SelectMany(static zone => zone.CookStations).Count(static station => station.State != StationState.Foundation);

    /// <summary>Whether there is anything in this place that the helper could cook, now or later.</summary>
    public bool HasKitchen => Kitchens.Any();

    private IEnumerable<CookZone> Kitchens => Level.CookZones.Where(zone => zone.Workers.AllContainers.Contains(Container));

    private static SuperEmployeeProfitService Help => SuperEmployeeProfitService.Instance;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _superContainer = Container as EmployeeContainer;
        _createdBox.OnOldValueRemovedEvent += OnBoxLeft;
        this.Hear(_createdBox, OnBoxCame);
        this.Hear(Help.IsActive, OnHelpChanged);
        if (Help.IsActive.Value) OnHelpChanged(true);
        this.Hear(Level.HasAnyStation, RefreshTime);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        ClearBox();
        _superContainer = null;
        _createdBox.OnOldValueRemovedEvent -= OnBoxLeft;
    }

    protected override void DisposeCharacterImpl(Character character) => Keep();

    private void OnHelpChanged(bool isActive)
    {
        if (isActive)
        {
            // A star helper who still has work in hand just stays, and no new box is delivered.
            if (CharacterImpl is not null) Keep();
            else if (HasKitchen) _createdBox.Value = _superContainer?.CreateEmployee().Box;
            RefreshTime();
            return;
        }
        if (_createdBox.Value is { } pending)
        {
            _superContainer?.BoxController.RemoveBox(pending);
            ClearBox();
        }
        Retire();
    }

    /// <summary>The star helper's time stands still while the box is closed, and where there is nothing for the star to cook.</summary>
    private void RefreshTime()
    {
        if (_createdBox.Value is null && Level.HasAnyStation.Value && HasKitchen) Help.Release();
        else if (Help.IsActive.Value) Help.Hold();
    }

    private void OnBoxCame(ContentBox? box)
    {
        if (box is null) return;
        box.OnOpenedEvent += OnBoxOpened;
        if (_woc is not null && box.WocTarget is { } target) Level.WocController.TryAddTarget(target, _woc);
        _autoOpenDelay = DelayManager.Instance.ExecuteInTime(_autoOpenBoxTime, box.ProcessInputClick);
    }

    private void OnBoxLeft(ContentBox? box)
    {
        box?.OnOpenedEvent -= OnBoxOpened;
        if (_woc is not null && box?.WocTarget is { } target) Level.WocController.TryRemoveTarget(target, _woc);
    }

    private void OnBoxOpened(ContentBox box)
    {
        TasksManager.Instance.AddProgress<HireSuperEmployeeTaskImpl>(1);
        ClearBox();
        RefreshTime();
    }

    private void ClearBox()
    {
        _autoOpenDelay?.Stop();
        _autoOpenDelay = null;
        _createdBox.Value = null;
    }

    /// <summary>Lets the helper go as soon as its hands are free.</summary>
    private void Retire()
    {
        if (CharacterImpl is not { } employee) return;
        if (employee.OrderData is null && employee.ServeExtension?.ServeCustomer is null)
        {
            Container.KillCharacter(employee.Character);
            return;
        }
        if (employee.OrderData is not null) employee.CookExtension!.OnOrderEmptied += OnCooked;
        if (employee.ServeExtension is { ServeCustomer: not null } serve) serve.OnServeEmptied += OnServed;
    }

    /// <summary>Lets the star helper stay when the work in hand is done, instead of being sent off.</summary>
    private void Keep()
    {
        CharacterImpl?.CookExtension?.OnOrderEmptied -= OnCooked;
        CharacterImpl?.ServeExtension?.OnServeEmptied -= OnServed;
    }

    private void OnCooked(CookCharacterExtension cook, CookOrderData? order) => SendOff(cook.Character);

    private void OnServed(ServeCharacterExtension serve) => SendOff(serve.Character);

    private void SendOff(Character character)
    {
        // Called before the star helper leaves: dropping the work in hand would otherwise send the helper off once more.
        Keep();
        Container.KillCharacter(character);
    }
}

/// <summary>True while a star who helps out would have enough stations to work at.</summary>
public sealed class SpawnSuperEmployeeCondition : OneCommonConditionBase
{
    [Authored] private int _minBuildStationsCount = 1;

    public override IConditionController? ConditionController => null;

    protected override bool IsSuccessImpl =>
        Level.Current?.SuperEmployeeDirector?.BuildStationsCount >= _minBuildStationsCount;
}
