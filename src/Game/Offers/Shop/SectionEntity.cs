using Farmstead.Core;

namespace Farmstead.Offers;

/// <summary>Which of a tab's places something gets.</summary>
public enum SectionViewPlacement
{
    Default = 0,
    Bottom = 1,
    Top = 2,
    Custom1 = 20,
    Custom2 = 21,
    Custom3 = 22,
}

/// <summary>Puts something on a tab of the shop.</summary>
public abstract class SectionEntityInfo
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Names the section in what is saved.</summary>
    [Authored] public string Id { get; private set; } = "";

    public abstract SectionEntity CreateEntity();
}

/// <summary>Something on a tab of the shop, also while the window is closed.</summary>
public abstract class SectionEntity : OwnedPart<SectionController>
{
    public SectionController Section => Owner;

    /// <summary>Whether something waits in this section.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>The shop should open on this tab.</summary>
    public virtual bool IsPriorityOpen => false;

    /// <summary>The player looks at the tab.</summary>
    public virtual void ActiveSection() { }
}

/// <summary>A section that can be seen on its tab.</summary>
public interface IUiElementSectionEntity
{
    SectionViewPlacement ViewPlacement { get; }

    /// <summary>Makes the section's widget; none when it has no look there.</summary>
    Component? CreateUiElement(Rectangle root);
}
