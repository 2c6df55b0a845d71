using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Says which parts of a reward's look were given.</summary>
[Flags]
public enum RewardUiInfoSelection
{
    None = 0,
    UiElement = 1,
    MainSprite = 2,
    HasPad = 32,
    PadSprite = 64,
    PadColor = 128,
    Name = 1024,
    TextFormat = 2048,
    Size = 32768,
    Exts = 1073741824,
    All = -1,
}

/// <summary>
/// The look of a thing such as a reward, put together from several looks: what was given first stays, the others fill what is
/// missing.
/// </summary>
public interface IUiInfo
{
    string Tag { get; }

    void SetupFromInfo(IUiInfo? sourceInfo);
}

/// <summary>How a reward looks in some place of the interface. Whatever is left out comes from its general look.</summary>
public sealed class RewardUiInfo : IUiInfo
{
    private const string DefaultFormat = "{0}";

    /// <summary>
    /// The place of the interface where the reward looks like this; see <see cref="RewardUiElementTag"/>. Left out, all places.
    /// </summary>
    [Authored(Words = typeof(RewardUiElementTag))] public string Tag { get; private set; } = "";

    /// <summary>Shows the reward in this place.</summary>
    [Authored, ResourceLink(typeof(RewardView))] private ResourceAssetLink? _uiElement;

    [Authored] public Sprite? Sprite { get; private set; }

    /// <summary>Whether there is no picture here, though the reward's general look has one.</summary>
    [Authored] private bool _isWithoutSprite;

    /// <summary>Whether a coloured pad lies behind the reward's picture.</summary>
    [Authored] private bool? _hasPad;

    [Authored] public Sprite? PadSprite { get; private set; }
    [Authored] private Color? _padColor;
    [Authored(Text = true, Optional = true)] private string? _name;

    /// <summary>The format in which the reward's amount is written.</summary>
    [Authored] private string? _textFormat;

    [Authored] private Vector2? _size;

    /// <summary>Further parts of the reward's look, which only some of its views want to know.</summary>
    [Authored] private List<RewardUiInfoExt> _exts = [];

    public RewardView? UIElement => _uiElement?.GetLoadedAssetAs<RewardView>();

    public bool HasPad => _hasPad ?? false;

    public Color PadColor => _padColor ?? Color.Clear;

    public string Name => _name ?? "";

    public string TextFormat => _textFormat ?? DefaultFormat;

    public Vector2 Size => _size ?? Vector2.Zero;

    /// <summary>Which parts of the look were given by a file or by another look.</summary>
    public RewardUiInfoSelection Selection =>
        Flag(_uiElement, RewardUiInfoSelection.UiElement)
        | Flag(_isWithoutSprite ? this : Sprite, RewardUiInfoSelection.MainSprite)
        | Flag(_hasPad, RewardUiInfoSelection.HasPad)
        | Flag(PadSprite, RewardUiInfoSelection.PadSprite)
        | Flag(_padColor, RewardUiInfoSelection.PadColor)
        | Flag(_name, RewardUiInfoSelection.Name)
        | Flag(_textFormat, RewardUiInfoSelection.TextFormat)
        | Flag(_size, RewardUiInfoSelection.Size)
        | (_exts.Count > 0 ? RewardUiInfoSelection.Exts : RewardUiInfoSelection.None);

    /// <summary>The picture of the reward, where there is room for a pile of it.</summary>
    public Sprite? SpriteFor(double amount) =>
        GetExt<PileRewardUiInfoExt>() is { } pile && amount >= pile.MinValue ? pile.Sprite : Sprite;

    public string NameFor(double amount) => amount == 1 && GetExt<SingleRewardUiInfoExt>() is { } single ? single.Name : Name;

    public bool Selects(RewardUiInfoSelection part) => (Selection & part) != 0;

    public T? GetExt<T>() where T : class => _exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? result) where T : class => _exts.TryGetTElement(out result);

    public void SetupFromInfo(IUiInfo? sourceInfo)
    {
        if (sourceInfo is not RewardUiInfo source) return;
        if (Tag.Length == 0) Tag = source.Tag;
        _uiElement ??= source._uiElement;
        if (!Selects(RewardUiInfoSelection.MainSprite)) (Sprite, _isWithoutSprite) = (source.Sprite, source._isWithoutSprite);
        _hasPad ??= source._hasPad;
        PadSprite ??= source.PadSprite;
        _padColor ??= source._padColor;
        _name ??= source._name;
        _textFormat ??= source._textFormat;
        _size ??= source._size;
        foreach (var ext in source._exts)
            if (!_exts.Exists(own => own.GetType() == ext.GetType())) _exts.Add(ext);
    }

    public override string ToString() =>
        $"Tag:{Tag} Selection:{Selection}\nUi:{UIElement} Sprite:{Sprite?.Name} HasPad:{HasPad} PadSprite:{PadSprite?.Name} "
        + $"PadColor:{PadColor} Name:{Name} TextFormat:{TextFormat} Size:{Size}";

    private static RewardUiInfoSelection Flag(object? given, RewardUiInfoSelection flag) =>
        given is null ? RewardUiInfoSelection.None : flag;
}
