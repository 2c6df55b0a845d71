/*
 * Checks the encryption streams of CryptoManager: round trip, length, fresh beginnings and failure
 * on spoiled or short data. The constructor writes a key into the settings file on the host's
 * disk, from which CryptoManager reads it. Encrypt and Decrypt wrap the streams for whole byte
 * arrays.
 */
using System.Security.Cryptography;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Saving;

[Collection(RunningGame.Name)]
public sealed class CryptoTests : IDisposable
{
    private readonly TestHost _game = new();

    /// <summary>
    /// The field above is set before this body runs, so the host's disk is already there to write
    /// to.
    /// </summary>
    public CryptoTests() => Disk.Replace(ServiceSettings.File, """{ "crypto": { "key": "AAECAwQFBgcICQoLDA0ODxAREhMUFRYXGBkaGxwdHh8=" } }"""u8);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0, 32)]
    [InlineData(15, 32)]
    [InlineData(16, 48)]
    public void OnlyTheKeyOpensIt(int length, int encrypted)
    {
        byte[] text = [.. Enumerable.Range(0, length).Select(static i => (byte)i)];
        var (first, second) = (Encrypt(text), Encrypt(text));
        // 16 random bytes stand in front, and padding is always added: 15 bytes fill one block, 16
        // + 16 = 32, while 16 bytes need a second one, 16 + 32 = 48.
        Assert.Equal(encrypted, first.Length);
        // The same text must give other bytes each time, thanks to the random beginning.
        Assert.NotEqual(first, second);
        Assert.DoesNotContain((byte)0, first[..16]);
        Assert.Equal(text, Decrypt(first));
        // Spoils the padding of the first block for certain.
        first[15] ^= 1;
        // Changing the last leading byte changes the last byte of the first block alike. Up to 15
        // bytes of text that is padding: 16 turns into 17 and 1 into 0, both invalid. With 16
        // bytes of text it is an ordinary byte, so nothing would throw.
        if (length < 16) Assert.Throws<CryptographicException>(() => Decrypt(first));
        // 15 bytes are not even the whole beginning.
        Assert.Throws<InvalidDataException>(() => Decrypt(first[..15]));
    }

    /// <summary>Whoever sets the key up reads which file to mend.</summary>
    [Theory]
    [InlineData("AAECAw==")]
    [InlineData("no Base64")]
    public void AWrongKeyNamesItsFile(string key)
    {
        _game.Host.Disk.Replace(ServiceSettings.File, System.Text.Encoding.UTF8.GetBytes($$"""{ "crypto": { "key": "{{key}}" } }"""));
        // The kind of exception may differ from case to case; only the file's name matters, and
        // ToString shows inner exceptions as well.
        var mistake = Assert.ThrowsAny<Exception>(static () => CryptoManager.Instance.CreateEncryptionStream(new MemoryStream()));
        Assert.Contains(ServiceSettings.File, mistake.ToString(), StringComparison.Ordinal);
    }

    private static byte[] Encrypt(byte[] text)
    {
        var output = new MemoryStream();
        // The last block is written only when the stream is closed, so that must happen before
        // ToArray.
        using (var stream = CryptoManager.Instance.CreateEncryptionStream(output)) stream.Write(text);
        return output.ToArray();
    }

    private static byte[] Decrypt(byte[] bytes)
    {
        var text = new MemoryStream();
        using var stream = CryptoManager.Instance.CreateDecryptionStream(new MemoryStream(bytes));
        stream.CopyTo(text);
        return text.ToArray();
    }
}
