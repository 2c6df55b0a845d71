using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>
/// Shows one of the numbers that upgrades, clothes and boosts change. What it shows of it is up to its extensions.
/// </summary>
public sealed class LevelProfitView : Component
{
    [Authored] private List<LevelProfitViewExt> _exts1 = [];
    [Authored] private List<LevelProfitViewExt> _exts2 = [];
    [Authored] private List<LevelProfitViewExt> _exts3 = [];

    private ExtController<LevelProfitViewExt>? _exts;

    /// <summary>The channel that the view shows; none while the view is disposed.</summary>
    public LevelProfitImpl? Profit { get; private set; }

    public ExtController<LevelProfitViewExt> Exts => _exts ?? CreateExts();

    public void Initialize(LevelProfitImpl profit)
    {
        if (Profit is not null) Dispose();
        Profit = profit;
        Exts.Initialize();
    }

    /// <summary>Shows a number until the follower ends.</summary>
    public void ShowFor(IFollower follower, LevelProfitImpl profit)
    {
        Initialize(profit);
        follower.AtEnd(Dispose);
    }

    public void Dispose()
    {
        if (Profit is null) return;
        Exts.Dispose();
        Profit = null;
    }

    private ExtController<LevelProfitViewExt> CreateExts()
    {
        _exts = ExtController.Of<LevelProfitViewExt, LevelProfitView>(this);
        _exts.AddExts(_exts1);
        _exts.AddExts(_exts2);
        _exts.AddExts(_exts3);
        _exts.Create();
        return _exts;
    }
}

/// <summary>Shows one side of a number.</summary>
public abstract class LevelProfitViewExt : OwnedPart<LevelProfitView>
{
    public LevelProfitView View => Owner;

    /// <summary>Only while the view is initialised.</summary>
    protected LevelProfitImpl Profit => View.Profit!;
}
