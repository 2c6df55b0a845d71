using System.Buffers;
using System.Security.Cryptography;

namespace Farmstead.Saving;

/// <summary>The bytes of the save's journal: a checksum, and each record's file name and text.</summary>
internal static class SaveJournal
{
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
        return ReadOn(bytes);
    }

    /// <summary>
    /// Reads a damaged journal up to where it cannot be read any more. Nobody knows whether what it tells is true.
    /// </summary>
    public static Dictionary<string, string> ReadOn(byte[] bytes)
    {
        var records = new Dictionary<string, string>();
        if (bytes.Length < SHA256.HashSizeInBytes) return records;
        using var reader = new BinaryReader(new MemoryStream(bytes, SHA256.HashSizeInBytes, bytes.Length - SHA256.HashSizeInBytes));
        try
        {
            while (reader.BaseStream.Position < reader.BaseStream.Length)
            {
                var (name, text) = (reader.ReadString(), reader.ReadString());
                // No file could ever be written under a damaged name.
                if (name.IndexOfAny(Path.GetInvalidFileNameChars()) < 0) records[name] = text;
            }
        }
        catch (Exception exception) when (exception is IOException or FormatException)
        {
            // The save's journal cannot be read from here on, so its other records are lost.
        }
        return records;
    }
}
