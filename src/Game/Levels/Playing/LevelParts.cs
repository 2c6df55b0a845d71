using Farmstead.Cafe;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// The parts of a level, which always have their turns in the same order. A part that fails keeps neither the others from their
/// turns nor the player from leaving.
/// </summary>
internal sealed class LevelParts
{
    private readonly List<IAutoLevelComponent> _all = [];
    private readonly List<EmployeeContainer> _employees = [];
    private readonly List<CustomerDirector> _customerControllers = [];
    private readonly List<CookZone> _cookZones = [];
    private Level _level = null!;

    public IReadOnlyList<IAutoLevelComponent> All => _all;

    public IReadOnlyList<EmployeeContainer> Employees => _employees;

    public IReadOnlyList<CustomerDirector> CustomerControllers => _customerControllers;

    public IReadOnlyList<CookZone> CookZones => _cookZones;

    public SuperEmployeeDirector? SuperEmployeeDirector { get; private set; }

    /// <summary>Creates the parts of the level, at first those on objects below the level.</summary>
    /// <param name="first">The parts that have their turn before all others.</param>
    /// <param name="written">Those that are written within the level: they come last.</param>
    public void Create(Level level, IReadOnlyList<LevelControllerMB> first, ReadOnlySpan<IAutoLevelComponent> written)
    {
        _level = level;
        level.Object.GetBelow(_all);
        for (var i = 0; i < first.Count; i++) _all.SetNewIndex(first[i], i);
        _all.AddRange(written);
        foreach (var part in _all)
        {
            Classify(part);
            part.Create(level);
        }
    }

    public void Refresh(float deltaTime)
    {
        for (var i = 0; i < _all.Count; i++)
        {
            try
            {
                _all[i].Refresh(deltaTime);
            }
            catch (Exception failure)
            {
                Report(_all[i], failure);
            }
        }
    }

    public void Dispose()
    {
        foreach (var director in _customerControllers) director.OnMaxChanged -= RefreshInvitedGuests;
        foreach (var part in _all)
        {
            try
            {
                part.Dispose();
            }
            catch (Exception failure)
            {
                // When a level could not be made, some of its parts are missing: errors about those parts are no news.
                if (_level.IsInitialized) Report(part, failure);
            }
        }
    }

    private void Report(IAutoLevelComponent part, Exception failure) =>
        Failures.Report(part, failure, $"{_level.Name}: {part.GetType().Name}");

    /// <summary>
    /// Notes a part of the level, such as a group of guests or a zone for cooks, where other code looks for it.
    /// </summary>
    private void Classify(IAutoLevelComponent part)
    {
        switch (part)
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
        // The level's main container of people holds all others, but cannot hold itself.
        if (container != _level.MainContainer) _level.MainContainer?.AddContainer(container);
        if (container is EmployeeContainer staff) _employees.Add(staff);
    }

    /// <summary>Tells the goals how many more guests come than at first.</summary>
    private void RefreshInvitedGuests()
    {
        var invited = 0;
        foreach (var director in _customerControllers)
            if (director.IsInInviteQuest) invited += director.InvitedCount;
        _level.QuestsController.SetProgress<InviteCustomersQuestImpl>(invited);
    }
}
