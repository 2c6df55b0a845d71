using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Start;

/// <summary>A way to get from the loading scene into the game: its steps run one after another.</summary>
public sealed class CommonLoadingContainer : ControllerBase<LoadingGameEntryPoint>
{
    [Authored] private List<CommonLoadingStepImpl> _steps = [];

    /// <summary>Says whether this way of loading is the one for the present start.</summary>
    [Authored] private LoadingVerificationImpl _verification = new DummyLoadingVerificationImpl();

    public IReadOnlyList<CommonLoadingStepImpl> Steps => _steps;

    public bool IsVerified => _verification.IsVerified;

    /// <summary>Takes the loading screen away before all is loaded, as for an intro.</summary>
    public void TryHideLoadingScreen()
    {
        if (TryGetStep<LoadScreenLoadingStep>(out var step)) step.HideScreen();
    }

    /// <summary>Finds the first step of a class among those that load the game.</summary>
    public bool TryGetStep<T>([NotNullWhen(true)] out T? step) where T : CommonLoadingStepImpl =>
        (step = _steps.OfType<T>().FirstOrDefault()) is not null;

    public void Refresh()
    {
        foreach (var step in _steps) step.Refresh();
    }

    protected override void InitializeImpl()
    {
        foreach (var step in _steps) step.Initialize(this);
    }

    protected override void DisposeImpl()
    {
        foreach (var step in _steps) step.Dispose();
    }
}

/// <summary>Decides whether a way of loading the game is the one for the present start.</summary>
public abstract class LoadingVerificationImpl
{
    public abstract bool IsVerified { get; }
}

/// <summary>A condition for loading steps that holds at every start.</summary>
public sealed class DummyLoadingVerificationImpl : LoadingVerificationImpl
{
    public override bool IsVerified => true;
}

/// <summary>When the game restarts in place.</summary>
public sealed class RestartLoadingVerificationImpl : LoadingVerificationImpl
{
    public override bool IsVerified => GameManager.IsRestart;
}

/// <summary>Until the player has seen the opening story to its end.</summary>
public sealed class IntroLoadingVerificationImpl : LoadingVerificationImpl
{
    private const string Key = "is_intro_loading";

    public override bool IsVerified => MainGameEntryPoint.IsFirstStart && CustomPrefs.Bool.ReadValue(Key, true);

    public static void MarkComplete() => CustomPrefs.Bool.WriteValue(Key, false);
}
