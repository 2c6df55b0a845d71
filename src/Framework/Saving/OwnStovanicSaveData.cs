using System.Globalization;
using System.Text.Json;

namespace Farmstead.Saving;

/// <summary>Which of two copies of a player's farm goes on from the other one.</summary>
public enum NewerFarm
{
    /// <summary>The farm on this machine is newer than the one in the player's account.</summary>
    Local = 0,

    /// <summary>The farm in the player's account is newer.</summary>
    Account = 1,

    /// <summary>Both farms were played since they parted, or nobody can tell: the player has to choose.</summary>
    Unclear = 2,
}

/// <summary>What the save store knows about the save itself.</summary>
[SaveName("Stovanic.Save.OwnStovanicSaveData")]
public sealed class OwnStovanicSaveData : StovanicSaveData
{
    private static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(5);

    private readonly string _run = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture)[..12];

    /// <summary>The version of the game that last saved; empty when none did.</summary>
    [StovanicSave] public string SaveVersion { get; set; } = "";

    /// <summary>
    /// When the game was last saved, in universal time. There is none when the player has agreed to the account's farm.
    /// </summary>
    [StovanicSave] public DateTime SaveDate { get; set; } = DateTime.MinValue;

    /// <summary>
    /// The player whose save this is. The value stands still while the player's account may hold another farm.
    /// </summary>
    [StovanicSave] public string PlayerId { get; set; } = "";

    /// <summary>The runs of the program in which this farm was played, as <see cref="FarmPast"/> reads them.</summary>
    [StovanicSave] public List<string> Past { get; private set; } = [];

    /// <summary>
    /// Finds out which farm is newer: the copy in the player's account or the one on this machine. Both come as the text of
    /// this record.
    /// </summary>
    public static NewerFarm FindNewer(string? accountText, string? localText, string playerId)
    {
        if (Read(accountText) is not { } account || Read(localText) is not { } local) return NewerFarm.Unclear;
        if (local.SaveDate == DateTime.MinValue) return NewerFarm.Account;
        if (local.PlayerId == playerId && FarmPast.Includes(local.Past, account.Past)) return NewerFarm.Local;
        if (FarmPast.Includes(account.Past, local.Past)) return NewerFarm.Account;
        if (local.PlayerId != playerId) return NewerFarm.Unclear;
        // Older versions of the game saved no history of a farm: there only the dates tell which of two farms is newer.
        var isOlder = account.Past.Count == 0 && account.SaveDate - local.SaveDate <= Tolerance;
        return isOlder ? NewerFarm.Local : NewerFarm.Unclear;
    }

    /// <summary>
    /// Whether the account's farm goes on from the one on this machine, so that nothing is lost when it takes its place.
    /// </summary>
    public static bool IsWithin(string? localText, string? accountText) =>
        Read(localText) is { } local && Read(accountText) is { } account && FarmPast.Includes(account.Past, local.Past);

    /// <summary>When the game in a folder was last saved, for those who must know before it starts.</summary>
    public static DateTime LoadSaveDate(IDisk disk) =>
        LoadSaveDate(
            disk.Read(new StovanicSaveInfo(new OwnStovanicSaveData()).FileName) is { } bytes
                ? BinarySaveFormat.Read(bytes)
                : null);

    /// <summary>The date of the save that this record tells of in its text; the earliest date when it tells none.</summary>
    public static DateTime LoadSaveDate(string? text) => Read(text)?.SaveDate ?? DateTime.MinValue;

    /// <summary>
    /// The record about the save for a farm that is put aside: if that is ever played again, it counts as a farm of its own.
    /// </summary>
    public static string Part(string? text)
    {
        var own = Read(text) ?? new OwnStovanicSaveData();
        own.Past.Clear();
        FarmPast.Add(own.Past, own._run);
        // A player who has agreed to another farm has played this one until now.
        if (own.SaveDate == DateTime.MinValue) own.SaveDate = Clock.UtcNow;
        return new StovanicSaveInfo(own).GetSaveJSON();
    }

    /// <summary>
    /// The record about the save for a farm that takes the place of the played one: it counts as going on from both.
    /// </summary>
    public static string Resume(string? keptText, string? playedText)
    {
        var (kept, played) = (Read(keptText) ?? new OwnStovanicSaveData(), Read(playedText) ?? new OwnStovanicSaveData());
        (kept.Past, kept.PlayerId, kept.SaveDate) = (FarmPast.Join(kept.Past, played.Past), played.PlayerId, played.SaveDate);
        kept.AddSave();
        return new StovanicSaveInfo(kept).GetSaveJSON();
    }

    /// <summary>The farm is about to be saved.</summary>
    public void AddSave()
    {
        FarmPast.Add(Past, _run);
        // A clock that was set back must not make the newer copy of the save look older.
        if (Clock.UtcNow > SaveDate) SaveDate = Clock.UtcNow;
    }

    /// <summary>
    /// Notes in the save that the player goes on with this farm instead of another one, whose history it takes over.
    /// </summary>
    public void Prefer(string? otherText)
    {
        if (Read(otherText) is { } other) Past = FarmPast.Join(Past, other.Past);
    }

    private static OwnStovanicSaveData? Read(string? text)
    {
        var data = new OwnStovanicSaveData();
        try
        {
            if (string.IsNullOrEmpty(text)) return null;
            new StovanicSaveInfo(data).LoadInfo(text);
            return data;
        }
        catch (JsonException)
        {
            // A damaged record is not logged here, since loading it reports that it cannot be read.
            return null;
        }
    }
}
