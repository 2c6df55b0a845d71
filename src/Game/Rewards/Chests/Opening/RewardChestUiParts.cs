using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// What can be added to a chest while the player opens it, such as the number of rewards that are left.

/// <summary>Adds something to a chest that is opened.</summary>
public abstract class RewardChestUiExt : OwnedPart<RewardChestUiController>
{
    public RewardChestUiController Main => Owner;

    /// <summary>Called when the chest is open and shows a reward, or all of them.</summary>
    public virtual void ProcessOpen() { }

    /// <summary>Called when all rewards of the chest are to be seen, and can be taken.</summary>
    public virtual void ShowAll() { }
}

/// <summary>Says how many rewards are still in the chest.</summary>
public sealed class RewardCountChestUiExt : RewardChestUiExt
{
    [Authored] private TextUniversal _countText = null!;

    /// <summary>The text of what is left in the chest: {0} is the number.</summary>
    [Authored(Text = true)] private string _countFormat = "{0}";

    /// <summary>On when nothing is left in the chest.</summary>
    [Authored] private SwitchableUiElementBase? _zeroCountSwitcher;

    public void SetCount(int count)
    {
        _zeroCountSwitcher?.SwitchActivity(count == 0);
        _countText.SetText(_countFormat, count);
    }
}

/// <summary>
/// A button that lets Robin put on what earns more, once the player dresses him: until then he does so by himself as soon as
/// the chest is open.
/// </summary>
public sealed class PutOnChestUiExt : RewardChestUiExt
{
    [Authored] private Button _button = null!;

    /// <summary>On while something in the chest is worth putting on.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    /// <summary>Says which clothes from the chest Robin has put on.</summary>
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of the button that lets Robin put on clothes from a chest: {0} are their names.</summary>
    [Authored(Text = true)] private string _textFormat = "{0}";

    private List<SkinRewardEntity> _better = [];

    public override void ShowAll()
    {
        // Robin wears one piece of clothing of each kind.
        _better = Main.Rewards.Select(static found => found.Reward).OfType<IItemSkinReward>()
            .Select(LocalSkinsHandler.Instance.FindBest).OfType<SkinRewardEntity>()
            .DistinctBy(static piece => piece.Reward.SkinType).ToList();
        _switcher.SwitchActivity(_better.Count > 0);
        _text.SetText(_textFormat, string.Join(", ", _better.Select(static piece => Texts.Get(piece.Reward.UiInfo("").Name))));
    }

    protected override void InitializeImpl()
    {
        _switcher.SwitchActivity(false);
        this.Hear(_button, PutOn);
    }

    private void PutOn()
    {
        foreach (var piece in _better) piece.Use();
        Main.Complete().Forget();
    }
}

/// <summary>Shows that several chests are opened together: how many there are, and two of them beside the best one.</summary>
public sealed class HeapChestUiExt : RewardChestUiExt
{
    /// <summary>On while a heap of chests is opened, not a single one.</summary>
    [Authored] private SwitchableUiElementBase _heapSwitcher = null!;

    [Authored] private TextUniversal _countText = null!;

    /// <summary>The text of how many chests are on the heap: {0} is the number.</summary>
    [Authored(Text = true)] private string _countFormat = "{0}";

    /// <summary>Each shows another chest of the heap, as long as there are any.</summary>
    [Authored] private Image[] _others = [];

    protected override void InitializeImpl()
    {
        _heapSwitcher.SwitchActivity(Main.Chests.Count > 1);
        _countText.SetText(_countFormat, Main.Chests.Count);
        for (var i = 0; i < _others.Length; i++)
        {
            var isThere = i + 1 < Main.Chests.Count;
            _others[i].Object.Active = isThere;
            if (isThere) _others[i].Sprite = Main.Chests[i + 1].UiInfo("").Sprite;
        }
    }
}

/// <summary>Shows the rewards of a chest larger when they are few, in fewer columns than many.</summary>
public sealed class FewLargerChestUiExt : RewardChestUiExt
{
    /// <summary>The grid where all things from the chest stand in the end, with a fixed number of columns.</summary>
    [Authored] private Grid _things = null!;

    /// <summary>Up to how many different things a chest's content counts as few, and is shown larger.</summary>
    [Authored] private int _few = 6;

    [Authored] private int _columns = 3;
    [Authored] private float _scale = 1.3f;

    private int _usualColumns;

    protected override void InitializeImpl()
    {
        _usualColumns = _things.ConstraintCount;
        if (Main.Rewards.DistinctBy(static reward => reward.Reward).Count() <= _few) Arrange(_columns, _scale);
    }

    // The chest's view comes back from its pool with other rewards.
    protected override void DisposeImpl() => Arrange(_usualColumns, 1);

    private void Arrange(int columns, float scale)
    {
        _things.ConstraintCount = columns;
        _things.Transform.LocalScale = new Vector3(scale, scale, 1);
    }
}

/// <summary>What happens when all rewards of a chest are shown.</summary>
public abstract class RewardChestUiImpl : ControllerBase<RewardChestUiController>
{
    public virtual void RewardsShowFinish() { }
}

/// <summary>Lets the player take the chest's rewards at once.</summary>
public sealed class DefaultRewardChestUiImpl : RewardChestUiImpl
{
    public override void RewardsShowFinish() => Main.Complete().Forget();
}

/// <summary>Lets the chest's rewards stay until the player has looked at them.</summary>
public sealed class SkinRewardChestUiImpl : RewardChestUiImpl
{
    /// <summary>Seconds for which everything is seen at least.</summary>
    private const float FirstLook = 0.7f;

    [Authored] private Button _continueButton = null!;

    /// <summary>On while the player may go on.</summary>
    [Authored] private SwitchableUiElementBase _continueSwitcher = null!;

    /// <summary>Does the same as the button, wherever the player presses.</summary>
    [Authored] private Button? _anywhere;

    private bool _isAllShown;

    public override void RewardsShowFinish()
    {
        _isAllShown = true;
        _continueSwitcher.SwitchActivity(true);
        // The press that let everything come out at once may be followed by another one.
        _anywhere?.Object.RestFor(FirstLook);
    }

    protected override void InitializeImpl()
    {
        _isAllShown = false;
        _continueSwitcher.SwitchActivity(false);
        this.Hear(_continueButton, Continue);
        this.Hear(_anywhere, Continue);
    }

    private void Continue()
    {
        if (_isAllShown) Main.Complete().Forget();
    }
}
