/*
 * Defines the kinds of rows that the debug menu can hold. MarketingManager.AddElement finds a view
 * template by a row's FeatureType and passes the new view to Bind, which sets the label and, for
 * some kinds, fills in choices or a handler. When a view with a button is applied, OnValueApplied
 * runs: value rows parse the view's text for their callback, while ButtonElement and
 * LocationElement act on their own. A new kind therefore needs a FeatureType and a template in
 * UiElementsContainer, or it is logged and left out.
 */
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Skins;

namespace Farmstead.DebugMenu;

/// <summary>On or off. The row tells its state at once, too, when it appears.</summary>
public sealed class ToggleElement(string label, Action<bool>? applyCallback, bool defaultValue)
    : FieldElement<bool>(label, applyCallback, defaultValue)
{
    public override FeatureType FeatureType => FeatureType.Toggle;
}

/// <summary>
/// Starts at 0 and takes the text as typed, since integer parsing accepts neither a point nor a
/// comma.
/// </summary>
public sealed class IntFieldElement(string label, Action<int>? applyCallback) : FieldElement<int>(label, applyCallback, 0)
{
    public override FeatureType FeatureType => FeatureType.IntField;
}

public sealed class FloatFieldElement(string label, Action<float>? applyCallback) : FieldElement<float>(label, applyCallback, 0)
{
    public override FeatureType FeatureType => FeatureType.FloatField;

    /// <summary>
    /// Invariant parsing takes a comma for a group separator, so "1,5" would become 15 without
    /// this. In return, groups can't be typed: "1,234.5" turns into "1.234.5" and does not parse.
    /// </summary>
    protected override string ParseValue(string text) => text.Replace(',', '.');
}

public sealed class DoubleFieldElement(string label, Action<double>? applyCallback, double defaultValue)
    : FieldElement<double>(label, applyCallback, defaultValue)
{
    public override FeatureType FeatureType => FeatureType.DoubleField;

    /// <summary>
    /// Same rule as for floats: "1,000" means one, not a thousand.
    /// </summary>
    protected override string ParseValue(string text) => text.Replace(',', '.');
}

/// <summary>
/// Parsing a string hands back the same text, so an empty field reaches the callback as an empty
/// string.
/// </summary>
public sealed class StringFieldElement(string label, Action<string>? applyCallback)
    : FieldElement<string>(label, applyCallback, "")
{
    public override FeatureType FeatureType => FeatureType.StringField;
}

/// <summary>Lets one of several values be chosen.</summary>
public sealed class EnumElement(string label, Action<string>? applyCallback, IReadOnlyList<string> values)
    : ElementWithButton<string>(label, applyCallback)
{
    public override FeatureType FeatureType => FeatureType.Enum;

    public override void Bind(UiElementBase view)
    {
        base.Bind(view);
        // A view of another type still gets its label and button from the base, but no choices.
        if (view is EnumUiElement list) list.SetValues(values);
    }
}

/// <summary>A heading among the rows.</summary>
public sealed class LabelElement(string label) : ElementWithButton<string>(label, null)
{
    /// <summary>
    /// The callback is null, so applying such a row has no effect.
    /// </summary>
    public override FeatureType FeatureType => FeatureType.Label;
}

/// <summary>A button that does something.</summary>
public sealed class ButtonElement(string label, Action? callback) : ElementWithButton(label)
{
    public override FeatureType FeatureType => FeatureType.Button;

    /// <summary>
    /// Replaces the empty base handler without reading any text from the view. A null callback
    /// makes the press do nothing.
    /// </summary>
    protected override void OnValueApplied() => callback?.Invoke();
}

/// <summary>How much the player has of a currency.</summary>
public sealed class CurrencyElement(ICurrencyHandler currencyHandler) : ElementBase(currencyHandler.MarketingName)
{
    public override FeatureType FeatureType => FeatureType.Currency;

    public override void Bind(UiElementBase view)
    {
        base.Bind(view);
        // This row has no apply step of its own; the view works with the handler directly.
        if (view is CurrencyUiElement currency) currency.Initialize(currencyHandler);
    }
}

/// <summary>All that the player has of one kind of clothes.</summary>
public sealed class SkinElement(ISkinHandler skinHandler) : ElementBase(skinHandler.MarketingName)
{
    public override FeatureType FeatureType => FeatureType.Skin;

    public override void Bind(UiElementBase view)
    {
        base.Bind(view);
        if (view is SkinUiElement skins) skins.Initialize(skinHandler);
    }
}

/// <summary>Moves the game's clock.</summary>
public sealed class DateElement(string label) : ElementBase(label)
{
    public override FeatureType FeatureType => FeatureType.DateTime;
}

/// <summary>How fast the game runs, and what memory it takes.</summary>
public sealed class PerformanceElement(string label) : ElementBase(label)
{
    public override FeatureType FeatureType => FeatureType.Performance;
}

/// <summary>Lets a level to play be chosen.</summary>
public sealed class LocationElement(
    string label, CommonLocationsSettings config, Action<CommonCreateLevelInfo, CommonLocationsSettings> createCallback)
    : ElementWithButton(label)
{
    public override FeatureType FeatureType => FeatureType.Location;

    public override void Bind(UiElementBase view)
    {
        base.Bind(view);
        // Tutorial levels come first, then the others, flattened from their locations into one
        // list of names. The name is what OnValueApplied later looks the level up by.
        if (view is EnumUiElement list)
            list.SetValues(
                [.. config.TutorialLocationInfos.Concat(config.LocationInfos).SelectMany(static place => place.LevelInfos).Select(
                    static level => level.Name)]);
    }

    protected override void OnValueApplied()
    {
        var request = CommonCreateLevelInfo.Default;
        (request.LevelInfo, request.LocationInfo) = LevelsManager.Instance.Provider.Config.LevelInfoByName(UiElement!.Value);
        // The settings go along because the receiver needs their provider as well as the level.
        // MarketingBuilder.CreateDebugLevel ignores a request whose level or location is null.
        createCallback(request, config);
    }
}
