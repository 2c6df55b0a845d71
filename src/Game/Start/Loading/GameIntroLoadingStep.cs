using System.Collections;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>Waits until the story of <see cref="GameIntroLoadingStep"/> is loaded.</summary>
public sealed class LoadIntroLoadingStep : CommonLoadingStepImpl
{
    private Task? _introAssetLoader;

    public override IEnumerator ProcessStep()
    {
        if (_introAssetLoader is not null) yield return new WaitForTask(_introAssetLoader);
    }

    protected override void InitializeImpl()
    {
        if (Main.TryGetStep<GameIntroLoadingStep>(out var intro)) _introAssetLoader = intro.IntroAsset.LoadAsyncTask();
    }
}

/// <summary>Tells the story, once, in front of the finished level. Whoever has seen it begins on the farm.</summary>
public sealed class GameIntroLoadingStep : WaitCommonLoadingStepImpl
{
    private const string IntroKey = "intro";

    /// <summary>Seconds in which a late press on the skip button must not reach what lies behind the story.</summary>
    private const float LatePressTime = 0.5f;

    [Authored, ResourceLink(typeof(IntroBehaviour))] public ResourceAssetLink IntroAsset { get; private set; } = new();

    /// <summary>The object below which the story at the start of the game is shown.</summary>
    [Authored] private SceneObject _introRoot = null!;

    private IntroBehaviour? _intro;

    /// <summary>Puts the story in front of the level, once it is loaded.</summary>
    public void CoverLevel()
    {
        if (_intro is not null || IntroAsset.GetLoadedAssetAs<IntroBehaviour>() is not { } template) return;
        SwitchToIntro(true);
        _intro = template.Instantiate(_introRoot);
    }

    /// <summary>Escape skips the story. It is heard here, since the interface is blocked behind the film.</summary>
    public override void Refresh()
    {
        if (Input.WentDown(Key.Back)) _intro?.Skip();
    }

    protected override void ProcessStepImpl(Action callback)
    {
        CoverLevel();
        if (_intro is null)
        {
            callback();
            return;
        }
        _intro.Play(() =>
        {
            IntroLoadingVerificationImpl.MarkComplete();
            callback();
            SwitchToIntro(false);
        });
    }

    private void SwitchToIntro(bool isOn)
    {
        if (LoadingManager.CurrentAudioListener is { } listener) listener.Enabled = isOn;
        if (isOn) ScreensManager.Instance.BlockUi(IntroKey);
        else ScreensManager.Instance.StartRoutine(UnblockSoon());
        LevelsManager.Instance.Provider?.SwitchCamera(!isOn);
    }

    private static IEnumerator UnblockSoon()
    {
        yield return Wait.RealSeconds(LatePressTime);
        ScreensManager.Instance.UnBlockUi(IntroKey);
    }
}
