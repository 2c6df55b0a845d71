namespace Farmstead.Engine;

/// <summary>A style of letters, such as bold or coloured ones, that texts can ask for by its name.</summary>
[Authored]
public sealed class TextStyle
{
    /// <summary>The colour of the letters; none keeps the colour around them.</summary>
    public Color? Color;

    public bool Bold;
}

/// <summary>The named looks that texts use: <c>&lt;style="..."&gt;</c>. They stand in the asset Settings/TextStyles.</summary>
[Choice]
public sealed class TextStyles : ConfigAsset
{
    [Authored] private Dictionary<string, TextStyle> _styles = [];

    internal static LetterStyle Apply(string name, LetterStyle around)
    {
        if (Content.Load<TextStyles>("Settings/TextStyles")?._styles.GetValueOrDefault(name) is { } style)
            return around with { Color = style.Color ?? around.Color, IsBold = around.IsBold || style.Bold };
        Log.Warning($"There is no text style {name} in Settings/TextStyles.");
        return around;
    }
}
