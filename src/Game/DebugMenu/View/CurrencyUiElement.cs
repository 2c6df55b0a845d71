using System.Globalization;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>A row of the debug menu that changes how much the player has of a currency.</summary>
public sealed class CurrencyUiElement : UiElementBase
{
    [Authored] private Image _currencyIcon = null!;

    /// <summary>The amounts of a currency of which each gets a button that adds it and one that takes it away.</summary>
    [Authored] private List<double> _customValueInfos = [];

    [Authored] private SceneObject _customValueRoot = null!;
    [Authored] private CurrencyValueButton _customValueTemplate = null!;
    [Authored] private Button _addMaxValueButton = null!;
    [Authored] private Button _clearValueButton = null!;
    [Authored] private Button _addValueButton = null!;
    [Authored] private Button _setValueButton = null!;
    [Authored] private InputField _addValueInputField = null!;
    [Authored] private InputField _setValueInputField = null!;

    private ICurrencyHandler _currencyHandler = null!;

    public void Initialize(ICurrencyHandler handler)
    {
        _currencyHandler = handler;
        foreach (var value in _customValueInfos)
        {
            _customValueTemplate.Instantiate(_customValueRoot).Initialize(handler, value);
            _customValueTemplate.Instantiate(_customValueRoot).Initialize(handler, -value);
        }
        this.Hear(_addMaxValueButton, () => Set(double.MaxValue));
        this.Hear(_clearValueButton, () => Set(0));
        this.Hear(
            _addValueButton, () => Read(_addValueInputField, value => CurrencyValueButton.Add(handler, value)));
        this.Hear(_setValueButton, () => Read(_setValueInputField, Set));
        if (handler is IComplexHandler complex)
        {
            complex.OnComplexRefreshed += RefreshIcon;
            this.AtEnd(() => complex.OnComplexRefreshed -= RefreshIcon);
        }
        RefreshIcon();
    }

    private static void Read(InputField field, Action<double> use)
    {
        var text = field.Value.Replace(',', '.');
        if (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && double.IsFinite(value))
            use(value);
        else Log.Error($"\"{field.Value}\" is no amount.");
    }

    private void Set(double value) => _currencyHandler.SetResource(Math.Max(value, 0), MarketingManager.ChangeInfo);

    private void RefreshIcon() => _currencyIcon.Sprite = _currencyHandler.CurrencyData.DefaultReward?.UiInfo("").Sprite;
}

/// <summary>A button that adds a certain amount of a currency, or takes it away.</summary>
public sealed class CurrencyValueButton : Component
{
    [Authored] private Button _button = null!;
    [Authored] private TextUniversal _text = null!;

    public void Initialize(ICurrencyHandler handler, double value)
    {
        _text.SetText((value > 0 ? "+" : "") + StringUtils.BigNumberToString(value), false);
        _button.Clicked += () => Add(handler, value);
    }

    /// <summary>Adds to the player's balance of a currency, and never takes more than there is.</summary>
    internal static void Add(ICurrencyHandler handler, double value) =>
        handler.AddResource(Math.Max(value, -handler.Balance), MarketingManager.ChangeInfo);
}
