using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Changes to whole lists of interface parts.</summary>
public static class GuiUtils
{
    /// <summary>Votes under the key on whether these objects of the interface are there.</summary>
    public static void Switch(IReadOnlyList<ComplexTransform> objects, bool isEnabled, string key)
    {
        for (var i = 0; i < objects.Count; i++) objects[i].Activity.SetValue(key, isEnabled);
    }

    public static void ForceRefresh(IReadOnlyList<CustomResizableRect> rects)
    {
        for (var i = 0; i < rects.Count; i++) rects[i].ForceRefresh();
    }
}
