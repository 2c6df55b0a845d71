using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>A further rule for the income cards.</summary>
[Authored]
public abstract class IdleConfigExt;

/// <summary>A rule for the income cards with a part of its own that lives as long as the cards do.</summary>
public interface ICreateIdleConfigExt
{
    /// <summary>Makes the part of the income cards' rule that lives as long as the cards; a new one each time.</summary>
    IdleControllerExt CreateExt { get; }
}

/// <summary>A part that adds a rule to the income cards, and lasts as long as they do.</summary>
public abstract class IdleControllerExt : OwnedPart<IdleController>
{
    public IdleController Controller => Owner;
}

/// <summary>An extension that has a say in whether an advert may pay for an income card.</summary>
public interface IAdIdleControllerExt
{
    bool CanShow { get; }
}
