using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// The words in the view of a reward.

public sealed class RewardNameUiExt : RewardUiExt
{
    [Authored] private TextUniversal _nameText = null!;

    /// <summary>The text of the reward, with {0} for its name.</summary>
    [Authored] private string _nameFormat = "{0}";

    protected override void InitializeImpl() => _nameText.SetText(_nameFormat, RewardView.UIInfo.NameFor(RewardView.RewardEntity.Value));
}

public sealed class RewardNameAndTextValueUiExt : RewardUiExt
{
    [Authored] private TextUniversal _nameValueText = null!;

    /// <summary>The text of the reward, with {0} for its name and {1} for the amount.</summary>
    [Authored] private string _nameFormat = "Name:{0} Value:{1}";

    public override void Refresh() =>
        _nameValueText.SetText(_nameFormat, RewardView.UIInfo.Name, RewardView.RewardEntity.ValueText);
}

/// <summary>Writes the reward's amount as a plain number, whatever the reward calls it.</summary>
public sealed class ValueRewardUiExt : RewardUiExt
{
    [Authored] public TextUniversal Text { get; private set; } = null!;
    [Authored] private string _textFormat = "{0}";

    public override void Refresh() => Text.SetText(_textFormat, StringUtils.BigNumberToString(RewardView.RewardEntity.Value));
}

/// <summary>Writes the reward's amount into one more text of its view.</summary>
public sealed class TextRewardUiExt : RewardUiExt
{
    [Authored] public TextUniversal? RewardText { get; private set; }
    [Authored] private ValueRoundType _valueRoundType = ValueRoundType.None;

    public override void Refresh()
    {
        if (RewardText is null) return;
        // Clothes have no amount but their name, and that may stand there already.
        if (RewardView.Reward is ISkinReward && RewardView.TryGetExt<RewardNameUiExt>(out _)) RewardText.SetText("", false);
        else RewardView.WriteAmount(RewardText, _valueRoundType);
    }
}

public sealed class ColoredTextRewardViewExt : RewardUiExt
{
    [Authored] private TextUniversal _text = null!;

    private Color? _usual;

    public override void Refresh()
    {
        _usual ??= _text.Color;
        _text.Color = RewardView.UIInfo.GetExt<ColoredTextRewardUiInfoExt>()?.Color ?? _usual.Value;
    }
}

/// <summary>Tells luck from what was promised, where both may lie side by side, and says on a press where it comes from.</summary>
public sealed class LuckRewardUiExt : RewardUiExt
{
    /// <summary>The word that is seen when the reward came by luck.</summary>
    [Authored] private SceneObject _word = null!;

    /// <summary>The reward, which can be pressed then.</summary>
    [Authored] private Button _button = null!;

    [Authored] private ActionRewardUiInfoExt _explanation = null!;

    protected override void InitializeImpl()
    {
        _word.Active = RewardView.RewardEntity.Exts?.GetExt<LuckyRewardEntityExt>() is not null;
        if (!_word.Active) return;
        _button.Interactable = true;
        this.Hear(_button, () => _explanation.MakeAction(RewardView));
    }
}
