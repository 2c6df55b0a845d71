namespace Farmstead.Core;

/// <summary>How several yes-or-no votes are joined to one answer: all must say yes (And), or one is enough (Or).</summary>
public enum BoolValuesListType
{
    None = 0,
    And = 1,
    Or = 2,
}

/// <summary>
/// The votes of several owners on one yes-or-no question, each under a key. Owners vote with <see
/// cref="ValuesList{T}.SetValue"/> and may leave their vote in place.
/// </summary>
public abstract class BoolValuesList : ValuesList<bool>
{
    protected BoolValuesList(bool defaultValue) => Default = Result = defaultValue;

    public bool Result { get; private set; }

    /// <summary>The key of the vote that first turned the result of all votes to false; empty when none did.</summary>
    public string FailKey { get; private set; } = "";

    protected override bool Default { get; }

    protected override void ApplyChanged()
    {
        FailKey = "";
        Result = Default;
        for (var i = 0; i < Values.Count; i++)
        {
            Result = MergeValues(Result, Values[i]);
            if (!Result && FailKey.Length == 0) FailKey = GetKeyByIndex(i);
        }
    }
}

/// <summary>A yes or no that several owners decide together: it is yes as long as none of them objects.</summary>
public sealed class AndBoolValuesList() : BoolValuesList(true)
{
    protected override bool MergeValues(bool value1, bool value2) => value1 && value2;
}

/// <summary>A yes or no on which several owners vote by key: it is yes as long as any of them says yes.</summary>
public sealed class OrBoolValuesList() : BoolValuesList(false)
{
    protected override bool MergeValues(bool value1, bool value2) => value1 || value2;
}
