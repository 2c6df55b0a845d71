namespace Farmstead.Cafe;

/// <summary>To which side a guest turns at its place.</summary>
public enum CounterRotationType
{
    None = 0,
    Left = 1,
    Right = 2,
}

/// <summary>A place for one guest at a counter.</summary>
public sealed class CustomerCounterPoint
{
    public event Action<CustomerCounterPoint>? OnGetPointFree;

    /// <summary>Where the guest stands.</summary>
    [Authored] public Transform CustomerPoint { get; set; } = null!;

    /// <summary>Where the staff stand for it.</summary>
    [Authored] public Transform ServePoint { get; set; } = null!;

    /// <summary>Where its tips lie.</summary>
    [Authored] public TipsPoint? TipsPoint { get; set; }

    [Authored] public CounterRotationType RotationType { get; set; }

    public bool IsGetFree { get; private set; } = true;

    public void SetGetFree(bool value)
    {
        IsGetFree = value;
        if (value) OnGetPointFree?.Invoke(this);
    }
}
