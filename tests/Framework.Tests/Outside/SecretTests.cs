/*
 * Checks that secret preferences survive a restart without their text standing on the disk, that
 * unreadable ones come back as empty text, and that a settings file either yields a service or
 * leaves it off with one error. Each test starts a TestHost on a disk of its own, and the static
 * classes under test then work on that disk while the host lives. Errors that a test provokes are
 * fetched with TakeErrors.
 */
using System.Text;
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class SecretTests
{
    [Fact]
    public void SecretsAreReadAgainAndStandNowhereInTheClear()
    {
        var disk = new MemoryDisk();
        using (new TestHost(disk: disk)) SecretPreferences.Set("token", "open sesame");

        // A second host on the restarted disk has nothing in memory, so the value must come from
        // the files.
        using (new TestHost(disk: disk.Restart())) Assert.Equal("open sesame", SecretPreferences.Get("token"));
        // Looks into each file on the disk, that of the key included, for a part of the secret.
        Assert.DoesNotContain(disk.List(), name => Encoding.UTF8.GetString(disk.Read(name)!).Contains("sesame", StringComparison.Ordinal));
    }

    [Fact]
    public void SecretsThatCannotBeReadCountAsMissing()
    {
        using var test = new TestHost(disk: new MemoryDisk());
        SecretPreferences.Set("mine", "a");
        // Copies the stored form of one secret under another name. It must not open there, so a
        // stored secret is bound to its name.
        Preferences.Set("stolen", Preferences.GetText("mine"));
        Preferences.Set("plain", "b");
        SecretPreferences.Set("empty", "");
        Assert.Equal(("a", "", "b", ""), (SecretPreferences.Get("mine"), SecretPreferences.Get("stolen"), SecretPreferences.Get("plain"), SecretPreferences.Get("empty")));
        // An empty secret and a missing one both read as "", so only Has shows that it was stored.
        Assert.True(Preferences.Has("empty"));

        // The stored text is still there, but without its key it counts as missing, even in the
        // same session.
        Disk.Delete(SecretPreferences.KeyFile);
        Assert.Equal("", SecretPreferences.Get("mine"));
    }

    [Fact]
    public void OnlyThePlayerCanOpenTheKey()
    {
        // Unix file modes do not exist on Windows, where GetUnixFileMode throws.
        if (OperatingSystem.IsWindows()) return;
        using var folder = new TestFolder();
        using (new TestHost(disk: new FolderDisk(folder.Path))) SecretPreferences.Set("token", "a");
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(folder.PathOf(SecretPreferences.KeyFile)));
    }

    private sealed record Mail(string Address, int Port = 25);

    [Theory]
    [InlineData("""{ "mail": { "address": "a", /* the old one */ }, }""", "a", null)]
    [InlineData("""{ "post": {} }""", null, null)]
    [InlineData("""{ "mail": { "port": "secret" } }""", null, "stays off. Look at mail.port.")]
    [InlineData("{\n \"mail\": secret }", null, "stays off. Look at line 2.")]
    [InlineData("""["mail"]""", null, "stays off.")]
    [InlineData("", null, "stays off. Look at line 1.")]
    public void AServiceIsSetOrOff(string file, string? address, string? error)
    {
        using var test = new TestHost(disk: new MemoryDisk());
        Disk.Replace(ServiceSettings.File, Encoding.UTF8.GetBytes(file));
        Assert.Equal(address, ServiceSettings.Get<Mail>("mail")?.Address);
        var told = test.TakeErrors();
        Assert.Equal(error is null ? 0 : 1, told.Length);
        // When no error is expected the list is empty, so the null is never used.
        Assert.All(told, line => Assert.EndsWith(error!, line, StringComparison.Ordinal));
        // The bad values in the cases are called "secret": a message may tell the place, but must
        // not repeat what stands there.
        Assert.DoesNotContain(told, line => line.Contains("secret", StringComparison.Ordinal));
    }

    [Fact]
    public void AServiceThatNobodyKnowsIsNamed()
    {
        using var test = new TestHost(disk: new MemoryDisk());
        Disk.Replace(ServiceSettings.File, """{ "mail": {}, "mial": { "address": "secret" } }"""u8);
        // Asking for "mail" makes that name known. Only then can ReportUnknown single out "mial".
        ServiceSettings.Get<Mail>("mail");
        ServiceSettings.ReportUnknown();
        Assert.Contains("\"mial\"", Assert.Single(test.TakeErrors()), StringComparison.Ordinal);
    }
}
