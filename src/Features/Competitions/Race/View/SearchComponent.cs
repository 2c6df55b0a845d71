using System.Collections;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Plays how a race begins, once for each race: the rivals come one after another, and then everybody sets off.
/// </summary>
public sealed class SearchComponent : Component
{
    /// <summary>What is shown while the rivals arrive for the race.</summary>
    [Authored] private SwitchableUiElementBase _searchingSwitcher = null!;

    /// <summary>Plays when everybody sets off.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _finishSearchAnimation = new();

    /// <summary>Seconds until the first rival comes to the start of the race.</summary>
    [Authored] private float _startSearchDuration = 0.8f;

    /// <summary>Seconds until the next rival arrives for the race.</summary>
    [Authored] private MinMaxFloat _memberSearchDuration = new(0.4f, 0.9f);

    /// <summary>
    /// Seconds from the race's start signal until the boats move, and from the last rival's arrival to that signal.
    /// </summary>
    [Authored] private float _finishDelay = 0.8f;

    [Authored] private GameImpactInfo _arrives = new();

    private Routine? _playing;

    public void Initialize()
    {
        _searchingSwitcher.SwitchActivity(false);
        _finishSearchAnimation.ForceHide();
    }

    public void Dispose() => _playing?.Stop();

    /// <param name="roads">The lanes of the race, the player's first.</param>
    /// <param name="areTaken">Whether somebody sits in the lanes of the rivals who makes way for them.</param>
    public void Play(Competition race, IReadOnlyList<Road> roads, bool areTaken, Action? callback) =>
        _playing = StartRoutine(Begin(race, roads, areTaken, callback));

    protected override void OnCreated() => _finishSearchAnimation.Create();

    private IEnumerator Begin(Competition race, IReadOnlyList<Road> roads, bool areTaken, Action? callback)
    {
        foreach (var road in roads) road.IsWaiting = true;
        if (Take(race.SaveData, CompetitionVisualSetups.Searching)) yield return Search(race, roads, areTaken);
        if (race.IsStarted && Take(race.SaveData, CompetitionVisualSetups.Start))
        {
            _finishSearchAnimation.Show(_finishSearchAnimation.HideSilent);
            yield return Wait.Seconds(_finishDelay);
        }
        foreach (var road in roads) road.IsWaiting = false;
        callback?.Invoke();
    }

    private IEnumerator Search(Competition race, IReadOnlyList<Road> roads, bool areTaken)
    {
        for (var i = 1; i < roads.Count; i++) roads[i].SwitchVisualActivity(areTaken);
        _searchingSwitcher.SwitchActivity(true);
        yield return Wait.Seconds(_startSearchDuration);
        for (var i = 1; i < roads.Count; i++)
        {
            yield return Wait.Seconds(_memberSearchDuration.RandomValue);
            if (areTaken) roads[i].Initialize(race.Members[i], isWaiting: true);
            roads[i].Arrive();
            _arrives.Impact();
        }
        if (areTaken) yield return Wait.Seconds(_finishDelay);
        _searchingSwitcher.SwitchActivity(false);
    }

    /// <summary>Whether a scene of the race has still to be shown. It counts as shown from now on.</summary>
    private static bool Take(CompetitionSave saved, CompetitionVisualSetups scene)
    {
        var isNew = saved.VisualSetups.HasFlag(scene);
        saved.VisualSetups &= ~scene;
        return isNew;
    }
}
