namespace Farmstead.Cafe;

/// <summary>A door that opens for figures that stand in its way.</summary>
public sealed class Door : Component, ITriggerListener
{
    public static readonly int EnteredCountParameter = Animator.IdOf("EnteredCount");

    /// <summary>The animator of the door, which is told how many figures are in the way.</summary>
    [Authored(Own = true)] private Animator? _animator;

    private int _enterCount;

    public int EnterCount
    {
        get => _enterCount;
        private set
        {
            _enterCount = value;
            _animator?.SetInteger(EnteredCountParameter, value);
        }
    }

    public void OnTriggerEntered(BoxCollider other)
    {
        if (other.Object.Layer == Layers.Character) EnterCount++;
    }

    public void OnTriggerLeft(BoxCollider other)
    {
        if (other.Object.Layer == Layers.Character) EnterCount--;
    }
}
