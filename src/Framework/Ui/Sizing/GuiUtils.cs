using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Changes whole lists of interface parts at once, such as whether they are shown.</summary>
public static class GuiUtils
{
    /// <summary>
    /// Says under a key whether these objects of the interface should be seen. Others may have a say under other keys.
    /// </summary>
    public static void Switch(IReadOnlyList<ComplexTransform> objects, bool isEnabled, string key)
    {
        for (var i = 0; i < objects.Count; i++) objects[i].Activity.SetValue(key, isEnabled);
    }

    public static void ForceRefresh(IReadOnlyList<CustomResizableRect> rects)
    {
        for (var i = 0; i < rects.Count; i++) rects[i].ForceRefresh();
    }
}
