using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Shows the rating of a level's income. What it shows of it is up to its extensions.</summary>
public sealed class ProfitRatingView : BoundView<ProfitRatingView, LevelRatingController, ProfitRatingViewExt>;

/// <summary>Shows the rating of the level's income wherever the player's money is looked at, for the level that runs.</summary>
public sealed class CallerProfitRatingView : Component, IScreenComponent
{
    /// <summary>The rating that is shown; left out, the one on this same object.</summary>
    [Authored(Own = true)] private ProfitRatingView _profitRatingView = null!;

    private bool _isInitialized;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (Level.Current is not { } level) return;
        _isInitialized = true;
        _profitRatingView.Initialize(level.RatingController, VisualRoot);
    }

    public void Hide()
    {
        if (_isInitialized) _profitRatingView.Dispose();
        _isInitialized = false;
    }
}

/// <summary>Shows the rating of the level's income on the main screen.</summary>
public sealed class ProfitRatingMenuButton : LevelGameUiButton
{
    /// <summary>The rating that is shown; left out, the one on this same object.</summary>
    [Authored(Own = true)] private ProfitRatingView _view = null!;

    protected override void InitializeImpl() => _view.Initialize(Info!.Level.RatingController, VisualRoot);

    protected override void DisposeImpl() => _view.Dispose();
}
