namespace Farmstead.Engine;

public enum AnimatorInputKind
{
    Flag,
    Number,

    /// <summary>An input of an animator that resets itself as soon as it has brought about a change of state.</summary>
    Trigger,
}

/// <summary>
/// A value of an animator that code sets and changes between states wait for. It is written as its value at the start: false or
/// true, a number, or "trigger".
/// </summary>
public sealed class AnimatorInput : IPlainValue
{
    private string _name = "";

    public string Name
    {
        get => _name;
        internal set
        {
            _name = value;
            Id = Animator.IdOf(value);
        }
    }

    /// <summary>The number that stands for the name of an animator's input; see <see cref="Animator.IdOf"/>.</summary>
    public int Id { get; private set; }

    public AnimatorInputKind Kind { get; internal set; }

    /// <summary>The value of an animator's input at the start; a flag counts as 1 or 0.</summary>
    public float Start { get; internal set; }

    public bool TryRead(object value)
    {
        (Kind, Start) = value switch
        {
            bool flag => (AnimatorInputKind.Flag, flag ? 1 : 0),
            double number => (AnimatorInputKind.Number, (float)number),
            _ => (AnimatorInputKind.Trigger, 0),
        };
        return value is bool or double or "trigger";
    }
}
