using System.Collections;
using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Greets a boost that begins: a glow that starts at the player's figure and runs over everybody who works here.
/// </summary>
public sealed class LevelIngameBoost : LevelController
{
    /// <summary>How far the glow of a new boost runs through the level, in units a second.</summary>
    [Authored] private float _delaySpeed = 8;

    private Routine? _waveCoroutine;

    /// <summary>Lets the glow of a new boost run over the stations, unless one still runs.</summary>
    public void StartPlayWave()
    {
        if (_waveCoroutine is not { IsDone: false }) _waveCoroutine = Main.StartRoutine(Wave());
    }

    protected override void DisposeImpl() => _waveCoroutine?.Stop();

    private IEnumerator Wave()
    {
        var (player, others) = FindWorkers();
        if (player is null) yield break;
        var start = player.CenterPoint.Position;
        ((EmployeeImpl)player.Impl).PlayActivateBooster();
        var radius = 0f;
        while (others.Count > 0)
        {
            yield return null;
            radius += Clock.Delta * _delaySpeed;
            for (var i = others.Count - 1; i >= 0; i--)
            {
                if (Vector3.Distance(others[i].CenterPoint.Position, start) >= radius) continue;
                ((EmployeeImpl)others[i].Impl).PlayActivateBooster();
                others.RemoveAt(i);
            }
        }
    }

    private (Character? Player, List<Character> Others) FindWorkers()
    {
        Character? player = null;
        var others = new List<Character>();
        foreach (var container in Main.Employees)
        {
            foreach (var character in container.CharactersEnumerable)
            {
                if (character.Impl is not EmployeeImpl) continue;
                if (character.IsPlayer) player = character;
                else others.Add(character);
            }
        }
        return (player, others);
    }
}
