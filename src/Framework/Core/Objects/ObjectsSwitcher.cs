namespace Farmstead.Core;

/// <summary>Two groups of objects of which one is there while the other is not.</summary>
[Authored]
public sealed class ObjectsSwitcher
{
    /// <summary>The objects that are shown while the switch is on, and hidden while it is off.</summary>
    public List<SceneObject> EnabledObjects { get; set; } = [];

    /// <summary>The objects that are shown while the switch is off, and hidden while it is on.</summary>
    public List<SceneObject> DisabledObjects { get; set; } = [];

    public void SwitchActivity(bool isEnabled)
    {
        Switch(EnabledObjects, isEnabled);
        Switch(DisabledObjects, !isEnabled);
    }

    /// <summary>Switches the objects for "on" and those for "off" together, all on or all off.</summary>
    public void SwitchFullActivity(bool isEnabled)
    {
        Switch(EnabledObjects, isEnabled);
        Switch(DisabledObjects, isEnabled);
    }

    private static void Switch(List<SceneObject> objects, bool isActive)
    {
        for (var i = 0; i < objects.Count; i++) objects[i].Active = isActive;
    }
}
