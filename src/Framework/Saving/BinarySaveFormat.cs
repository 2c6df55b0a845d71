using System.Buffers;
using System.Security.Cryptography;
using System.Text;

namespace Farmstead.Saving;

/// <summary>
/// The bytes of a save file: the length of the text, seven bits a byte, the text itself, and a checksum of both, which older
/// versions neither wrote nor read.
/// </summary>
public static class BinarySaveFormat
{
    private const byte HeaderRecord = 0;
    private const byte TextRecord = 6;
    private const int HeaderLength = 17;
    private const int SevenBits = 0x7F;

    public static byte[] Write(string text) => Write(text, new ArrayBufferWriter<byte>()).ToArray();

    /// <summary>Writes a save file into a buffer, whose former bytes give way.</summary>
    internal static ReadOnlySpan<byte> Write(ReadOnlySpan<char> text, ArrayBufferWriter<byte> buffer)
    {
        var length = LengthOf(text);
        buffer.ResetWrittenCount();
        var bytes = buffer.GetSpan(length + SHA256.HashSizeInBytes)[..(length + SHA256.HashSizeInBytes)];
        var checksum = Write(text, bytes);
        SHA256.HashData(bytes[..length], checksum);
        return bytes;
    }

    /// <summary>
    /// Writes a text into the bytes of a save file and returns the bytes behind it, which are still free. A <see
    /// cref="BinaryWriter"/> would borrow memory for it, which the runtime then keeps for each thread that has ever saved.
    /// </summary>
    internal static Span<byte> Write(ReadOnlySpan<char> text, Span<byte> target)
    {
        var length = Encoding.UTF8.GetByteCount(text);
        for (; length > SevenBits; length >>= 7, target = target[1..]) target[0] = (byte)(length | ~SevenBits);
        target[0] = (byte)length;
        return target[(1 + Encoding.UTF8.GetBytes(text, target[1..]))..];
    }

    /// <summary>How many bytes a text takes in a save file, together with its length.</summary>
    internal static int LengthOf(ReadOnlySpan<char> text)
    {
        var length = Encoding.UTF8.GetByteCount(text);
        var whole = length + 1;
        for (; length > SevenBits; length >>= 7) whole++;
        return whole;
    }

    /// <summary>The text of a save file; empty when the file is cut off or damaged.</summary>
    public static string Read(byte[] bytes)
    {
        var text = ReadText(bytes, 0);
        if (text.Length == 0) return ReadOldForm(bytes);
        var length = Math.Min(LengthOf(text), bytes.Length);
        var checksum = bytes.AsSpan(length);
        return checksum.IsEmpty || checksum.SequenceEqual(SHA256.HashData(bytes.AsSpan(0, length))) ? text : "";
    }

    /// <summary>Reads a save of the first versions: a stream of objects, of which the text was the only one.</summary>
    private static string ReadOldForm(byte[] bytes)
    {
        const int textStart = HeaderLength + 1 + sizeof(int);
        var isOldForm = bytes.Length > textStart && bytes[0] == HeaderRecord && bytes[HeaderLength] == TextRecord;
        return isOldForm ? ReadText(bytes, textStart) : "";
    }

    /// <summary>The text that begins there in a save file; empty when it is cut off or damaged.</summary>
    internal static string ReadText(byte[] bytes, int start)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(bytes, start, bytes.Length - start));
            return reader.ReadString();
        }
        catch (Exception failure) when (failure is IOException or FormatException)
        {
            return "";
        }
    }
}
