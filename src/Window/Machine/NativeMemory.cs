using System.Runtime.InteropServices;

namespace Farmstead.Window;

/// <summary>Keeps the memory that the garbage collector does not look after from growing with every level.</summary>
internal static partial class NativeMemory
{
    private const int MmapThreshold = -3;
    private const int PictureBytes = 64 * 1024;

    /// <summary>
    /// Linux's C library learns from the first freed picture to keep big blocks of memory on its heap, where small ones in
    /// between keep them from being given back. A fixed bound gives each picture's memory back to the system at once.
    /// </summary>
    public static void ReturnPictures()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(MmapThreshold, PictureBytes);
        }
        catch (TypeLoadException)
        {
            // Systems with another C library lack this option, and return big blocks of memory by themselves.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
