using System.Security.Cryptography;
using Farmstead.Outside;
using Farmstead.Services;

namespace Farmstead.Saving;

/// <summary>
/// Encrypts streams with a key from the part "crypto" of the service settings, such as files that a publisher hands out.
/// Secrets of the player belong into <see cref="SecretPreferences"/>, which also notices when somebody has changed them.
/// </summary>
public sealed class CryptoManager : Singleton<CryptoManager>
{
    /// <summary>The length of the key in bits.</summary>
    private const int KeySize = 256;

    /// <summary>The length in bits of the random beginning that makes equal streams differ.</summary>
    private const int IvSize = 128;

    private byte[] _key = [];

    public override void Initialize()
    {
        _key = new byte[KeySize / 8];
        var key = ServiceSettings.Get<Settings>("crypto")?.Key ?? "";
        if (!Convert.TryFromBase64String(key, _key, out var length) || length != _key.Length)
            throw new InvalidOperationException($"{ServiceSettings.File} needs a \"crypto\" with a \"key\" of {KeySize / 8} bytes in Base64.");
    }

    /// <summary>
    /// Makes a stream that encrypts what is written into it. The last block is written when the stream is closed.
    /// </summary>
    public Stream CreateEncryptionStream(Stream output)
    {
        var iv = new byte[IvSize / 8];
        using (var random = RandomNumberGenerator.Create()) random.GetNonZeroBytes(iv);
        output.Write(iv);
        using var cipher = Aes.Create();
        return new CryptoStream(output, cipher.CreateEncryptor(_key, iv), CryptoStreamMode.Write);
    }

    /// <summary>Makes a stream that reads what was written into an encrypting one.</summary>
    public Stream CreateDecryptionStream(Stream input)
    {
        var iv = new byte[IvSize / 8];
        if (input.ReadAtLeast(iv, IvSize / 8, throwOnEndOfStream: false) < IvSize / 8)
            throw new InvalidDataException("Failed to read IV from stream.");
        using var cipher = Aes.Create();
        return new CryptoStream(input, cipher.CreateDecryptor(_key, iv), CryptoStreamMode.Read);
    }

    private sealed record Settings(string Key);
}
