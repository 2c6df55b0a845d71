namespace Farmstead.Offers;

/// <summary>How a slice of a wheel of fortune looks.</summary>
public abstract class BaseWheelSlice<T> : Component where T : BaseWheelSliceConfiguration
{
    public virtual void Initialize(T configuration, int index) { }
}
