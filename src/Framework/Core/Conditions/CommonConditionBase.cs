namespace Farmstead.Core;

/// <summary>A condition: a question about the state of the game, asked anew each time.</summary>
public abstract class CommonConditionBase
{
    /// <summary>Whether the condition's answer is reversed, so that it holds when it otherwise would not.</summary>
    [Authored] public bool IsRevert { get; private set; }

    /// <summary>The texts that the player reads while the condition fails, for each kind of display.</summary>
    [Authored] private List<ConditionFailInfo> _failInfos = [];

    /// <summary>
    /// Texts about failing that several conditions share; they count only where this condition has none of its own.
    /// </summary>
    [Authored] private ConditionFailInfoConfig? _failInfoConfig;

    /// <summary>The object that says when the condition's answer may be another one; none when nobody does.</summary>
    public abstract IConditionController? ConditionController { get; }

    /// <param name="last">Becomes the condition that decided the answer: for a group, the one within it.</param>
    public bool IsSuccess(ref CommonConditionBase? last) => IsSuccessWithLast(ref last) != IsRevert;

    /// <summary>
    /// The text that tells the player why the condition fails. Each place where it can stand may have its own.
    /// </summary>
    public ConditionFailInfo FailInfo(string tag) =>
        _failInfos.Count > 0
            ? ConditionFailInfo.Find(_failInfos, this, tag)
            : _failInfoConfig?.GetInfo(this, tag) ?? ConditionFailInfo.Empty;

    /// <summary>The value for the "{0}" in the text of a failed condition.</summary>
    public virtual string FailTextValue(in ConditionFailInfo info) => "";

    /// <summary>Values for "{0}", "{1}" and so on in the text of a failed condition, in place of the single one.</summary>
    public virtual object[]? FailTextValues(in ConditionFailInfo info) => null;

    protected abstract bool IsSuccessWithLast(ref CommonConditionBase? last);
}

/// <summary>A condition that consists of no others.</summary>
public abstract class OneCommonConditionBase : CommonConditionBase
{
    protected abstract bool IsSuccessImpl { get; }

    protected sealed override bool IsSuccessWithLast(ref CommonConditionBase? last)
    {
        last = this;
        return IsSuccessImpl;
    }
}
