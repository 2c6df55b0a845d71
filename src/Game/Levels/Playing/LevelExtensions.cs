using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// Takes the extensions that features add to a level through all steps of their life. One that is added later runs at once
/// through every step that the others have behind them.
/// </summary>
internal sealed class LevelExtensions
{
    private bool _isSetupFinished;
    private bool _areInitializing;
    private bool _isPostInitialized;
    private bool _isStarted;
    private bool _isPreFinished;

    /// <param name="isFound">Says which of the level's extensions other code can find.</param>
    public LevelExtensions(CommonLevel level, IReadOnlyList<CommonLevelExt> authored, Predicate<CommonLevelExt> isFound)
    {
        All = new ExtController<CommonLevelExt>(
            ext => Try(ext, one => one.Create(level)), ext => Try(ext, Initialize), static ext => Try(ext, static one => one.Dispose()),
            ext => !ext.IsDisabled && isFound(ext));
        All.AddExts(authored);
        All.OnExtAddedEvent += CatchUp;
    }

    public ExtController<CommonLevelExt> All { get; }

    /// <summary>Lets all extensions of the level count as not yet set up, initialised or started.</summary>
    public void Reset() => _isSetupFinished = _areInitializing = _isPostInitialized = _isStarted = _isPreFinished = false;

    public void FinishSetup()
    {
        ForEach(static ext => ext.FinishSetup());
        _isSetupFinished = true;
    }

    public void Initialize()
    {
        _areInitializing = true;
        All.Initialize();
        _areInitializing = false;
    }

    public void PostInitialize()
    {
        ForEach(static ext => ext.PostInitialize());
        _isPostInitialized = true;
    }

    public void Update() => ForEach(static ext => ext.Update());

    public void Start()
    {
        ForEach(static ext => ext.StartLevel());
        _isStarted = true;
    }

    public void PreFinish()
    {
        ForEach(static ext => ext.PreFinishLevel());
        _isPreFinished = true;
    }

    private void Initialize(CommonLevelExt ext)
    {
        if (_isSetupFinished && !_areInitializing) ext.FinishSetup();
        ext.Initialize();
    }

    private void CatchUp(CommonLevelExt ext)
    {
        if (_isSetupFinished && !All.IsInitialized) Try(ext, static late => late.FinishSetup());
        if (_isPostInitialized) Try(ext, static late => late.PostInitialize());
        if (_isStarted) Try(ext, static late => late.StartLevel());
        if (_isPreFinished) Try(ext, static late => late.PreFinishLevel());
    }

    private void ForEach(Action<CommonLevelExt> call)
    {
        // The loop goes through the level's extensions by index, since one extension may add others.
        for (var i = 0; i < All.Count; i++) Try(All[i], call);
    }

    /// <summary>Whatever is wrong with a feature, the farm can be played.</summary>
    private static void Try(CommonLevelExt ext, Action<CommonLevelExt> step)
    {
        if (ext.IsDisabled) return;
        try
        {
            step(ext);
        }
        catch (Exception failure)
        {
            Failures.Report(ext, failure, ext);
        }
    }
}
