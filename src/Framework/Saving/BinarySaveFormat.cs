namespace Farmstead.Saving;

/// <summary>The bytes of a save file: the length of the text, seven bits a byte, and the text itself.</summary>
public static class BinarySaveFormat
{
    private const byte HeaderRecord = 0;
    private const byte TextRecord = 6;
    private const int HeaderLength = 17;

    public static byte[] Write(string text)
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream)) writer.Write(text);
        return stream.ToArray();
    }

    /// <summary>The text; empty when the file is cut off or damaged.</summary>
    public static string Read(byte[] bytes)
    {
        var text = ReadText(bytes, 0);
        return text.Length == 0 ? ReadOldForm(bytes) : text;
    }

    /// <summary>The first versions of the game saved a stream of objects, of which the text was the only one.</summary>
    private static string ReadOldForm(byte[] bytes)
    {
        const int textStart = HeaderLength + 1 + sizeof(int);
        var isOldForm = bytes.Length > textStart && bytes[0] == HeaderRecord && bytes[HeaderLength] == TextRecord;
        return isOldForm ? ReadText(bytes, textStart) : "";
    }

    private static string ReadText(byte[] bytes, int start)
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
