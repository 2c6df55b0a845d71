namespace Farmstead.Ui;

/// <summary>Everything about a text's colours, to be taken from one and given to others.</summary>
[Authored]
public sealed class TextColorInfo
{
    public Color Color { get; set; } = Color.White;

    /// <summary>
    /// Whether each letter of the text has a colour at each of its corners, in place of one colour for the whole text.
    /// </summary>
    public bool EnableVertexGradient { get; set; }

    public TextGradient ColorGradient { get; set; } = new(Color.White, Color.White, Color.White, Color.White);

    /// <summary>Colours that several texts share; they go before those of this one.</summary>
    public ColorGradientPreset? ColorGradientPreset { get; set; }

    /// <summary>Whether this colour also replaces the colours that are written within the text.</summary>
    public bool OverrideColorTags { get; set; }

    /// <summary>The colour tints small pictures within the text as well.</summary>
    public bool TintAllSprites { get; set; }

    public static TextColorInfo From(Text text) => new()
    {
        Color = text.Color,
        EnableVertexGradient = text.Gradient is not null,
        ColorGradient = text.Gradient ?? new(Color.White, Color.White, Color.White, Color.White),
        OverrideColorTags = text.OverridesTags,
        TintAllSprites = text.TintsSprites,
    };

    public void CopyFrom(TextColorInfo other) =>
        (Color, EnableVertexGradient, ColorGradient, ColorGradientPreset, OverrideColorTags, TintAllSprites)
            = (other.Color, other.EnableVertexGradient, other.ColorGradient, other.ColorGradientPreset,
                other.OverrideColorTags, other.TintAllSprites);

    public void Apply(Text text)
    {
        text.Color = Color;
        text.Gradient = EnableVertexGradient ? ColorGradientPreset?.Colors ?? ColorGradient : null;
        text.OverridesTags = OverrideColorTags;
        text.TintsSprites = TintAllSprites;
    }
}

/// <summary>Colours for the corners of letters, under a name.</summary>
public sealed class ColorGradientPreset : ConfigAsset
{
    [Authored] public TextGradient Colors { get; private set; }
}

public static class TextUtils
{
    /// <summary>Gives a text the colours of another one.</summary>
    public static void CopyColor(Text source, Text target) => TextColorInfo.From(source).Apply(target);
}
