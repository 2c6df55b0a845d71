using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>Teaches to build the first station, whose delivery opens by itself, when the first guest wants something.</summary>
public sealed class BuildsStationTutorialLevelExt : LocalTutorialExt
{
    public const int ClickStationStep = 0;
    public const int BuildStationStep = 1;
    public const int OpenBoxStationStep = 2;

    private StationContainer? _station;
    private LevelStationBuildPopup? _stationPopup;
    private CustomerImpl? _customer;

    public override int StepsCount => OpenBoxStationStep + 1;

    protected override bool CanActivate
    {
        get
        {
            if (!base.CanActivate || Level is not { CustomerControllers: { Count: > 0 } directors }) return false;
            // A player who has built a station before this lesson began need not wait for the first guest's order.
            if (Level.StationsController.Stations.Any(static station => station.BoxController.Count > 0)) return true;
            _customer ??= directors[0].Container.FindImpl<CustomerImpl>(static _ => true);
            return _customer?.OrderExt?.OrderData.Value is { State: OrderState.AwaitTakeCook };
        }
    }

    protected override void ClearData()
    {
        base.ClearData();
        (_station, _stationPopup, _customer) = (null, null, null);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _stationPopup = Watch<LevelStationBuildPopup>();
        // The lesson is about the cheapest station, which is not the first of the list in every place.
        var station = _station = Level!.StationsController.Stations.MinBy(static station => station.BuildPrice)!;
        station.OnStationClick += OnStationClick;
        station.OnCreateEntity += OnCreateEntity;
        this.AtEnd(() =>
        {
            station.OnStationClick -= OnStationClick;
            station.OnCreateEntity -= OnCreateEntity;
        });
    }

    protected override void CalculateStep()
    {
        if (_stationPopup is { IsActive: true, Info.Station: var opened } && opened != _station)
        {
            // The neighbouring station reaches into the spotlight: the press was meant for the lesson's station.
            _stationPopup.ClosePopup();
            _station!.ProcessInputClick();
        }
        else if (_stationPopup is { IsActive: true }) SetStep(BuildStationStep);
        else if (_station!.BoxController.Count > 0)
        {
            // A free station is built by the same press that chooses it.
            if (Step == ClickStationStep) CompleteStep(ClickStationStep);
            SetStep(OpenBoxStationStep);
            // The lesson about building is learned from here on: a player who leaves the game now finds the box again.
            CompleteSilent();
            // The station's first box opens by itself: nobody has to guess that a guest waits for that.
            _station.BoxController.OpenAllBoxes();
        }
        else if (_station.State == StationState.Foundation) SetStep(ClickStationStep);
        else CompleteAndHide();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        switch (Step)
        {
            case ClickStationStep: PointAtLevel(Step, _station!.PopupPoint.Position); break;
            case BuildStationStep: PointAtWidget(Step, _stationPopup!.SpendButton); break;
            case OpenBoxStationStep when _station!.BoxController.Count > 0:
                PointAtLevel(Step, _station.BoxController.Boxes[0].Transform.Position);
                break;
        }
    }

    private void OnStationClick(StationContainer station) => CalculateStep();

    /// <summary>The first station's box was opened.</summary>
    private void OnCreateEntity(StationEntity entity)
    {
        CompleteStep(OpenBoxStationStep);
        HideTutorial();
    }
}
