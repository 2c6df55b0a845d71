namespace Farmstead.Levels;

/// <summary>Makes the provider that runs a sequence of levels.</summary>
public abstract class LevelProviderCreateImpl
{
    /// <summary>Makes a new provider of levels each time that it is asked for.</summary>
    public abstract LevelProvider CreateProvider { get; }
}

/// <summary>Makes the object that runs plain levels, without what the farm's own levels add.</summary>
public sealed class DefaultLevelProviderCreateImpl : LevelProviderCreateImpl
{
    public override LevelProvider CreateProvider => new();
}

/// <summary>Makes a provider that runs the farm's levels.</summary>
public sealed class LocalLevelProviderCreateImpl : LevelProviderCreateImpl
{
    public override LevelProvider CreateProvider => new LocalLevelProvider();
}
