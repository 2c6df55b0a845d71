using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

// The views below show what one feature adds to a number of the economy, such as the income, or what that number is called.

/// <summary>Can be told whose addition to show.</summary>
public interface ISpecValueViewExt
{
    void SetSpecKey(string valueKey);
}

/// <summary>Writes what one owner adds, and leaves the text alone while that is nothing.</summary>
public class SpecValueProfitViewExt : LevelProfitViewExt, ISpecValueViewExt
{
    /// <summary>The owner's key, as the owner names itself.</summary>
    [Authored] private string _valueKey = "";

    [Authored] private TextUniversal _valueText = null!;

    public void SetSpecKey(string valueKey)
    {
        _valueKey = valueKey;
        Refresh();
    }

    protected override void InitializeImpl() => this.Follow(Profit.Values, Refresh);

    protected virtual void Write(TextUniversal text, string value) => text.SetText(value, false);

    private void Refresh()
    {
        if (Profit.TryGetValue(_valueKey, out var value)) Write(_valueText, Profit.Config.ValueConvert.GetUiValue(value));
    }
}

/// <summary>Writes the number's name as well.</summary>
public sealed class SpecValueWithNameViewExt : SpecValueProfitViewExt
{
    /// <summary>The text of a number of the economy: {0} is its value, {1} its name.</summary>
    [Authored(Text = true)] private string _textFormat = "{0} {1}";

    protected override void Write(TextUniversal text, string value) => text.SetText(Profit.Config.Tell(_textFormat, value), false);
}

/// <summary>Writes what several owners add together.</summary>
public sealed class ValueWithGroupIdProfitViewExt : LevelProfitViewExt
{
    private readonly List<string> _paramIds = [];
    private ISetValueProfitView? _setValueView;

    public void Add(string key)
    {
        _paramIds.Add(key);
        _setValueView?.SetValue(Profit.ValueForIds(_paramIds));
    }

    protected override void CreateImpl() => _setValueView = View.Exts.GetExt<ISetValueProfitView>();

    protected override void DisposeImpl() => _paramIds.Clear();
}

/// <summary>Writes a bonus, and in colour how much of it comes of clothes that belong together.</summary>
public sealed class InventoryFullProfitViewExt : LevelProfitViewExt, ISetValueProfitView
{
    private const float Accuracy = 0.001f;

    /// <summary>The text of a bonus from clothes: {0} is its value, {1} its name.</summary>
    [Authored(Text = true)] private string _format = "{0} {1}";

    /// <summary>Whether the part of the bonus that comes of clothes which belong together is written, in colour.</summary>
    [Authored] private bool _withKit = true;

    [Authored] private TextUniversal _text = null!;

    public void SetValue(float value)
    {
        var (config, kit) = (Profit.Config, Profit.KitValue);
        var shown = config.ValueConvert.GetUiValue(value);
        if (_withKit && kit > 0)
        {
            var ofSet = $"<color=#{config.ProfitUiColor.ToHex()}>{config.ValueConvert.GetUiValue(kit)}</color>";
            shown = MathUtils.IsEquals(kit, value, Accuracy) ? ofSet : $"{shown} ({ofSet})";
        }
        _text.SetText(config.Tell(_format, shown), false);
    }
}

/// <summary>Writes the name of the number.</summary>
public sealed class NameProfitViewExt : LevelProfitViewExt
{
    [Authored] private TextUniversal _nameText = null!;

    protected override void InitializeImpl() => _nameText.SetText(Profit.Config.TextFormat, true);
}

/// <summary>Shows the picture of the number.</summary>
public sealed class PictureProfitViewExt : LevelProfitViewExt
{
    [Authored] private Image _image = null!;

    protected override void InitializeImpl() => _image.Sprite = Profit.Config.GetExt<PictureProfitConfigExt>()?.Picture;
}

/// <summary>Tells the view of a number apart from its neighbours by a colour.</summary>
public sealed class ColorIndicatorProfitViewExt : LevelProfitViewExt
{
    [Authored] private Image _indicatorImage = null!;

    public void SetColor(Color color) => _indicatorImage.Color = color;
}
