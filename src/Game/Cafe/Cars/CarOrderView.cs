using System.Globalization;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// The bubble above a car: what everybody in it wants together. Until somebody has asked them it says that they want to order,
/// and at the end that they are glad.
/// </summary>
public sealed class CarOrderView : CharacterInfoBase
{
    /// <summary>
    /// The kinds of goods in the bubble of a car, side by side. Kinds that find no room follow when others have been brought.
    /// </summary>
    [Authored] private List<CarOrderItem> _items = [];

    [Authored] private Sprite _orderPad = null!;
    [Authored] private Sprite _joy = null!;

    /// <summary>How much wider the bubble becomes with each kind of goods.</summary>
    [Authored] private float _itemWidth;

    /// <summary>The bubble's width without any goods.</summary>
    [Authored(Signed = true)] private float _margin;

    private readonly List<(Sprite? Sprite, int Count)> _wishes = [];

    public void Setup(CarCharacterImpl car)
    {
        _wishes.Clear();
        foreach (var customer in car.SeatsCharacters)
            if (customer.OrderExt?.OrderData.Value is { Count.Value: > 0 } order) Add(order);
        if (car.IsOrderFinished) _wishes.Add((_joy, 0));
        else if (_wishes.Count == 0) _wishes.Add((_orderPad, 0));
        for (var i = 0; i < _items.Count; i++)
        {
            _items[i].Object.Active = i < _wishes.Count;
            if (i < _wishes.Count) _items[i].Show(_wishes[i].Sprite, _wishes[i].Count);
        }
        ((Rectangle)Transform).SetSize(0, _margin + _itemWidth * Math.Min(_wishes.Count, _items.Count));
    }

    private void Add(OrderData order)
    {
        var sprite = order.OrderStationConfig?.OrderSprite;
        var same = _wishes.FindIndex(wish => wish.Sprite == sprite);
        if (same < 0) _wishes.Add((sprite, order.Count.Value));
        else _wishes[same] = (sprite, _wishes[same].Count + order.Count.Value);
    }
}

/// <summary>One kind of goods in the car's bubble, and how many.</summary>
public sealed class CarOrderItem : Component
{
    [Authored] private Image _image = null!;
    [Authored] private TextUniversal _amount = null!;

    /// <param name="count">The number of goods; 0 shows the picture alone, in the middle.</param>
    public void Show(Sprite? sprite, int count)
    {
        _image.Sprite = sprite;
        _amount.Object.Active = count > 0;
        _amount.SetText(count.ToString(CultureInfo.InvariantCulture), false);
    }
}
