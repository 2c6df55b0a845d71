using Farmstead.Levels;

namespace Farmstead.Tests;

/// <summary>Lets the player find features that else come with time.</summary>
internal static class Doors
{
    /// <param name="names">As the files in Levels/Doors are called.</param>
    public static void Open(params ReadOnlySpan<string> names)
    {
        foreach (var name in names) FeatureDoorsManager.Instance.Open(Content.Load<FeatureDoor>("Levels/Doors/" + name)!);
    }

    public static void OpenAll()
    {
        foreach (var door in Content.Load<FeatureDoorsConfig>("Levels/Doors/All")!.Doors) FeatureDoorsManager.Instance.Open(door);
    }
}
