namespace Farmstead.Core;

/// <summary>What the text names.</summary>
public enum ConditionFailValueType
{
    /// <summary>The condition's own value, such as a number.</summary>
    Default = 0,

    /// <summary>The name of what the value stands for, such as a level's.</summary>
    Name = 1,
}

/// <summary>The places where a text can say why a condition fails.</summary>
public static class ConditionFailTag
{
    /// <summary>The text stands beside the element that the condition hides or locks.</summary>
    public const string Default = "Default";

    /// <summary>The text stands in the bubble over a locked button.</summary>
    public const string Bubble = "Bubble";
}

/// <summary>What the text can count.</summary>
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

    /// <summary>The place that the text is for.</summary>
    [Authored] public string Tag { get; set; } = ConditionFailTag.Default;

    /// <summary>What the player reads while the condition fails: {0} is its value. Without a text nothing is shown.</summary>
    [Authored(Text = true)] public string TextFormat { get; set; } = "";

    [Authored] public ConditionFailValueType ValueType { get; set; }

    public string? TextValue { get; private set; }

    public object[]? TextValues { get; private set; }

    /// <summary>The text for a place, else the first one, with the condition's values in it.</summary>
    internal static ConditionFailInfo Find(List<ConditionFailInfo> infos, CommonConditionBase condition, string tag)
    {
        if (infos.Count == 0) return Empty;
        var info = infos[Math.Max(infos.FindIndex(i => i.Tag == tag), 0)];
        return info with { TextValue = condition.FailTextValue(info), TextValues = condition.FailTextValues(info) };
    }
}

/// <summary>Explanations of failure that several conditions share.</summary>
public sealed class ConditionFailInfoConfig : ConfigAsset
{
    [Authored] private List<ConditionFailInfo> _failInfos = [];

    public ConditionFailInfo GetInfo(CommonConditionBase condition, string tag) =>
        ConditionFailInfo.Find(_failInfos, condition, tag);
}
