namespace Farmstead.Engine;

public enum AnimatorParameterKind
{
    Flag,
    Number,

    /// <summary>A flag that the change which waits for it takes back.</summary>
    Trigger,
}

/// <summary>A value of an animator that code sets and changes between states wait for.</summary>
public sealed class AnimatorParameter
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

    /// <summary>See <see cref="Animator.IdOf"/>.</summary>
    public int Id { get; private set; }

    public AnimatorParameterKind Kind { get; internal init; }

    /// <summary>The value at the start; a flag counts as 1 or 0.</summary>
    public float Start { get; internal init; }
}
