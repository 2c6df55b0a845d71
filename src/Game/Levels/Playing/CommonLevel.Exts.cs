using Farmstead.Core;

namespace Farmstead.Levels;

// Features may add an extension at any time: it then runs at once through every step that the others have behind them.
public partial class CommonLevel
{
    private ExtController<CommonLevelExt>? _exts;
    private bool _isSetupFinished;
    private bool _isPostInitialized;
    private bool _isStarted;
    private bool _isPreFinished;
    private bool _areExtsInitializing;

    public ExtController<CommonLevelExt> Exts => _exts ?? CreateExts();

    /// <summary>Forgets how far the extensions are.</summary>
    public void ResetExtLifecycleState() =>
        _isSetupFinished = _isPostInitialized = _isStarted = _isPreFinished = _areExtsInitializing = false;

    /// <summary>Whether others may find the extension.</summary>
    protected virtual bool GetExtPredicateImpl(CommonLevelExt ext) => true;

    private ExtController<CommonLevelExt> CreateExts()
    {
        if (_exts is not null) return _exts;
        _exts = new ExtController<CommonLevelExt>(
            ext => ext.Create(this), InitializeExt, static ext => ext.Dispose(),
            ext => !ext.IsDisabled && GetExtPredicateImpl(ext));
        _exts.AddExts(_extensions);
        _exts.OnExtAddedEvent += CatchUp;
        return _exts;
    }

    private void InitializeExt(CommonLevelExt ext)
    {
        if (_isSetupFinished && !_areExtsInitializing) ext.FinishSetup();
        ext.Initialize();
    }

    private void CatchUp(CommonLevelExt ext)
    {
        if (_isSetupFinished && !Exts.IsInitialized) ext.FinishSetup();
        if (_isPostInitialized) ext.PostInitialize();
        if (ext.IsDisabled) return;
        if (_isStarted) ext.StartLevel();
        if (_isPreFinished) ext.PreFinishLevel();
    }

    private void ForEachExt(Action<CommonLevelExt> call)
    {
        // By index, since one may add others.
        for (var i = 0; i < Exts.Count; i++)
            if (!Exts[i].IsDisabled) call(Exts[i]);
    }
}
