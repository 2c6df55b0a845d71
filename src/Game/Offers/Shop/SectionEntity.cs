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

/// <summary>The config of a part of a shop's tab.</summary>
public abstract class SectionEntityInfo
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Names this part of the shop's tab in what is saved.</summary>
    [Authored(Optional = true), Guid] public string Id { get; private set; } = "";

    public abstract SectionEntity CreateEntity();
}

/// <summary>A part of a shop's tab, also while the window is closed.</summary>
public abstract class SectionEntity : OwnedPart<SectionController>
{
    public SectionController Section => Owner;

    /// <summary>Whether something waits in this part of the shop's tab.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>Whether the shop should open on this tab.</summary>
    public virtual bool IsPriorityOpen => false;

    /// <summary>Called when the player looks at the shop's tab.</summary>
    public virtual void ActiveSection() { }
}

/// <summary>A part of a shop's tab that can be seen there.</summary>
public interface IUiElementSectionEntity
{
    SectionViewPlacement ViewPlacement { get; }

    /// <summary>Makes the widget of this part of the shop's tab; none when it has no look there.</summary>
    Component? CreateUiElement(Rectangle root);
}
