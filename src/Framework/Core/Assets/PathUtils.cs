namespace Farmstead.Core;

/// <summary>Knows the paths of assets, and the folders of tools.</summary>
public static class PathUtils
{
    /// <summary>A file's path up to its last point; empty without a point, or when that is the first or last sign.</summary>
    public static string RemovePathExtension(string path)
    {
        var point = path.Length < 2 ? -1 : path.LastIndexOf('.', path.Length - 2);
        return point > 0 ? path[..point] : "";
    }

    /// <summary>Makes a folder that does not exist yet.</summary>
    public static void CheckDirectory(string folder) => Directory.CreateDirectory(folder);

    /// <summary>
    /// Deletes a folder with all that is in it, and the ".meta" file beside it. Files that links in the folder lead to stay.
    /// </summary>
    public static void DeleteDirectory(string folder)
    {
        var all = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        // Not every system deletes files that are read-only.
        foreach (var file in Directory.EnumerateFiles(folder, "*", all)) File.SetAttributes(file, FileAttributes.Normal);
        Directory.Delete(folder, recursive: true);
        File.Delete(folder + ".meta");
    }
}
