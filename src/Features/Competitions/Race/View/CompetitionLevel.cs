using System.Globalization;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Shows the lanes of a race. What is seen decides who is before whom: a boat that passes another takes its medal.
/// </summary>
public sealed class CompetitionLevel : Component
{
    /// <summary>The lanes of the race, the player's first.</summary>
    [Authored] private List<Road> _roads = [];

    /// <summary>The medals of the race, one for each place.</summary>
    [Authored] private List<Sprite> _medals = [];

    /// <summary>
    /// The marks along the race, from the start to the target: each says how much of the race's currency leads up to it.
    /// </summary>
    [Authored] private List<TextUniversal> _marks = [];

    /// <summary>Plays how the race begins.</summary>
    [Authored] private SearchComponent _search = null!;

    [Authored] private GameImpactInfo _overtakes = new();
    [Authored] private GameImpactInfo _isOvertaken = new();

    private readonly List<int> _places = [];
    private readonly List<Road> _used = [];
    private Competition? _race;
    private DummyMember? _standIn;

    public IReadOnlyList<Road> Roads => _roads;

    public Road PlayerRoad => _roads[0];

    /// <summary>
    /// The player's place in the race, from 0, as soon as the boats show it; -1 until the player's first fish is seen. Boats
    /// that are on their way to where the catch has brought them pass each other without meaning it.
    /// </summary>
    public ChangeableValue<int> ShownPlace { get; } = new(-1);

    /// <summary>Fills the lanes with the members of a race. Lanes for which there is nobody stay empty.</summary>
    /// <param name="standIn">Sits in the lanes of the rivals until they have come to the race.</param>
    public void Initialize(Competition race, DummyMember? standIn = null)
    {
        (_race, _standIn) = (race, standIn);
        _places.Clear();
        _used.Clear();
        for (var i = 0; i < _roads.Count; i++)
        {
            _roads[i].Object.Active = i < race.Members.Count;
            if (i >= race.Members.Count) continue;
            _used.Add(_roads[i]);
            _roads[i].Initialize(i > 0 && standIn is not null ? standIn : race.Members[i]);
        }
        for (var i = 0; i < _marks.Count; i++)
            _marks[i].SetText((race.Info.TargetValue * (i + 1) / _marks.Count).ToString(CultureInfo.InvariantCulture), false);
        _search.Initialize();
        RefreshPlaces();
        RefreshShownPlace();
    }

    public void Clear()
    {
        _search.Dispose();
        _race = null;
        foreach (var road in _roads) road.Clear();
    }

    /// <summary>
    /// Plays the part of the race's start that the player has still to see. Whoever closes the window on the way finds
    /// everybody there later.
    /// </summary>
    public void PlayStart(Action? callback = null) => _search.Play(_race!, _used, _standIn is not null, callback);

    protected override void OnUpdate()
    {
        if (_race is null) return;
        RefreshPlaces();
        if (_race.SortedMembers[_places[0]].IsPlayer) RefreshShownPlace();
    }

    /// <summary>Hides the medals before the first fish of the race: nobody has a place yet.</summary>
    private void RefreshPlaces()
    {
        var hasBegun = false;
        foreach (var road in _used) hasBegun |= road.ShownCount > 0;
        foreach (var road in _used) road.SwitchMedal(hasBegun);
        for (var i = 0; i < _used.Count; i++)
        {
            var place = 0;
            for (var j = 0; j < _used.Count; j++)
                if (IsBefore(j, i)) place++;
            if (i < _places.Count && place == _places[i]) continue;
            ShowPlace(i, place);
        }
    }

    private void RefreshShownPlace() => ShownPlace.Value = PlayerRoad.ShownCount > 0 ? _places[0] : -1;

    /// <summary>
    /// Whether one lane of the race is before another. Of members who are equally far the first lane comes first, but a player
    /// who has caught nothing comes last.
    /// </summary>
    private bool IsBefore(int road, int other)
    {
        var (shown, otherShown) = (_used[road].ShownCount, _used[other].ShownCount);
        if (shown != otherShown) return shown > otherShown;
        return shown > 0 ? road < other : road != 0 && (other == 0 || road < other);
    }

    private void ShowPlace(int road, int place)
    {
        var isNew = road == _places.Count;
        bool? isBetter = isNew ? null : place < _places[road];
        if (isNew) _places.Add(place);
        else _places[road] = place;
        _used[road].ShowPlace(place, _medals.GetElementSafeByIndex(place, takeNearest: true), isBetter);
        if (road == 0 && isBetter is { } hasOvertaken) (hasOvertaken ? _overtakes : _isOvertaken).Impact();
    }
}
