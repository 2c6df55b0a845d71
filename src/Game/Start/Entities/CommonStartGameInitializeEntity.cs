using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Services;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>Applies how the program runs and makes the services that features expect. It needs the player's records.</summary>
public sealed class CommonStartGameInitializeEntity : GameInitializeEntityBase
{
    protected override bool IsNeeded => true;

    protected override Task Load()
    {
        if (GameManager.Instance.GameSetupConfig is { } config)
        {
            Input.TakesSeveralFingers = config.MultiTouchEnabled;
            Application.TargetFrameRate = config.TargetFrameRate;
        }
        // In this order: later ones build on earlier ones.
        TimeManager.Instance.DummyCall();
        LevelsManager.Instance.DummyCall();
        NetworkManager.Instance.DummyCall();
        StatisticsManager.Instance.DummyCall();
        SessionManager.Instance.DummyCall();
        GameStateManager.Instance.DummyCall();
        GameContainer.Instance.DummyCall();
        CoinsCurrencyHandler.Instance.DummyCall();
        ToastManager.Instance.DummyCall();
        ScreensManager.Instance.SetActiveEventSystem(false);
        ConfigCacheManager.Instance.DummyCall();
        return Task.CompletedTask;
    }
}
