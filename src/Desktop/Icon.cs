namespace Farmstead.Desktop;

/// <summary>Draws the program's icon into the file that the build takes over.</summary>
internal static class Icon
{
    public static int Run(Request request)
    {
        if (AppIcon.Read(request.ContentFolder) is not { } picture) return 1;
        PictureFile.Write(request.File, file => AppIcon.Write(picture, file));
        return 0;
    }
}
