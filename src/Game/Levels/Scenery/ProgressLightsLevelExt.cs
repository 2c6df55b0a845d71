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

    /// <summary>How many of the level's lights have appeared.</summary>
    public int Count => CountAt(LocalLevel.SaveData.FullProgression.Value);

    /// <summary>How many more levels of the stations light up the next thing.</summary>
    public int LevelsToNext
    {
        get
        {
            var stations = LocalLevel.StationsController;
            var share = (float)Count / Steps;
            return (int)MathF.Ceiling(share * share * stations.SumStationsLevel) - stations.CurrentStationsLevel.Value;
        }
    }

    /// <summary>How many lights come after the first one.</summary>
    private int Steps => _lights.Count - 1;

    protected override void PostInitializeImpl() => this.Follow(LocalLevel.SaveData.FullProgression, Refresh);

    private void Refresh(float progress)
    {
        var count = CountAt(progress);
        for (var i = 0; i < _lights.Count; i++) _lights[i].Active = i < count;
        // Each level fills the goal's bar a little, also where it lights nothing.
        var begun = MathF.Sqrt(progress) * Steps - (count - 1);
        LocalLevel.QuestsController.SetProgress<LightsQuestImpl>(count == 0 ? 0 : count + Math.Min(begun, 0.99));
    }

    /// <summary>The first one comes at once, the last one when all stations are finished.</summary>
    private int CountAt(float progress) => progress <= 0 ? 0 : 1 + (int)(MathF.Sqrt(progress) * Steps);
}
