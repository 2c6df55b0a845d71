/*
 * Carries a level's components through their lifetime by running over one shared list,
 * `_components`, in each phase. `CreateImpl` gathers, orders and sorts them by kind; the later
 * overrides pass on set-up, initialization, start, finish and disposal in the order of that list.
 * `PreStartLevelImpl` sets `_isRunning`, and from then on `OnUpdate` refreshes them with the
 * frame's time. The launch callers are widgets told of creation, shown by `Launch` and hidden on
 * disposal.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Service;
using Stovanic.Audio;

namespace Farmstead.Levels;

public sealed partial class Level
{
    /// <summary>The player is let in: the widgets within the level appear.</summary>
    public void Launch()
    {
        foreach (var caller in _launchCallers) caller.Caller.Show(this);
    }

    protected override void OnUpdate()
    {
        if (_isRunning) Refresh(Clock.Delta);
        base.OnUpdate();
    }

    /// <summary>
    /// Unlike `OnUpdate`, this does not ask `_isRunning`, so the camera is refreshed before the
    /// level starts too.
    /// </summary>
    protected override void OnLateUpdate() => _localCameraController.Refresh(Clock.Delta);

    protected override void CreateImpl()
    {
        base.CreateImpl();
        CompleteListener = new LevelChangeReadyListener(this);
        CollectComponents();
        // Each component is classified just before its own `Create`, so it cannot yet find those
        // further down the list in `_employees` or `_cookZones`.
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
        CanChangeLocation.Value = false;
        // Two passes: every `PreInitialize` is over, and popups, offline reward and quest are
        // ready, before the first `Initialize` runs.
        foreach (var component in _components) component.PreInitialize();
        _popupController.Initialize(this);
        OfflineRewardEntity = new OfflineRewardEntity(LocalImpl?.OfflineConfig);
        OfflineRewardEntity.Initialize();
        _questsController.RefreshCurrentQuest();
        foreach (var component in _components) component.Initialize();
        IsInitialized = true;
        // Written after the flag, so code that reads `IsInitialized` at this moment finds true.
        GoNextLocationPrice.Value = _setup.GoNextLocationPrice;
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
        OfflineRewardEntity.Dispose();
        _popupController.Dispose();
        foreach (var component in _components) component.Dispose();
        foreach (var caller in _launchCallers)
            if (caller.Caller.IsInitialized) caller.Caller.Hide();
        StopRoutines();
        Enabled = false;
        // Comes last, when components, popups and widgets have been let go; takes the same config
        // as `OptimizedPoolUtils.Initialize`.
        OptimizedPoolUtils.Dispose(_poolConfig);
    }

    private void Refresh(float deltaTime)
    {
        // Goes by index because a `foreach` would throw if a component's refresh added to the
        // list.
        for (var i = 0; i < _components.Count; i++) _components[i].Refresh(deltaTime);
    }

    /// <summary>First the parts that lie below the level, then those that are written within it.</summary>
    private void CollectComponents()
    {
        Object.GetBelow(_components);
        // Rising `i` leaves the places already given alone: with the ordering A, B, a list C, B, A
        // becomes A, B, C.
        for (var i = 0; i < _controllersOrdering.Count; i++) _components.SetNewIndex(_controllersOrdering[i], i);
        // Appended after the ordering, so these come last in each pass, whatever
        // `_controllersOrdering` says.
        _components.AddRange([
            _wocController, _questsController, _stationsController, _ordersController, _localCameraController, _animalsController,
            _launchController, _boostersController, _festivalBuilding, _clickListener, _ingameBoost, _ratingController]);
    }

    private void Classify(IAutoLevelComponent component)
    {
        // Employee containers, cook zones and customer directors add up in lists, while a second
        // director of the other kinds replaces the first.
        switch (component)
        {
            case EmployeeContainer container: _employees.Add(container); break;
            case SuperEmployeeDirector director: SuperEmployeeDirector = director; break;
            case InvestorDirector director: InvestorDirector = director; break;
            case VipDirector director: VipDirector = director; break;
            case CookZone zone: _cookZones.Add(zone); break;
            case CustomerDirector director: _customerControllers.Add(director); break;
        }
    }
}
