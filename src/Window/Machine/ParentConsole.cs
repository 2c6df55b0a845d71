using System.Runtime.InteropServices;

namespace Farmstead.Window;

/// <summary>
/// Windows gives the published game no console; whoever typed a command into one wants to read the answer there.
/// </summary>
public static partial class ParentConsole
{
    private const int Output = -11;
    private const int Error = -12;
    private const int Parent = -1;

    public static void Join()
    {
        // If the program's output was redirected into a file, it must still go to that file.
        if (OperatingSystem.IsWindows() && GetStdHandle(Output) == 0) AttachConsole(Parent);
    }

    /// <summary>
    /// Joins the console for an error message, wherever the output goes. False when nobody could read it there, as after a start
    /// from a shortcut.
    /// </summary>
    public static bool JoinForError() => !OperatingSystem.IsWindows() || GetStdHandle(Error) != 0 || AttachConsole(Parent);

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int which);

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);
}
