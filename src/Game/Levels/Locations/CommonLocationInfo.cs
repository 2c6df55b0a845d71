using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>A place with its levels in the order of play.</summary>
[Authored]
public sealed class CommonLocationInfo : ISelfChecking
{
    [Authored(Text = true, Optional = true)] public string LocationName { get; set; } = "";

    /// <summary>The location's name in the statistics.</summary>
    public string AnalyticsId { get; set; } = "";

    public Sprite? LocationSprite { get; set; }

    public AmbientMode AmbientMode { get; set; } = AmbientMode.Color;

    public CommonLocationInfoImpl? LocationImpl { get; set; }

    /// <summary>The light from above, or from everywhere.</summary>
    public Color EnvironmentColor { get; set; } = Color.White;

    /// <summary>The light from the sides.</summary>
    public Color EquatorColor { get; set; } = Color.White;

    /// <summary>The light from below.</summary>
    public Color GroundColor { get; set; } = Color.White;

    public float AmbientIntensity { get; set; } = 1;

    public Material? SkyboxMaterial { get; set; }

    public Fog FogConfiguration { get; set; }

    [Authored(Needed = true)] public List<CommonLevelInfo> LevelInfos { get; set; } = [];

    /// <summary>Seen where nothing is drawn.</summary>
    public Color CameraColor { get; set; } = Color.White;

    /// <summary>The location's place among all locations, from 0.</summary>
    public int Index { get; private set; }

    /// <summary>The level at a place of the location; past the last level they begin again.</summary>
    public CommonLevelInfo LevelByIndex(int index) => LevelInfos[LevelInfos.ClampIndexByRemainder(index)];

    public IEnumerable<string> FindMistakes()
    {
        // The road has one piece between two levels: with one too many, the last level would stand off the road's end.
        var pieces = Math.Max(LevelInfos.Count - 1, 1);
        if (LocationImpl is LocalLocationInfoImpl { MapConfig: { } map } && map.Splines.Count != pieces)
            yield return $"{LevelInfos.Count} levels need {pieces} pieces of road, but {map.AssetPath} has {map.Splines.Count}.";
        foreach (var field in FindUnseen())
            yield return $"\"{field}\" changes nothing that is seen: drawn places bring their light with them. A LevelHour gives a level other light.";
    }

    /// <summary>Counts the levels on from a number and returns the last one.</summary>
    internal int Refresh(int number, int index)
    {
        Index = index;
        for (var i = 0; i < LevelInfos.Count; i++) LevelInfos[i].Refresh(++number, i, this);
        return number;
    }

    private IEnumerable<string> FindUnseen()
    {
        if (SkyboxMaterial is not null) yield return "skyboxMaterial";
        if (AmbientMode != AmbientMode.Color) yield return "ambientMode";
        if (EnvironmentColor != Color.White) yield return "environmentColor";
        if (EquatorColor != Color.White) yield return "equatorColor";
        if (GroundColor != Color.White) yield return "groundColor";
        if (AmbientIntensity != 1) yield return "ambientIntensity";
    }
}
