namespace Farmstead.Levels;

/// <summary>Says how a sequence of levels is run.</summary>
public abstract class LevelProviderCreateImpl
{
    /// <summary>A new one at each request.</summary>
    public abstract LevelProvider CreateProvider { get; }
}

/// <summary>Makes a provider that runs plain levels.</summary>
public sealed class DefaultLevelProviderCreateImpl : LevelProviderCreateImpl
{
    public override LevelProvider CreateProvider => new();
}

/// <summary>Runs the farm's levels.</summary>
public sealed class LocalLevelProviderCreateImpl : LevelProviderCreateImpl
{
    public override LevelProvider CreateProvider => new LocalLevelProvider();
}
