using Farmstead.Core;

namespace Farmstead.Offers;

/// <summary>The places on a tab of the shop where an offer can stand.</summary>
public enum SectionViewPlacement
{
    Default = 0,
    Bottom = 1,
    Top = 2,
    Custom1 = 20,
    Custom2 = 21,
    Custom3 = 22,
}

/// <summary>A part of a shop's tab, as it is written in the content.</summary>
public abstract class SectionEntityInfo
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Names the part in what is saved.</summary>
    [Authored(Optional = true), Guid] public string Id { get; private set; } = "";

    public abstract SectionEntity CreateEntity();
}

/// <summary>A part that can be seen on the tab, as it is written in the content.</summary>
public interface IPlacedSectionInfo
{
    SectionViewPlacement ViewPlacement { get; }
}

/// <summary>The part itself, also while the window is closed.</summary>
public abstract class SectionEntity : OwnedPart<SectionController>
{
    public SectionController Section => Owner;

    /// <summary>Whether something waits here.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>Whether the shop should open on this tab.</summary>
    public virtual bool IsPriorityOpen => false;

    /// <summary>Called when the player looks at the shop's tab.</summary>
    public virtual void ActiveSection() { }
}

/// <summary>A part that can be seen on the tab.</summary>
public interface IUiElementSectionEntity
{
    SectionViewPlacement ViewPlacement { get; }

    /// <summary>Makes the part's widget; none when it has no look there.</summary>
    Component? CreateUiElement(Rectangle root);
}
