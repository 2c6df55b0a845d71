using System.Globalization;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>The bubble above a guest: what it wants, and how many.</summary>
public sealed class CustomerOrderView : CharacterInfoBase
{
    [Authored] private Image _orderImage = null!;
    [Authored] private TextUniversal _orderText = null!;

    public void Setup(OrderData order)
    {
        _orderImage.Sprite = order.OrderStationConfig?.OrderSprite;
        this.Follow(order.Count, ShowCount);
    }

    private void ShowCount(int count) => _orderText.SetText(count.ToString(CultureInfo.InvariantCulture), false);
}

/// <summary>The bubble above a figure who carries an item: what it is, and what it will bring.</summary>
public sealed class EmployeeOrderView : CharacterInfoBase
{
    [Authored] private Image? _orderImage;
    [Authored] private Image? _rewardImage;
    [Authored] private TextUniversal? _rewardAmount;

    public void Initialize(CookOrderData order) => CookOrderPictures.Show(order, _orderImage, _rewardImage, _rewardAmount);
}

/// <summary>An item of an order as it lies on the kitchen counter.</summary>
public sealed class PointOrderView : Component
{
    [Authored] private Image? _orderImage;
    [Authored] private Image? _rewardImage;
    [Authored] private TextUniversal? _rewardAmount;

    public void Initialize(CookOrderData order) => CookOrderPictures.Show(order, _orderImage, _rewardImage, _rewardAmount);
}

internal static class CookOrderPictures
{
    public static void Show(CookOrderData order, Image? item, Image? reward, TextUniversal? amount)
    {
        var source = order.SourceOrder;
        if (item is not null) item.Sprite = source.OrderStationConfig?.OrderSprite;
        if (reward is not null) reward.Sprite = source.CurrentReward.UiInfo(source.RewardTag)?.Sprite;
        amount?.SetText(order.IncomeText, true);
    }
}

/// <summary>A number that rises above the counter when an item is paid.</summary>
public sealed class CollectOrderInfo : OnLevelAnimatedNumberInfoUiElement
{
    /// <summary>Half the width of a long number of paid money: guests also pay at the edge of the screen.</summary>
    private const float HalfWidth = 0.95f;

    /// <summary>How high above the guest's place at the counter the number with the payment begins to rise.</summary>
    private const float Height = 2.2f;

    [Authored] private Image? _image;
    [Authored] private EffectSpawner? _effect;
    [Authored] private Color _regularText = Color.White;

    /// <summary>The colour of the number for an item that has brought more than usual.</summary>
    [Authored] private Color _boostedText = Color.White;

    public void SetData(Sprite? sprite, bool isBoost)
    {
        if (_image is not null) _image.Sprite = sprite;
        Text.Color = isBoost ? _boostedText : _regularText;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        var buttons = LevelEdges.FindButtons(Transform.Position.Y + Height);
        Transform.Position = LevelEdges.KeepBelowGoal(LevelEdges.KeepSeen(Transform.Position, HalfWidth + buttons));
        _effect?.Spawn();
    }
}
