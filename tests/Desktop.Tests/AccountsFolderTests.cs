using System.Text;
using Farmstead.Outside;

namespace Farmstead.Desktop.Tests;

[Collection(RunningGame.Name)]
public sealed class AccountsFolderTests
{
    /// <summary>The player's files were copied to this computer without the accounts beside them, or a stick is missing.</summary>
    [Theory]
    [InlineData("{}", true)]
    [InlineData("""{ "accounts": { "folder": "stick" } }""", false)]
    public void WhoseAccountNeverComesBackCanBeDeleted(string services, bool isDeleted)
    {
        using var game = new TestHost();
        using var data = new TestFolder();
        Disk.Write(ServiceSettings.File, Encoding.UTF8.GetBytes(services));
        Preferences.Set("local_player_id", "ann");
        Preferences.Set("local_player_has_account", 1);
        AccountsFolder.Open(data.PathOf("FarmsteadCafe"));
        game.Wait(AuthService.Instance.LoadingAwait());
        Assert.Equal("", AuthService.Instance.PlayerId.Value);
        var failure = Record.Exception(() => game.Wait(AuthService.Instance.DeleteAccount()));
        Assert.Equal((isDeleted, !isDeleted), (failure is null, Preferences.GetText("local_player_id") == "ann"));
    }
}
