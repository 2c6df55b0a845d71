/*
 * Creates the file at a path and lets the caller's callback fill it; input/output and access
 * failures, the callback's own included, reach the caller as a UsageException naming the path.
 */
namespace Farmstead.Trials;

/// <summary>The file for a picture that somebody asked the program to write.</summary>
public static class PictureFile
{
    public static void Write(string path, Action<Stream> write)
    {
        try
        {
            // A root path has no parent, so nothing is created for it.
            if (Path.GetDirectoryName(Path.GetFullPath(path)) is { } folder) Directory.CreateDirectory(folder);
            using var file = File.Create(path);
            write(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new UsageException(
                $"{path} cannot be written: expected a file in a folder that takes one. {exception.Message}");
        }
    }
}
