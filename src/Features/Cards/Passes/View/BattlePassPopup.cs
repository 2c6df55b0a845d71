using Farmstead.Core;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>The window of the passes, each in a section of its own.</summary>
public sealed class BattlePassPopup : PopupBase
{
    [Authored] public SectionsComponent Sections { get; private set; } = null!;
    [Authored] private Button _infoButton = null!;

    /// <summary>Explains all passes, where they lie open side by side.</summary>
    [Authored] private PopupBase? _infoPopup;

    /// <summary>The gift that can be taken now in the pass that is seen.</summary>
    public RewardView? ReadyGift => (Sections.CurrentSection.Value as PassSectionBase)?.ReadyGift;

    protected override void ShowImpl()
    {
        Sections.OverrideOpenSectionIndexFunc = ChooseSection;
        Sections.Initialize(this);
        this.Hear(_infoButton, () => ScreensManager.Instance.ShowPopup(
            _infoPopup ?? ((PassSectionBase)Sections.CurrentSection.Value!).InfoPopup));
    }

    /// <summary>The pass to open the window with: the usual one, unless only another has a gift to be taken.</summary>
    private int ChooseSection()
    {
        var usual = Sections.DefaultStartSectionIndex;
        var waiting = Sections.Sections.OfType<PassSectionBase>().Where(static section => section.HasGift).ToList();
        return waiting.Count == 0 || waiting.Exists(section => section.Index == usual) ? usual : waiting[0].Index;
    }

    /// <summary>The window lets go of its passes only now that it is hidden: before, it would be seen empty.</summary>
    protected override void HideFinishImpl() => Sections.Dispose();
}

/// <summary>Shows a pass in its window, under the pass's name.</summary>
public abstract class PassSectionBase : LocalSectionBase, ICheckedAmongAll
{
    [Authored] private BattlePassUiController _passUiController = null!;

    /// <summary>The title of the pass's window.</summary>
    [Authored] private TextUniversal _nameText = null!;

    /// <summary>Explains the pass.</summary>
    [Authored] public PopupBase InfoPopup { get; private set; } = null!;

    public RewardView? ReadyGift => _passUiController.ReadyGift;

    /// <summary>Whether a gift of the pass waits to be taken.</summary>
    public bool HasGift => LocalNotification.Value;

    /// <summary>
    /// Whether the window has still to show how far the player has come in the pass: gifts lie there that cannot be taken yet.
    /// </summary>
    public bool IsCatchingUp => _passUiController.CurrentPass is { } pass && pass.Lines.Exists(static line =>
        line.Elements.Exists(
            static element => element.IsNotification && element.SaveData.VisualState.Value == LineElementState.None));

    /// <summary>Also called when the window has changed its form: then the pass's name stands in another place.</summary>
    public override void SwitchSectionActivity(bool isActive, bool withPartial, bool isForce)
    {
        base.SwitchSectionActivity(isActive, withPartial, isForce);
        if (isActive) WriteName();
    }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        from pass in FindPasses(all)
        where pass.Lines.Count > _passUiController.LinesCount
        select $"{pass.AssetPath} has {pass.Lines.Count} lines, but its window shows {_passUiController.LinesCount}: nobody could take the other gifts.";

    /// <summary>The passes that are shown here, among all assets.</summary>
    protected abstract IEnumerable<BattlePassConfig> FindPasses(IReadOnlyList<ConfigAsset> all);

    protected void ShowPass(BattlePass? pass)
    {
        _passUiController.SetPass(pass, VisualRoot);
        WriteName();
    }

    protected override void DisposeSectionImpl() => _passUiController.SetPass(null, VisualRoot);

    private void WriteName()
    {
        if (_passUiController.CurrentPass is { } pass) _nameText.SetText(pass.Config.Name, true);
    }
}

/// <summary>Shows the pass that gives the player a gift for each new place on the journey.</summary>
public sealed class LevelPassSection : PassSectionBase
{
    protected override ChangeableValue<bool> LocalNotification => LevelBattlePass.Instance.IsNotification;

    protected override IEnumerable<BattlePassConfig> FindPasses(IReadOnlyList<ConfigAsset> all) =>
        all.OfType<LevelPassConfig>().Select(static road => road.Pass);

    protected override void InitializeSectionImpl() => ShowPass(LevelBattlePass.Instance.Pass);
}

/// <summary>
/// Shows the pass of the season. When the season ends, the next pass takes its place at once: nobody shall pay for what is
/// over.
/// </summary>
public sealed class RegularPassSection : PassSectionBase
{
    [Authored] private TextUniversal _regularTimerText = null!;
    [Authored] private TimeVisualizeInfo _regularTimerInfo = new();

    /// <summary>The words above the missions.</summary>
    [Authored] private TextUniversal _missionsText = null!;

    /// <summary>What stands above the missions as long as the season has steps to go.</summary>
    [Authored(Text = true)] private string _missionsWords = "";

    /// <summary>What stands there once the season's last step is reached: {0} points now bring {1} gems.</summary>
    [Authored(Text = true)] private string _missionsForMore = "";

    private readonly FollowPhase _shown = new();
    private readonly FollowPhase _progress = new();

    protected override ChangeableValue<bool> LocalNotification => RegularBattlePass.Instance.IsNotification;

    protected override IEnumerable<BattlePassConfig> FindPasses(IReadOnlyList<ConfigAsset> all) =>
        all.OfType<RegularBattlePassConfig>().SelectMany(static seasons => seasons.RegularBattlePasses)
            .Select(static season => season.Config);

    protected override void InitializeSectionImpl() => _shown.Follow(RegularBattlePass.Instance.CurrentPass, ShowSeason);

    protected override void DisposeSectionImpl()
    {
        _shown.StopFollowing();
        _progress.StopFollowing();
        base.DisposeSectionImpl();
    }

    private void ShowSeason(BattlePass? season)
    {
        ShowPass(season);
        _progress.StopFollowing();
        if (season is null) return;
        _progress.Follow(season.SaveData.CurrentProgress, points => WriteMissions(points >= season.MaxValue));
        _progress.Follow(season.Exts.GetExt<RegularPassExt>()!.Timer, WriteTime);
    }

    /// <summary>Says what missions are good for: their points bring something else once the season is complete.</summary>
    private void WriteMissions(bool isComplete)
    {
        var config = RegularBattlePass.Instance.Config;
        if (isComplete && config.More is { } more) _missionsText.SetText(_missionsForMore, config.PointsForMore, more.Value);
        else _missionsText.SetText(_missionsWords, true);
    }

    private void WriteTime(TimeSpan left) =>
        _regularTimerText.SetTime(left, _regularTimerInfo);
}
