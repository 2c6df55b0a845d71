using System.Globalization;

namespace Farmstead.DebugMenu;

/// <summary>A row of the debug menu: what it is called and what it does. What it looks like is its view's business.</summary>
public abstract class ElementBase(string label)
{
    public string Label { get; } = label;

    public abstract FeatureType FeatureType { get; }

    public UiElementBase? UiElement { get; private set; }

    public virtual void Bind(UiElementBase view)
    {
        UiElement = view;
        view.Label = Label;
    }
}

/// <summary>A row that can do something, such as at the press of its button.</summary>
public abstract class ElementWithButton(string label) : ElementBase(label)
{
    public override void Bind(UiElementBase view)
    {
        base.Bind(view);
        if (view is UiElementWithButton applied) applied.OnApplied += OnValueApplied;
    }

    protected virtual void OnValueApplied() { }
}

/// <summary>A row with a value, which a callback gets when the developer applies the row.</summary>
public abstract class ElementWithButton<T>(string label, Action<T>? applyCallback) : ElementWithButton(label)
    where T : IParsable<T>
{
    /// <summary>Numbers that are typed are understood with a point and with a comma.</summary>
    protected virtual string ParseValue(string text) => text;

    protected override void OnValueApplied() => SendCallback(UiElement!.Value);

    private void SendCallback(string text)
    {
        if (!T.TryParse(ParseValue(text), CultureInfo.InvariantCulture, out var value))
            Log.Error($"Can't parse value \"{text}\" of {Label}");
        applyCallback?.Invoke(value!);
    }
}

/// <summary>A row with a value that can be written.</summary>
public abstract class FieldElement<T>(string label, Action<T>? applyCallback, T defaultValue)
    : ElementWithButton<T>(label, applyCallback)
    where T : IParsable<T>
{
    public override void Bind(UiElementBase view)
    {
        base.Bind(view);
        view.Value = Convert.ToString(defaultValue, CultureInfo.InvariantCulture) ?? "";
    }
}
