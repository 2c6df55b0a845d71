namespace Farmstead.Core;

/// <summary>
/// Light that comes with a template: drawings of it that were made beforehand, and the pictures of the template on which they
/// lie. Copies of a template share them.
/// </summary>
public class TemplateLightmapBakeData : Component, ISelfChecking
{
    /// <summary>The pictures that lie in the light.</summary>
    [Authored] private List<RendererInfo> _rendererInfos = [];

    /// <summary>The drawings of light.</summary>
    [Authored] private List<TemplateLightmapDataInfo> _lightmapDatas = [];

    /// <summary>Takes over what was found out about the light of a template that is only now being made.</summary>
    public void Bake(IEnumerable<TemplateLightmapDataInfo> lightmaps, IEnumerable<RendererInfo> pictures)
    {
        _lightmapDatas = [.. lightmaps];
        _rendererInfos = [.. pictures];
        Initialize();
    }

    /// <summary>Brings the light into the scene and lays it on the pictures.</summary>
    public virtual void Initialize()
    {
        if (_rendererInfos.Count == 0) return;
        var look = EngineHost.Current.Drawing.Look;
        var known = look.Lightmaps;
        var lightmaps = known.ToList();
        foreach (var data in _lightmapDatas)
        {
            var index = known.Count - 1;
            while (index >= 0 && known[index].Color != data.Lightmap) index--;
            data.LightmapIndex = index < 0 ? lightmaps.Count : index;
            if (index < 0) lightmaps.Add(new Lightmap(data.Lightmap, data.LightmapDir, data.ShadowMask));
        }
        foreach (var info in _rendererInfos)
            info.Renderer.SetLightmap(_lightmapDatas[info.LightmapIndex].LightmapIndex, info.LightmapOffsetScale);
        look.SetLightmaps(lightmaps, _lightmapDatas.TrueForAll(static data => data.LightmapDir is not null)
            ? LightmapsMode.CombinedDirectional : LightmapsMode.NonDirectional);
    }

    public IEnumerable<string> FindMistakes()
    {
        foreach (var info in _rendererInfos)
            if (info.LightmapIndex < 0 || info.LightmapIndex >= _lightmapDatas.Count)
                yield return $"\"lightmapIndex\" is {info.LightmapIndex}, but there are {_lightmapDatas.Count} drawings of light, counted from 0.";
    }

    protected override void OnCreated() => Initialize();
}

/// <summary>A picture that lies in a painted light.</summary>
public sealed class RendererInfo
{
    [Authored] public Picture Renderer { get; init; } = null!;

    /// <summary>Which of the template's drawings of light lies on the picture, from 0.</summary>
    [Authored] public int LightmapIndex { get; init; }

    /// <summary>
    /// The part of the drawing that lies over the picture, as shares of its size: width and height, then its lower left corner. A
    /// negative width mirrors it.
    /// </summary>
    [Authored] public Vector4 LightmapOffsetScale { get; init; } = new(1, 1, 0, 0);
}

/// <summary>A drawing of light, with what belongs to it.</summary>
public sealed class TemplateLightmapDataInfo
{
    /// <summary>The number that the light has in the scene.</summary>
    public int LightmapIndex { get; internal set; }

    /// <summary>The colours by which those of the pictures are multiplied.</summary>
    [Authored] public Sprite Lightmap { get; private set; } = null!;

    /// <summary>From where the light comes: the redder, the farther to the right; the greener, the higher.</summary>
    [Authored] public Sprite? LightmapDir { get; private set; }

    /// <summary>Where something keeps the light away.</summary>
    [Authored] public Sprite? ShadowMask { get; private set; }
}
