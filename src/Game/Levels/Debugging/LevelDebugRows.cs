using Farmstead.DebugMenu;

namespace Farmstead.Levels;

/// <summary>Debug buttons that finish levels, play them and tell about them.</summary>
public sealed class LevelDebugRows : DebugRows
{
    /// <summary>The automatic player, which plays while its switch is on.</summary>
    [Authored] private AutoPlayLevelExt _player = new();

    public override IEnumerable<ElementBase> Create()
    {
        yield return new ButtonElement("Complete Level", static () => Level.Current?.Complete());
        yield return new ButtonElement(
            "Complete tutorials",
            static () => (LevelsManager.Instance.MainProvider as LocalLevelProvider)?.TutorialController?.CompleteAll());
        yield return new ToggleElement("Play by itself", SwitchPlayer, false);
        yield return new ButtonElement("Begin the level again", static () => BeginAgain().Forget());
        yield return new ButtonElement("Log income", static () => Level.Current?.PrintIncome());
        yield return new ButtonElement("Log playing time", static () => Level.Current?.PrintGameTime());
    }

    /// <summary>Begins the level again, without anything built or earned.</summary>
    private static Task BeginAgain() =>
        Level.Current is { LevelInfo: { } level, LocationInfo: { } location } ? LevelDebugging.GoTo(level, location) : Task.CompletedTask;

    /// <summary>The automatic player goes on in the next levels.</summary>
    private void SwitchPlayer(bool isOn)
    {
        LevelsManager.Instance.OnLevelCreated -= AddPlayer;
        if (isOn)
        {
            LevelsManager.Instance.OnLevelCreated += AddPlayer;
            AddPlayer(Level.Current);
        }
        else Level.Current?.Exts.RemoveExt(_player);
    }

    private void AddPlayer(CommonLevel? level)
    {
        if (level is Level farm && !farm.Exts.Contains(_player)) farm.Exts.AddExt(_player);
    }
}
