using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>The gifts on a line of a pass, one below the other, and the button that buys the line.</summary>
public sealed class PassLineView : Component, IFollower
{
    [Authored] private SceneObject _elementsRoot = null!;

    /// <summary>The view that is copied for each step.</summary>
    [Authored] private PassLineElementView _elementPrefab = null!;

    /// <summary>Shown when the player has the line.</summary>
    [Authored] private SwitchableUiElementBase? _activitySwitcher;

    [Authored] private MultiStateUiController? _enableButton;

    /// <summary>The look in which the gifts are shown.</summary>
    [Authored] private string _rewardTag = RewardUiElementTag.Pass;

    private readonly List<PassLineElementView> _elements = [];

    /// <summary>The first gift that can be taken now.</summary>
    public RewardView? ReadyGift =>
        _elements.Select(static element => element.ReadyGift).FirstOrDefault(static gift => gift is not null);

    /// <summary>Takes all gifts that wait here.</summary>
    public void TakeAll()
    {
        while (ReadyGift is { } gift && gift.TryGetExt<PassLineRewardUiExt>(out var ext)) ext.Take();
    }

    public void Initialize(PassLine line, ICanvasVisual visualRoot)
    {
        foreach (var element in line.Elements)
        {
            var view = PoolUtils.GetFromPool(_elementPrefab, _elementsRoot);
            _elements.Add(view);
            element.HoldFor(this);
            view.Initialize(element, visualRoot, _rewardTag);
        }
        this.Follow(line.IsActive, isActive => _activitySwitcher?.SwitchActivity(isActive));
        if (_enableButton is not { } button) return;
        line.Config.UnlockInfo.FullInitState(button);
        // A season may have ended within this second: then the press buys the line of the next one.
        button.OnStartProcessEvent += CommonDateManager.Instance.RefreshDate;
        this.AtEnd(() => button.OnStartProcessEvent -= CommonDateManager.Instance.RefreshDate);
        this.Hear(button, line.Enable);
    }

    public void Dispose()
    {
        this.StopFollowing();
        PoolUtils.ReturnAll(_elements, static element => element.Dispose());
    }
}

/// <summary>Shows the gifts at one step.</summary>
public sealed class PassLineElementView : Component
{
    [Authored] private Image _padImage = null!;
    [Authored] private SceneObject _rewardsRoot = null!;

    /// <summary>The view that is copied for each gift.</summary>
    [Authored] private RewardView _rewardPrefab = null!;

    /// <summary>What else is shown at the step.</summary>
    [Authored] private List<LineElementViewExt> _ext1 = [];

    /// <summary>What a template that builds on this one adds to it.</summary>
    [Authored] private List<LineElementViewExt> _ext2 = [];

    private readonly List<RewardView> _elementsUi = [];

    public ExtController<LineElementViewExt> Exts { get; private set; } = null!;

    /// <summary>The shown step of the line.</summary>
    public PassLineElement LineElement { get; private set; } = null!;

    public RewardView? ReadyGift =>
        _elementsUi.Find(static view => view.TryGetExt<PassLineRewardUiExt>(out var ext) && ext.CanTake);

    public void Initialize(PassLineElement element, ICanvasVisual visualRoot, string rewardTag)
    {
        LineElement = element;
        _padImage.Sprite = element.Line.Config.ElementPadSprite;
        foreach (var reward in element.Rewards)
        {
            var view = PoolUtils.GetFromPool(_rewardPrefab, _rewardsRoot);
            _elementsUi.Add(view);
            reward.Choose();
            if (view.TryGetExt<PassLineRewardUiExt>(out var ext)) ext.ElementReward = reward;
            view.Initialize(reward.Reward, visualRoot, reward.Reward.UiInfo(rewardTag));
        }
        Exts.Initialize();
    }

    public void Dispose()
    {
        PoolUtils.ReturnAll(_elementsUi, static view => view.Dispose());
        Exts.Dispose();
    }

    protected override void OnCreated()
    {
        Exts = ExtController.Of<LineElementViewExt, PassLineElementView>(this);
        Exts.AddExts(_ext1);
        Exts.AddExts(_ext2);
        Exts.Create();
    }
}

/// <summary>Shows something more at a step of a pass.</summary>
public abstract class LineElementViewExt : OwnedPart<PassLineElementView>
{
    public PassLineElementView View => Owner;
}

/// <summary>Shows a place on the road that the player has reached, or will reach.</summary>
public sealed class LevelNameLineElementViewExt : LineElementViewExt
{
    [Authored] private Image _iconImage = null!;
    [Authored] private TextUniversal _levelNameText = null!;

    protected override void InitializeImpl()
    {
        var element = View.LineElement;
        var number = (int)Math.Round(element.ProgressForOpen);
        if (LevelBattlePass.Instance.Config.Location.LevelInfoByNumber(number).Level?.GetInfoImpl<LocalLevelInfoImpl>()
            is not { } place) return;
        _iconImage.Sprite = element.SaveData.State.Value == LineElementState.None ? place.DisabledIcon : place.Icon;
        _levelNameText.SetText(place.LevelNumberText, false);
    }
}

/// <summary>Lets the player take a gift once. Before that, a press says what is missing.</summary>
public sealed class PassLineRewardUiExt : RewardUiExt
{
    /// <summary>What is shown in each state of the gift.</summary>
    [Authored] private SwitcherValueContainer<LineElementState> _stateSwitcher = new();

    /// <summary>Shown while the player does not have the line on which the gift lies.</summary>
    [Authored] private SwitchableUiElementBase? _lockSwitcher;

    [Authored] private Button _collectButton = null!;

    /// <summary>Plays at a press on a gift that is not reached.</summary>
    [Authored] private GameImpactInfo _refusal = new();

    /// <summary>Says what is missing for the gift.</summary>
    [Authored] private UniversalInfoBubble _bubble = null!;

    /// <summary>For a gift that lies ahead: {0} is how much progress is missing.</summary>
    [Authored(Text = true)] private string _aheadText = "";

    /// <summary>For a gift on a line that the player does not have.</summary>
    [Authored(Text = true)] private string _lineText = "";

    public PassLineElementReward ElementReward { get; set; } = null!;

    public bool CanTake => ElementReward.State.Value == LineElementState.ReadyCollect;

    protected override void InitializeImpl()
    {
        this.Follow(ElementReward.State, state => _stateSwitcher.ApplyState(state));
        this.Follow(ElementReward.IsLineActive, isActive => _lockSwitcher?.SwitchActivity(!isActive));
        this.Hear(_collectButton, OnPressed);
    }

    public void Take()
    {
        if (!CanTake) return;
        var change = ResourceChangeInfo.Free(RewardView.VisualRoot.FindPlacement(), ElementReward.AnalyticsName);
        RewardView.Collect(change, false);
        ElementReward.Collect(change);
    }

    private void OnPressed()
    {
        if (ElementReward.State.Value == LineElementState.None) TellWhatIsMissing();
        else ChestsHandler.Instance.AllShow.ShowGifts(Take);
    }

    private void TellWhatIsMissing()
    {
        _refusal.Impact();
        var missing = Math.Ceiling(ElementReward.MissingProgress);
        var words = ElementReward.IsLineActive.Value ? Texts.Format(_aheadText, missing) : _lineText;
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()?.ShowText(_bubble, RewardView.Root, words);
    }
}
