namespace Farmstead.Saving;

/// <summary>Goes on where a file of the save cannot be read, or is damaged.</summary>
internal static class DamagedFiles
{
    /// <summary>Ends the names of files that were put aside.</summary>
    public const string Ending = ".broken";

    /// <summary>Reads a file: nothing when there is none; no bytes when there is one that the machine cannot read.</summary>
    /// <param name="count">How many of the file's first bytes are needed; all of them without it.</param>
    public static bool TryRead(this IDisk disk, string name, out byte[]? bytes, int? count = null)
    {
        try
        {
            bytes = count is { } few ? disk.ReadStart(name, few) : disk.Read(name);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, $"{StovanicSave.Tag}{name} cannot be read");
            bytes = [];
            return false;
        }
    }

    /// <summary>Renames a damaged file, for whoever can mend it.</summary>
    public static void KeepBroken(this IDisk disk, string name)
    {
        var kept = disk.FindFreeName(name + Ending);
        try
        {
            disk.Rename(name, kept);
            Log.Error($"{StovanicSave.Tag}{name} is damaged. It is kept as {kept}.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The game can be played without a copy of the damaged file.
            Log.Error(failure, $"{StovanicSave.Tag}{name} is damaged and cannot be kept");
        }
    }
}
