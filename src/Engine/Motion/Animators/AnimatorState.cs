using System.Globalization;

namespace Farmstead.Engine;

/// <summary>
/// A state of an animator's controller, with the changes that lead away from it in the order in which they are tried.
/// </summary>
internal sealed class AnimatorState(string name, AnimationClip clip, List<AnimatorStateBehaviour> behaviours)
{
    public string Name { get; } = name;

    public int Id { get; } = Animator.IdOf(name);

    public AnimationClip Clip { get; } = clip;

    public List<AnimatorChange> Changes { get; } = [];

    public List<AnimatorStateBehaviour> Behaviours { get; } = behaviours;
}

/// <summary>
/// A way from one state of an animator to another. All conditions must hold; without any, the animation must have come to its
/// end.
/// </summary>
internal sealed record AnimatorChange(int Target, AnimatorCondition[] Conditions);

/// <summary>A condition that compares one parameter of an animator with a value.</summary>
internal readonly record struct AnimatorCondition(int Parameter, char Comparison, float Value)
{
    /// <summary>Reads a condition such as "IsMoving", "!IsMoving" or "Speed > 0.1" (also &lt; and =).</summary>
    public static bool TryRead(string text, IReadOnlyList<AnimatorInput> parameters, out AnimatorCondition condition)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var denies = text.StartsWith('!');
        var name = words.Length > 0 ? words[0].TrimStart('!') : "";
        var parameter = -1;
        for (var i = 0; i < parameters.Count; i++)
            if (parameters[i].Name == name) parameter = i;

        condition = new AnimatorCondition(parameter, denies ? '=' : '!', 0);
        if (parameter < 0 || words.Length is not (1 or 3)) return false;
        if (words.Length == 1) return true;
        if (denies || words[1] is not (">" or "<" or "=")) return false;
        if (!float.TryParse(words[2], NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) return false;
        condition = new AnimatorCondition(parameter, words[1][0], value);
        return true;
    }

    public bool Holds(float[] values) => Comparison switch
    {
        '>' => values[Parameter] > Value,
        '<' => values[Parameter] < Value,
        '=' => values[Parameter] == Value,
        _ => values[Parameter] != Value,
    };
}

/// <summary>The clip that an animator plays at a moment, and how far it is.</summary>
/// <param name="Id">See <see cref="Animator.IdOf"/>.</param>
/// <param name="Time">Shares of the length since the start: 2.5 is the middle of the third round.</param>
/// <param name="Length">Seconds.</param>
public readonly record struct AnimatorStateInfo(string Name, int Id, float Time, float Length, float Speed, bool Loops);

/// <summary>Hears when an animator enters and leaves the state that it stands beside in the controller.</summary>
public abstract class AnimatorStateBehaviour
{
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state) { }

    public virtual void OnStateExit(Animator animator, AnimatorStateInfo state) { }
}

/// <summary>A component that is told when an animation of its object reaches a named moment.</summary>
public interface IAnimationEvents
{
    void OnEvent(string eventKey);
}
