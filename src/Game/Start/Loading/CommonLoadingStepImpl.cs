using System.Collections;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Start;

/// <summary>
/// One step from the loading scene into the game. All steps are set up at once: what they show loads meanwhile.
/// </summary>
public abstract class CommonLoadingStepImpl : ControllerBase<CommonLoadingContainer>
{
    protected LoadingGameEntryPoint LoadingManager => Main.Main;

    /// <summary>Does this step of loading the game; what is returned is waited for.</summary>
    public abstract IEnumerator? ProcessStep();

    /// <summary>Called in every frame until the game is handed over, also while other steps are at work.</summary>
    public virtual void Refresh() { }
}

/// <summary>A loading step that calls back when it is done.</summary>
public abstract class WaitCommonLoadingStepImpl : CommonLoadingStepImpl
{
    private readonly WaitForComplete _waiter = new();

    public sealed override IEnumerator ProcessStep()
    {
        ProcessStepImpl(_waiter.Complete);
        yield return _waiter;
    }

    protected abstract void ProcessStepImpl(Action callback);
}

/// <summary>Starts the services that everything else needs.</summary>
public sealed class MainLoadingStep : WaitCommonLoadingStepImpl
{
    protected override void ProcessStepImpl(Action callback)
    {
        LoadingManager.OnLoadedEvent += callback;
        LoadingManager.StartLoading();
    }
}

/// <summary>Loads the main scene and starts what belongs to it.</summary>
public sealed class LoadGameLoadingStep : WaitCommonLoadingStepImpl
{
    protected override void ProcessStepImpl(Action callback) => LoadingManager.StartLoadGame(callback);
}

/// <summary>A loading step that hands over to the game. Steps behind this one never run.</summary>
public sealed class LaunchGameLoadingStep : WaitCommonLoadingStepImpl
{
    protected override void ProcessStepImpl(Action callback) => LoadingManager.LaunchGame(callback);
}

/// <summary>Takes the loading screen away before the end, as for an intro.</summary>
public sealed class HideLoadScreenLoadingStep : CommonLoadingStepImpl
{
    public override IEnumerator? ProcessStep()
    {
        Main.TryHideLoadingScreen();
        return null;
    }
}
