using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Farmstead.Outside;

/// <summary>
/// Texts that only the game itself may read, such as the key to an account: encrypted among the preferences, with a key of their
/// own in a file that only the player can open.
/// </summary>
public static class SecretPreferences
{
    /// <summary>The file with the key. Deleting it makes every stored secret unreadable.</summary>
    public const string KeyFile = "secrets.key";

    private const string Mark = "sealed:";

    private const int KeyBytes = 32;

    private static readonly int NonceBytes = AesGcm.NonceByteSizes.MaxSize;

    private static readonly int TagBytes = AesGcm.TagByteSizes.MaxSize;

    /// <summary>
    /// Reads a secret; empty when there is none, or none that can still be read. One that was stored plainly is taken as it is.
    /// </summary>
    public static string Get(string key)
    {
        var stored = Preferences.GetText(key);
        if (!stored.StartsWith(Mark, StringComparison.Ordinal)) return stored;
        try
        {
            return Open(key, Base64Url.DecodeFromChars(stored.AsSpan(Mark.Length)));
        }
        catch (Exception exception)
            when (exception is FormatException or CryptographicException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The secret {key} can no longer be read and counts as missing.");
            return "";
        }
    }

    /// <summary>Stores a secret. An empty text stays empty, and its key present. Throws when the disk takes no key.</summary>
    public static void Set(string key, string value) =>
        Preferences.Set(key, value.Length == 0 ? "" : Mark + Base64Url.EncodeToString(Seal(key, value)));

    /// <summary>A secret's name is sealed in with it, so that no secret can be put in another one's place.</summary>
    private static byte[] Seal(string key, string value)
    {
        var text = Encoding.UTF8.GetBytes(value);
        var sealedText = new byte[NonceBytes + TagBytes + text.Length];
        var nonce = sealedText.AsSpan(0, NonceBytes);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(ReadKey() ?? MakeKey(), TagBytes);
        cipher.Encrypt(
            nonce, text, sealedText.AsSpan(NonceBytes + TagBytes), sealedText.AsSpan(NonceBytes, TagBytes),
            Encoding.UTF8.GetBytes(key));
        return sealedText;
    }

    private static string Open(string key, ReadOnlySpan<byte> sealedText)
    {
        if (sealedText.Length < NonceBytes + TagBytes) throw new CryptographicException("Too short.");
        using var cipher = new AesGcm(ReadKey() ?? throw new CryptographicException("The key is gone."), TagBytes);
        var text = new byte[sealedText.Length - NonceBytes - TagBytes];
        cipher.Decrypt(
            sealedText[..NonceBytes], sealedText[(NonceBytes + TagBytes)..], sealedText.Slice(NonceBytes, TagBytes), text,
            Encoding.UTF8.GetBytes(key));
        return Encoding.UTF8.GetString(text);
    }

    private static byte[]? ReadKey() => Disk.Read(KeyFile) is { Length: KeyBytes } key ? key : null;

    private static byte[] MakeKey()
    {
        var key = RandomNumberGenerator.GetBytes(KeyBytes);
        Disk.ReplaceSecret(KeyFile, key);
        return key;
    }
}
