using System.Buffers;
using System.Security.Cryptography;
using System.Text;

namespace Farmstead.Saving;

/// <summary>The bytes of the save's journal: a checksum, and each record's file name and text.</summary>
internal static class SaveJournal
{
    private static readonly byte[] Extension = Encoding.ASCII.GetBytes(StovanicSaveInfo.FileExt);

    /// <summary>What the names of records consist of.</summary>
    private static readonly SearchValues<byte> NameBytes =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789._"u8);

    public static byte[] Write(IReadOnlyDictionary<string, string> records) =>
        Write(records, new ArrayBufferWriter<byte>()).ToArray();

    /// <summary>Writes the save's journal into a buffer, whose former bytes give way.</summary>
    public static ReadOnlySpan<byte> Write(IReadOnlyDictionary<string, string> records, ArrayBufferWriter<byte> buffer)
    {
        var length = SHA256.HashSizeInBytes
            + records.Sum(static record => BinarySaveFormat.LengthOf(record.Key) + BinarySaveFormat.LengthOf(record.Value));
        buffer.ResetWrittenCount();
        var bytes = buffer.GetSpan(length)[..length];
        var rest = bytes[SHA256.HashSizeInBytes..];
        foreach (var (name, text) in records)
        {
            rest = BinarySaveFormat.Write(name, rest);
            rest = BinarySaveFormat.Write(text, rest);
        }
        SHA256.HashData(bytes[SHA256.HashSizeInBytes..], bytes);
        return bytes;
    }

    /// <summary>The checksum with which the bytes of a save journal begin.</summary>
    public static byte[] ChecksumOf(ReadOnlySpan<byte> bytes) => bytes[..SHA256.HashSizeInBytes].ToArray();

    /// <summary>A checksum of the saved records' texts, which is the same in whatever order they are.</summary>
    public static string FindChecksum(IReadOnlyDictionary<string, string> records)
    {
        var sorted = new OrderedDictionary<string, string>(records.OrderBy(static record => record.Key, StringComparer.Ordinal));
        return Convert.ToBase64String(Write(sorted), 0, SHA256.HashSizeInBytes);
    }

    /// <summary>The texts in the save's journal by file name; nothing when a single bit is not as it was written.</summary>
    public static Dictionary<string, string>? Read(byte[] bytes)
    {
        if (bytes.Length < SHA256.HashSizeInBytes) return null;
        var content = bytes.AsSpan(SHA256.HashSizeInBytes);
        if (!SHA256.HashData(content).AsSpan().SequenceEqual(bytes.AsSpan(0, SHA256.HashSizeInBytes))) return null;
        var records = new Dictionary<string, string>();
        for (var start = SHA256.HashSizeInBytes; start < bytes.Length;)
        {
            var name = BinarySaveFormat.ReadText(bytes, start);
            start += BinarySaveFormat.LengthOf(name);
            start += BinarySaveFormat.LengthOf(records[name] = BinarySaveFormat.ReadText(bytes, start));
        }
        return records;
    }

    /// <summary>
    /// Reads from a damaged journal whatever lies behind a whole name. Nobody knows whether what it tells is true.
    /// </summary>
    public static Dictionary<string, string> ReadDamaged(byte[] bytes)
    {
        var records = new Dictionary<string, string>();
        // The length of a damaged text is damaged, too, so the next name may begin anywhere.
        for (var start = SHA256.HashSizeInBytes; start < bytes.Length; start++)
        {
            if (!StartsWithName(bytes.AsSpan(start))) continue;
            var name = BinarySaveFormat.ReadText(bytes, start);
            start += name.Length;
            records[name] = BinarySaveFormat.ReadText(bytes, start + 1);
        }
        return records;
    }

    private static bool StartsWithName(ReadOnlySpan<byte> bytes)
    {
        var length = bytes[0];
        if (length >= bytes.Length) return false;
        var name = bytes.Slice(1, length);
        return name.EndsWith(Extension) && !name.ContainsAnyExcept(NameBytes);
    }
}
