using Farmstead.Skins;

namespace Farmstead.Cafe;

/// <summary>
/// A figure whose clothes are chosen piece by piece. It can also stand in a window, where it is no guest or worker of a level.
/// </summary>
public sealed class ComplexSkeletalCharacterVisual : SkeletalCharacterVisual
{
    /// <summary>The name of the skin to which the pieces of clothing are put together.</summary>
    public const string SkinName = "custom";

    private const string FaceKey = "face";

    /// <summary>What the figure always has on, whatever else it wears.</summary>
    [Authored] private List<string> _initialSkins = [];

    /// <summary>Controllers of any kind that show more of each worn piece than its skin and its objects.</summary>
    [Authored] private List<CharacterSkinControllerBase> _skinControllers = [];

    private readonly Dictionary<string, string> _items = [];
    private readonly Dictionary<string, SkinInfo> _pieces = [];
    private readonly RigSkin _skin = new() { Name = SkinName };

    /// <summary>The skins of all that the figure wears, by the places where it wears them.</summary>
    internal IReadOnlyDictionary<string, string> Worn => _items;

    public override void Initialize()
    {
        base.Initialize();
        foreach (var controller in _skinControllers) controller.Initialize();
        _items.Clear();
        _pieces.Clear();
        Dress();
    }

    public override void Dispose()
    {
        foreach (var controller in _skinControllers) controller.Dispose();
        base.Dispose();
    }

    /// <summary>Puts one piece of clothing on the figure, in place of the one that was worn there.</summary>
    public void SetSkin(SkinSlot slot)
    {
        if (slot.SkinInfo is { ItemSkinName.Length: > 0 } info) _items[slot.Key] = info.ItemSkinName;
        else _items.Remove(slot.Key);
        if (slot.SkinInfo is { } piece) _pieces[slot.Key] = piece;
        else _pieces.Remove(slot.Key);
        if (ObjectSkinController is { } objects && slot.ItemSkinReward is { } reward)
        {
            objects.SetSkin(reward.AttachedSkinType, slot.SkinInfo?.SkinObject);
            objects.SetSkin(slot.SkinInfo?.SkinElements ?? [], true);
        }
        Dress();
    }

    /// <summary>Gives the figure a face, which clothes go over. To be called before they are put on.</summary>
    public void SetFace(string skin)
    {
        _items[FaceKey] = skin;
        Dress();
    }

    /// <summary>Lets the figure play the clip's animation again and again.</summary>
    public void PlayAnimation(AnimationClip clip) => Skeleton.Play(clip.Name, loop: true);

    private void Dress()
    {
        _skin.Clear();
        foreach (var name in _items.Values) AddSkin(name);
        foreach (var name in _initialSkins) AddSkin(name);
        Skeleton.SetSkin(_skin);
        foreach (var controller in _skinControllers)
        {
            controller.ClearSkin();
            foreach (var piece in _pieces.Values) controller.SetSkin(piece, shouldDisableOther: false);
        }
    }

    private void AddSkin(string name)
    {
        if (Skeleton.Rig?.Skins.GetValueOrDefault(name) is { } skin) _skin.Add(skin);
    }
}
