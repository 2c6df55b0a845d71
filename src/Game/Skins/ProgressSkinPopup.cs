using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Skins;

public sealed class ProgressSkinPopupShowInfo : PopupShowInfo
{
    /// <summary>The piece that is being earned.</summary>
    public required ISkinReward Reward { get; init; }
}

/// <summary>Brings a piece to wear one step nearer, and hands it over when the last step is done.</summary>
public sealed class ProgressSkinPopup : PopupBase
{
    /// <summary>What one step adds; 100 is a whole piece.</summary>
    [Authored] private int _progressForAdd = 20;

    [Authored] private Image _rewardImage = null!;
    [Authored] private ProgressUiElementBase _progress = null!;
    [Authored] private TextUniversal _progressText = null!;
    [Authored] private TextUniversal _skinName = null!;

    /// <summary>Adds one more step, once.</summary>
    [Authored] private MultiStateUiController _addProgressButton = null!;

    [Authored] private Button _takeButton = null!;

    /// <summary>There when the piece is earned.</summary>
    [Authored] private ObjectsSwitcher _completedSwitcher = new();

    /// <summary>When a step is done.</summary>
    [Authored] private GameImpactInfo _completeSkinProgressImpact = new();

    /// <summary>Seconds.</summary>
    [Authored] private float _fillTime = 0.8f;

    private OneProgressSkinHandlerExt? _earned;
    private Tween? _filling;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not ProgressSkinPopupShowInfo { Reward: var reward }) return;
        _earned = reward.SkinHandler.Exts.GetExt<OneProgressSkinHandlerExt>()!;
        _rewardImage.Sprite = reward.Sprite;
        _skinName.SetText(reward.ValueText, true);
        this.Hear(_addProgressButton, AddLastStep);
        this.Hear(_takeButton, ClosePopup);
        _addProgressButton.Object.Active = true;
        _completedSwitcher.SwitchActivity(false);
        AddProgress();
    }

    /// <summary>Whoever closes it has earned the piece all the same.</summary>
    protected override void HideImpl()
    {
        base.HideImpl();
        _filling?.Kill();
        if (_earned is { IsComplete: true } && ShowData is ProgressSkinPopupShowInfo info)
        {
            var piece = info.Reward.LockedData;
            piece.Collect(new ResourceChangeInfo(Placement));
            LocalSkinsHandler.Instance.WearIfBetter(info.Reward);
            _earned.ResetProgressSkin();
        }
        _earned = null;
    }

    private void AddLastStep()
    {
        _addProgressButton.Object.Active = false;
        AddProgress();
    }

    private void AddProgress()
    {
        var from = (float)_earned!.CurrentValue;
        _earned.AddProgress(_progressForAdd);
        _filling?.Kill();
        _filling = Tween.To(
            () => from, Show, Math.Min(_earned.CurrentValue, (float)OneProgressSkinHandlerExt.TargetValue), _fillTime)
            .InRealTime().OnComplete(Complete);
    }

    private void Show(float value)
    {
        _progress.ApplyProgress(value / OneProgressSkinHandlerExt.TargetValue);
        _progressText.SetText("{0}%", MathUtils.RoundToInt(value));
    }

    private void Complete()
    {
        _completeSkinProgressImpact.Impact();
        if (!_earned!.IsComplete) return;
        _addProgressButton.Object.Active = false;
        _completedSwitcher.SwitchActivity(true);
    }
}
