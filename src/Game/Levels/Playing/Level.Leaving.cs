using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Levels;

// When the player may go on to the next level, and what is done before.
public sealed partial class Level
{
    /// <summary>
    /// Gives up what the level remembers, so that the next one begins anew. From now on the level runs on what it holds itself.
    /// </summary>
    public void PrepareForTransfer(LocationChangeType changeType)
    {
        IsSaveAvailable = false;
        var next = new LevelSaveData();
        (next.Manager.LevelChangeType, next.Manager.ChangeState) = (changeType, LocationChangeState.All);
        StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = next;
        StovanicSave.Instance.GetData<LevelExtensionSaveData>()!.CanShowTopUi.Value = true;
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
    }

    private void FollowReadiness()
    {
        CanChangeLocation.Value = false;
        this.Hear(HasAnyStation, OnAnyStationChanged);
        this.Hear(_stationsController.NotMaxCount, OnNotMaxChanged);
        this.Hear(CanChangeLocation, OnCanChangeLocation);
        this.Hear(GoNextLocationPrice, OnGoNextPriceChanged);
        if (_setup.GoNextLocationSpend.Settings is { } settings) settings.Implementation.OnSpendImplRefresh += RefreshReadiness;
    }

    private void LeaveReadiness()
    {
        if (_setup.GoNextLocationSpend.Settings is { } settings) settings.Implementation.OnSpendImplRefresh -= RefreshReadiness;
    }

    private void OnAnyStationChanged(bool hasAny) => LevelsManager.Instance.InvokeRefreshCondition();

    private void OnNotMaxChanged(int count) => CanChangeLocation.Value = count == 0;

    private void OnCanChangeLocation(bool canChange) => RefreshReadiness();

    private void OnGoNextPriceChanged(double price)
    {
        _setup.GoNextLocationSpend.Value = price;
        RefreshReadiness();
    }

    private void RefreshReadiness() => ChangeLocationReady.Value = CanChangeLocation.Value && _setup.GoNextLocationSpend.CanSpend;
}
