namespace Farmstead.Cafe;

/// <summary>The part of a figure that something is worn on or held with.</summary>
public enum SkinType
{
    None = 0,
    FullBody = 1,
    Hat = 2,
    Eyes = 3,
    Mouth = 4,
    Torso = 5,
    Arms = 6,
    Legs = 7,
    Gloves = 8,
    Cape = 9,
    Face = 10,
    Kit = 11,
    GloveRight = 12,
    GloveLeft = 13,
    UpArmR = 14,
    LowArmR = 15,
    HandR = 16,
    UpArmL = 17,
    LowArmL = 18,
    HandL = 19,
    Head = 20,
    Chest = 21,
    Pelvis = 22,
    UpLegR = 23,
    LowLegR = 24,
    FootR = 25,
    UpLegL = 26,
    LowLegL = 27,
    FootL = 28,
    Cloak = 29,
    BodyKit = 30,
    RootKit = 31,
}

/// <summary>How something looks when a figure wears or holds it. Each kind of controller understands its own kind.</summary>
public abstract class SkinInfo;

/// <summary>A look that consists of objects, such as a hat or a tool.</summary>
public interface IObjectSkinInfo
{
    IReadOnlyList<ObjectSkinElement> ObjectSkinElements { get; }
}

/// <summary>One of the objects, and the part of the figure to which it goes.</summary>
[Authored]
public sealed class ObjectSkinElement
{
    public SkinType Type { get; set; }

    /// <summary>What the figure wears on this part; left out, the part is emptied.</summary>
    public SceneObject? SkinPrefab { get; set; }
}

/// <summary>The objects that show a piece of clothing or a thing in the hand.</summary>
public sealed class ObjectSkinInfo : SkinInfo, IObjectSkinInfo
{
    [Authored] private List<ObjectSkinElement> _skinElements = [];

    public IReadOnlyList<ObjectSkinElement> SkinElements => _skinElements;

    public IReadOnlyList<ObjectSkinElement> ObjectSkinElements => _skinElements;
}

/// <summary>A look that changes how parts of the figure itself are drawn.</summary>
public interface IRendererSkinInfo
{
    IReadOnlyList<RendererSkinElement> RendererSkinElements { get; }
}

/// <summary>How one part of a figure is drawn.</summary>
[Authored]
public sealed class RendererSkinElement
{
    public SkinType Type { get; set; }

    /// <summary>How the part is painted; left out, it keeps its colours.</summary>
    public Material? Material { get; set; }

    /// <summary>Stands with its pivot on the joint of the part; left out, the figure's own picture stays.</summary>
    public Sprite? Picture { get; set; }

    /// <summary>Whether nothing is seen of the part.</summary>
    public bool ShouldDisableRenderer { get; set; }
}

/// <summary>On an object that is worn or held: hears when it is put on and taken off.</summary>
public interface ICreatingSkinObject
{
    void Initialize();

    void Dispose();
}
