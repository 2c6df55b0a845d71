/*
 * Starts the services that levels expect, waits for advertisement loading, then creates the main
 * level and sets the game state to Game.
 */
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.States;

namespace Farmstead.Start;

/// <summary>Makes the level at which the player left the game.</summary>
public sealed class LocalGameInitializeEntity : GameInitializeEntityBase
{
    protected override async Task Load()
    {
        GameServices.BeforeLevel.Start(isLast: true);
        await AdvertisementManager.Instance.LoadingAwait();
        var manager = LocalGameManager.Instance;
        // Cleared before the level is created; the handler below sets it to true once
        // OnGameFullLoadedEvent is raised.
        manager.GameSequential.IsGameStarted.Value = false;
        await manager.CreateMainLevel(StartLevelType.StartCommon);
        GameStateManager.Instance.GameState = GameState.Game;
        MainGameEntryPoint.Instance.OnGameFullLoadedEvent += () => manager.GameSequential.IsGameStarted.Value = true;
        await base.Load();
    }
}
