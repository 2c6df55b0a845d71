using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>One piece of a reward that flies to a counter.</summary>
public class CurrencyAnimationUiElement : Component
{
    /// <summary>The picture of the money that flies; left out, the one on this same object.</summary>
    [Authored(Own = true)] private Image? _image;

    /// <summary>Says which of the reward's pictures is shown on the pieces that fly to the counter.</summary>
    [Authored] private string _infoTag = "";

    [Authored] private List<CurrencyAnimationViewExt> _exts = [];

    private ExtController<CurrencyAnimationViewExt>? _extController;

    public RewardSO Reward { get; private set; } = null!;

    public virtual void Initialize(RewardSO reward)
    {
        if (_extController is null)
        {
            _extController = ExtController.Of<CurrencyAnimationViewExt, CurrencyAnimationUiElement>(this);
            _extController.AddExts(_exts);
            _extController.Create();
        }
        Reward = reward;
        _extController.Initialize();
        if (_image is not null) _image.Sprite = reward.UiInfo(_infoTag).Sprite;
    }

    public virtual void Dispose() => _extController?.Dispose();
}

/// <summary>Adds something to such a piece.</summary>
public abstract class CurrencyAnimationViewExt : OwnedPart<CurrencyAnimationUiElement>
{
    public CurrencyAnimationUiElement CurrencyAnimationUiElement => Owner;
}
