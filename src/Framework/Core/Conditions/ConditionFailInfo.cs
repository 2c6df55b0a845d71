namespace Farmstead.Core;

/// <summary>The kind of value that a condition puts into a text.</summary>
public enum ConditionFailValueType
{
    /// <summary>The value itself, such as a number.</summary>
    Default = 0,

    /// <summary>The name of what it stands for, such as a level's.</summary>
    Name = 1,
}

/// <summary>The displays that explain a condition.</summary>
public static class ConditionFailTag
{
    /// <summary>The text stands beside the element that the condition hides or locks.</summary>
    public const string Default = "Default";

    /// <summary>The text in the bubble over a locked button.</summary>
    public const string Bubble = "Bubble";
}

/// <summary>The kinds of things that an element that explains a condition counts.</summary>
public static class ConditionUiTypes
{
    public const string None = "None";
    public const string WinsCount = "WinsCount";
    public const string BattlesCount = "BattlesCount";
}

/// <summary>Explains to the player why a condition fails.</summary>
public record struct ConditionFailInfo()
{
    public static readonly ConditionFailInfo Empty = new() { Tag = "" };

    /// <summary>The display that the text is for.</summary>
    [Authored] public string Tag { get; set; } = ConditionFailTag.Default;

    /// <summary>The explanation, which may hold "{0}" for the condition's value. Without a text nothing is shown.</summary>
    [Authored(Text = true)] public string TextFormat { get; set; } = "";

    [Authored] public ConditionFailValueType ValueType { get; set; }

    public string? TextValue { get; private set; }

    public object[]? TextValues { get; private set; }

    /// <summary>The text for a display, else the first one, with the condition's values in it.</summary>
    internal static ConditionFailInfo Find(List<ConditionFailInfo> infos, CommonConditionBase condition, string tag)
    {
        if (infos.Count == 0) return Empty;
        var info = infos[Math.Max(infos.FindIndex(i => i.Tag == tag), 0)];
        return info with { TextValue = condition.FailTextValue(info), TextValues = condition.FailTextValues(info) };
    }
}

/// <summary>Explanations that several conditions share.</summary>
public sealed class ConditionFailInfoConfig : ConfigAsset
{
    [Authored] private List<ConditionFailInfo> _failInfos = [];

    public ConditionFailInfo GetInfo(CommonConditionBase condition, string tag) =>
        ConditionFailInfo.Find(_failInfos, condition, tag);
}
