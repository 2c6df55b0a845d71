using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Saving;

namespace Farmstead.Levels;

public sealed partial class Level
{
    /// <summary>The player is let in: the widgets within the level appear.</summary>
    public void Launch()
    {
        foreach (var caller in _launchCallers) caller.Caller.Show(this);
    }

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

    protected override void OnUpdate()
    {
        if (_isRunning) Refresh(Clock.Delta);
        base.OnUpdate();
    }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        CompleteListener = new LevelChangeReadyListener(this);
        _readiness.Create(this);
        CollectComponents();
        foreach (var component in _components)
        {
            Classify(component);
            component.Create(this);
        }
        foreach (var caller in _launchCallers) caller.Caller.CheckState(Ui.ScreenComponentCaller.State.Created, this);
        CompleteAllCookingExt = Exts.GetExt<LevelCompleteAllCookingExt>();
    }

    protected override void FinishSetupImpl()
    {
        base.FinishSetupImpl();
        foreach (var component in _components) component.FinishSetup();
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        IsInitialized = false;
        OptimizedPoolUtils.Initialize(_poolConfig);
        _readiness.Initialize();
        foreach (var component in _components) component.PreInitialize();
        _popupController.Initialize(this);
        if (LocalImpl?.OfflineConfig is { } offline)
        {
            OfflineRewardEntity = new OfflineRewardEntity(offline, this);
            OfflineRewardEntity.SetRangeMaxMultiplier(ProfitService.Instance.OfflineDurationMult.Value);
            OfflineRewardEntity.Initialize();
        }
        _questsController.RefreshCurrentQuest();
        foreach (var component in _components) component.Initialize();
        IsInitialized = true;
        BonusManager.Instance.ResetBonus();
        _readiness.Refresh();
    }

    protected override void PreStartLevelImpl()
    {
        base.PreStartLevelImpl();
        LevelMusic = AudioUtils.Play(_levelMusic);
        _isRunning = true;
    }

    protected override void StartLevelImpl()
    {
        base.StartLevelImpl();
        foreach (var component in _components) component.StartLevel();
    }

    protected override void PreFinishImpl(bool isWin)
    {
        base.PreFinishImpl(isWin);
        AudioUtils.Stop(LevelMusic);
        foreach (var component in _components) component.FinishLevel();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var director in _customerControllers) director.OnMaxChanged -= RefreshInvitedGuests;
        _readiness.Dispose();
        OfflineRewardEntity?.Dispose();
        _popupController.Dispose();
        DisposeComponents();
        foreach (var caller in _launchCallers)
            if (caller.Caller.IsInitialized) caller.Caller.Hide();
        StopRoutines();
        Enabled = false;
        OptimizedPoolUtils.Dispose(_poolConfig);
    }

    /// <summary>A part that fails does not stop the others.</summary>
    private void Refresh(float deltaTime)
    {
        for (var i = 0; i < _components.Count; i++)
        {
            try
            {
                _components[i].Refresh(deltaTime);
            }
            catch (Exception failure)
            {
                Report(_components[i], failure);
            }
        }
    }

    /// <summary>A part that fails keeps neither the others nor the player here.</summary>
    private void DisposeComponents()
    {
        foreach (var component in _components)
        {
            try
            {
                component.Dispose();
            }
            catch (Exception failure)
            {
                // That a level which could not be made lacks something is no news.
                if (IsInitialized) Report(component, failure);
            }
        }
    }

    private void Report(IAutoLevelComponent component, Exception failure) => Log.Error(failure, $"{Name}: {component.GetType().Name}");

    /// <summary>First the parts that lie below the level, then those that are written within it.</summary>
    private void CollectComponents()
    {
        Object.GetBelow(_components);
        for (var i = 0; i < _controllersOrdering.Count; i++) _components.SetNewIndex(_controllersOrdering[i], i);
        _components.AddRange([
            _wocController, _questsController, _stationsController, _ordersController, _localCameraController, _animalsController,
            _launchController, _boostersController, _clickListener, _ingameBoost, _ratingController]);
    }

    /// <summary>Remembers the parts that others ask for.</summary>
    private void Classify(IAutoLevelComponent component)
    {
        switch (component)
        {
            case LevelCharactersContainer container: AddContainer(container); break;
            case SuperEmployeeDirector director: SuperEmployeeDirector = director; break;
            case CookZone zone: _cookZones.Add(zone); break;
            case CustomerDirector director:
                director.OnMaxChanged += RefreshInvitedGuests;
                _customerControllers.Add(director);
                break;
        }
    }

    private void AddContainer(LevelCharactersContainer container)
    {
        // The one that holds all others cannot hold itself.
        if (container != _mainContainer) _mainContainer?.AddContainer(container);
        if (container is EmployeeContainer staff) _employees.Add(staff);
    }

    /// <summary>Tells the goals how many more guests come than at first.</summary>
    private void RefreshInvitedGuests()
    {
        var invited = 0;
        foreach (var director in _customerControllers)
            if (director.IsInInviteQuest) invited += director.InvitedCount;
        _questsController.SetProgress<InviteCustomersQuestImpl>(invited);
    }
}
