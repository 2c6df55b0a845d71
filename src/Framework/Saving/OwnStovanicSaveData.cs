using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>
/// What the save store knows about the save itself. Date and player stand still while the player's account may hold a newer
/// copy: so the copy with the latest date is never an outdated one, or another player's, that was played on meanwhile.
/// </summary>
[SaveName("Stovanic.Save.OwnStovanicSaveData")]
public sealed class OwnStovanicSaveData : StovanicSaveData
{
    private const int UniversalMoments = 1;

    private static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(5);

    /// <summary>The version of the game that last saved; empty when none did.</summary>
    [StovanicSave] public string SaveVersion { get; set; } = "";

    /// <summary>When the game was last saved, in universal time.</summary>
    [StovanicSave] public DateTime SaveDate { get; set; } = DateTime.MinValue;

    /// <summary>Whose save it is.</summary>
    [StovanicSave] public string PlayerId { get; set; } = "";

    /// <summary>Whether all records hold moments as the clock on the wall showed them.</summary>
    public bool HasLocalMoments => SaveVersionIndex < UniversalMoments;

    protected override int CurrentVersion => UniversalMoments;

    /// <summary>Whether the copy in the player's account is the one to play. Both are this record's text.</summary>
    public static bool IsNewerInCloud(string? cloudText, string? localText, string playerId)
    {
        var local = Read(localText);
        var localDate = local.PlayerId == playerId ? local.SaveDate : DateTime.MinValue;
        return Read(cloudText).SaveDate - localDate > Tolerance;
    }

    /// <summary>When the game in a folder was last saved, for those who must know before it starts.</summary>
    public static DateTime FindSaveDate(IDisk disk) =>
        Read(
            disk.Read(new StovanicSaveInfo(new OwnStovanicSaveData()).FileName) is { } bytes
                ? BinarySaveFormat.Read(bytes)
                : null).SaveDate;

    private static OwnStovanicSaveData Read(string? text)
    {
        var data = new OwnStovanicSaveData();
        try
        {
            if (!string.IsNullOrEmpty(text)) new StovanicSaveInfo(data).LoadInfo(text);
        }
        catch (JsonException)
        {
            // Loading the record tells about it.
        }
        return data;
    }
}
