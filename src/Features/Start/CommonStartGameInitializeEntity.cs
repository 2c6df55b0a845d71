using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>
/// Applies the config of how the program runs and makes the services that features expect. This step of the start needs the
/// player's records.
/// </summary>
public sealed class CommonStartGameInitializeEntity : GameInitializeEntityBase
{
    protected override bool IsNeeded => true;

    protected override Task Load()
    {
        if (GameManager.Instance.GameSetupConfig is { } config)
        {
            Input.TakesSeveralFingers = config.MultiTouchEnabled;
            Application.TargetFrameRate = config.TargetFrameRate;
            Application.VSyncCount = config.VSyncCount;
        }
        GameServices.WithRecords.Start();
        ScreensManager.Instance.SetActiveEventSystem(false);
        return Task.CompletedTask;
    }
}
