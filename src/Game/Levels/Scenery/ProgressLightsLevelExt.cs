using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// Lights up one thing of the level after the other while the stations get on, the first ones soon. When they are finished,
/// everything shines.
/// </summary>
public sealed class ProgressLightsLevelExt : LocalLevelExt
{
    /// <summary>The level's lights, in the order in which they appear.</summary>
    [Authored] private List<SceneObject> _lights = [];

    protected override void PostInitializeImpl() => this.Follow(LocalLevel.SaveData.FullProgression, Refresh);

    private void Refresh(float progress)
    {
        var count = (int)MathF.Ceiling(MathF.Sqrt(progress) * _lights.Count);
        for (var i = 0; i < _lights.Count; i++) _lights[i].Active = i < count;
        LocalLevel.QuestsController.SetProgress<LightsQuestImpl>(count);
    }
}
