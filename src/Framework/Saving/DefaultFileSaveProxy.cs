using System.Text;

namespace Farmstead.Saving;

/// <summary>
/// Writes each record as plain text into a file of its own, for whoever wants to read what the player has. The game plays from
/// the files of <see cref="BinaryFileSaveProxy"/> and never reads these.
/// </summary>
internal sealed class DefaultFileSaveProxy : ISaveProxy
{
    /// <summary>
    /// The end of these files. The one of the records stands before it, so that they go with all others when the account is
    /// deleted.
    /// </summary>
    private const string TextExt = ".json";

    private readonly Dictionary<string, string> _texts = [];

    public SaveType SaveType => SaveType.FileSystem;

    public void SaveInfo(string text, StovanicSaveInfo info) => _texts[NameOf(info)] = text;

    public Task SaveFinishAsync()
    {
        var (disk, texts) = (Disk, _texts.ToArray());
        _texts.Clear();
        return DiskWork.Run(() =>
        {
            foreach (var (name, text) in texts) disk.Replace(name, Encoding.UTF8.GetBytes(text));
        });
    }

    public Task<string?> Load(StovanicSaveInfo info) =>
        Task.FromResult(Disk.Read(NameOf(info)) is { } bytes ? Encoding.UTF8.GetString(bytes) : null);

    public Task DeleteAll()
    {
        var disk = Disk;
        return DiskWork.RunOrFail(() =>
        {
            foreach (var name in disk.List().Where(static n => n.EndsWith(StovanicSaveInfo.FileExt + TextExt, StringComparison.Ordinal)))
                disk.Delete(name);
        });
    }

    private static string NameOf(StovanicSaveInfo info) => info.FileName + TextExt;
}
