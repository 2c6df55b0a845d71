using Farmstead.Configs;
using Farmstead.Services;

namespace Farmstead.Life;

/// <summary>Restarts the game in place, deletes what the player has, and ends the program.</summary>
public sealed partial class GameManager : Singleton<GameManager>
{
    /// <summary>How the program runs.</summary>
    public CommonGameConfig? GameSetupConfig { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        GameSetupConfig = GameConfigsProvider.Instance.GetConfig<CommonGameConfig>();
    }

    public void QuitGame() => Application.AskToQuit();
}
