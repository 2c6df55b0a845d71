/*
 * Gives a hunt in the level a pooled panel when it is created. Hide only starts the panel's
 * delayed exit, and OnViewHidden then leads to Return, which pools it. Disposal skips that wait
 * and returns the remaining panels at once.
 */
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>Shows a panel for the treasure hunt that goes on in the level.</summary>
public sealed class TreasureLevelScreenExt : LevelExtLevelScreenExt<FoundTreasuresGameplayLevelExt>
{
    [Authored] private Rectangle _rectTransform = null!;

    private readonly List<TreasureScreenView> _views = [];

    protected override void InitLevelExtImpl()
    {
        LevelExt!.OnControllerCreated += Show;
        LevelExt.OnControllerFinished += Hide;
        // Hunts already in the list get their panel here, as the event only tells of later ones.
        foreach (var hunt in LevelExt.Controllers) Show(hunt);
    }

    protected override void DisposeLevelExtImpl()
    {
        LevelExt!.OnControllerCreated -= Show;
        LevelExt.OnControllerFinished -= Hide;
        while (_views.Count > 0) Return(_views[^1]);
    }

    private void Show(TreasureController hunt)
    {
        var view = PoolUtils.GetFromPool(LevelExt!.ConfigExt.TreasureScreenPrefab, _rectTransform.Object);
        view.OnViewHidden += Return;
        view.Initialize(hunt, MainScreen);
        _views.Add(view);
    }

    private void Hide(TreasureController hunt)
    {
        foreach (var view in _views)
            if (view.Entity == hunt) view.Hide();
    }

    private void Return(TreasureScreenView view)
    {
        // Show subscribes on each use, so a pooled view that kept this handler would call Return
        // twice next time.
        view.OnViewHidden -= Return;
        _views.Remove(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }
}
