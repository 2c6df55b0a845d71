namespace Farmstead.Engine;

/// <summary>
/// Where a text stands in its rectangle: one column, one row, joined: "Left, Top". Without a column it is centred, without a row
/// it stands in the middle.
/// </summary>
[Flags]
public enum TextAlign
{
    Center = 0,
    Left = 1,
    Right = 2,

    /// <summary>Stretches all lines but the last of a paragraph to the full width.</summary>
    Justified = 3,

    /// <summary>Stretches every line to the full width.</summary>
    Flush = 4,

    /// <summary>Centres the letters as they are seen, not as they are measured.</summary>
    GeometryCenter = 5,

    Middle = 0,
    Top = 0x10,
    Bottom = 0x20,

    /// <summary>The base line of the text's first line stands on the middle of the text's area.</summary>
    Baseline = 0x30,

    /// <summary>The text is centred by half the height of its small letters.</summary>
    Midline = 0x40,

    /// <summary>Capital letters are centred, as numbers on a button should be.</summary>
    Capline = 0x50,

    Columns = 0x0F,
    Rows = 0xF0,
}
