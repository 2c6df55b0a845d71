using System.Collections;
using Farmstead.Audio;
using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// The moment in which the last station of a level is finished: joy runs over all stations, everybody cheers, and the player
/// hears that the road is open. It waits until nothing lies over the level, and comes once.
/// </summary>
public sealed class FinishedLevelFeast : Component, IScreenComponent
{
    private const string Key = "finished_level";

    /// <summary>Seconds in which the player sees the level again before the feast begins.</summary>
    private const float Breath = 0.3f;

    /// <summary>The plate that says what has been done in the level.</summary>
    [Authored] private NewsPlate _plate = null!;

    [Authored] private TextUniversal _levelName = null!;
    [Authored] private TextUniversal _words = null!;

    /// <summary>The text below the level's name when the way on can be paid.</summary>
    [Authored(Text = true)] private string _openText = "";

    /// <summary>The text below the level's name while coins for the way on are missing.</summary>
    [Authored(Text = true)] private string _savingText = "";

    /// <summary>The vibration and the sound with which the feast for the finished level begins.</summary>
    [Authored] private GameImpactInfo _impact = new();

    /// <summary>Felt and heard as the cheering for a finished level comes to each station, higher each time.</summary>
    [Authored] private GameImpactInfo _stationImpact = new();

    /// <summary>Seconds in which the joy runs from the first station to the last.</summary>
    [Authored] private float _seconds = 1.8f;

    /// <summary>Seconds in which the player looks at all finished stations before the plate with the news comes.</summary>
    [Authored] private float _admiration = 1.2f;

    /// <summary>The button to the next level, which hops at the end.</summary>
    [Authored] private Springy _wayOn = null!;

    /// <summary>The joy around the travel button when the level is finished.</summary>
    [Authored] private EffectSpawner _wayOnJoy = null!;

    /// <summary>The effects that throw coloured paper when the feast begins and when it ends.</summary>
    [Authored] private List<EffectSpawner> _papers = [];

    private Level? _level;
    private Routine? _feast;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static GameSequential Queue => LocalGameManager.Instance.GameSequential;

    private bool IsDue => _level is { CanChangeLocation.Value: true, LaunchController.IsComplete: true, IsLevelFinished: false }
        && !_level.SaveData.IsFinishCelebrated;

    public void Show() => _level = (VisualRoot.ShowData as LevelScreenShowInfo)?.Level;

    public void Hide()
    {
        _level = null;
        _feast?.Stop();
        // The news on the screen is about the level that the player is leaving, so it goes, too.
        _plate.End();
        End();
    }

    protected override void OnUpdate()
    {
        if (_feast is not null || !IsDue) return;
        // Popups that wait for the player to close a window come after the feast.
        Queue.IsShowOn.SetValue(Key, true);
        if (ScreensManager.Instance.IsScreenCovered || Queue.BaseLauncher.CurrentSequential.Value is not null) return;
        _feast = StartRoutine(Celebrate(_level!));
    }

    private IEnumerator Celebrate(Level level)
    {
        yield return Wait.Seconds(Breath);
        _impact.Impact();
        ThrowPapers();
        level.CheerAll();
        level.AnimalsController.Rejoice();
        // At the feast for a finished level the stations rejoice one after another, as one reads a page: from top left to
        // bottom right.
        var stations = level.StationsController.Stations
            .OrderByDescending(static station => MathF.Round(station.Transform.Position.Y))
            .ThenBy(static station => station.Transform.Position.X).ToList();
        for (var i = 0; i < stations.Count; i++)
        {
            if (_stationImpact.SfxUnit?.GetExt<AudioClimbExt>() is { } climb) climb.Progress = (float)i / stations.Count;
            _stationImpact.Impact();
            stations[i].Get<StationFeast>()?.Rejoice();
            yield return Wait.Seconds(_seconds / stations.Count);
        }
        // The stations are seen first: the plate lies over some of them.
        yield return Wait.Seconds(_admiration);
        // Whoever knows that the road is open may look at the way on meanwhile.
        while (ScreensManager.Instance.IsScreenCovered) yield return null;
        _levelName.SetText(level.LocalImpl?.Name ?? "", true);
        _words.SetText(level.ChangeLocationReady.Value ? _openText : _savingText, true);
        // Whoever goes to the wardrobe before the sign comes has the whole feast when they are back.
        level.SaveData.IsFinishCelebrated = true;
        _plate.Tell();
        level.CheerAll();
        ThrowPapers();
        if (level.ChangeLocationReady.Value)
        {
            _wayOn.Swell();
            _wayOnJoy.Spawn();
        }
        while (_plate.IsTelling.Value) yield return null;
        End();
    }

    private void ThrowPapers()
    {
        foreach (var spot in _papers) spot.Spawn();
    }

    private void End()
    {
        _feast = null;
        Queue.IsShowOn.SetValue(Key, false);
    }
}
