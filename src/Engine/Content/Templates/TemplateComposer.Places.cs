namespace Farmstead.Engine;

// What reaches into an object that stands already: knobs and "set".
internal sealed partial class TemplateComposer
{
    /// <summary>Gives keys to the users of a template. Each stands for a place that exists.</summary>
    private void AddKnobs(ObjectPlan plan, Node written)
    {
        if (written is not TableNode knobs)
        {
            mistakes.Add(written, $"Expected an object with a place for each key, not {written.Kind}.");
            return;
        }
        foreach (var (key, value) in knobs.Entries)
        {
            if (ObjectKeys.All.Contains(key.Text, StringComparer.OrdinalIgnoreCase))
                mistakes.Add(key, $"Every object has the key \"{key.Text}\": the knob needs another name.");
            else if (value is not TextNode place)
                mistakes.Add(value, $"Expected a place such as \"label/Text.color\", not {value.Kind}.");
            // A knob that stands for another one takes over its place: so none can stand for itself.
            else if (plan.Knobs.TryGetValue(place.Text, out var other)) plan.Knobs[key.Text] = other;
            else plan.Knobs[key.Text] = LeadsSomewhere(plan, place) ? place : null;
        }
    }

    private bool LeadsSomewhere(ObjectPlan plan, TextNode place)
    {
        if (Find(plan, place.Text, place) is not var (target, steps)) return false;
        if (target.Component is not { } component || steps is [] or [{ Text: "class" or "enabled" }, ..]) return true;
        var type = AuthoredType.Of(component.Type);
        if (type.Rest is not null || type.Find(steps[0].Text) is not null) return true;
        mistakes.Add(place, type.Lacks(steps[0].Text));
        return false;
    }

    /// <summary>Writes a value at a place below an object. Its names are those that the object's template sees.</summary>
    /// <param name="place">None for that of a broken knob: then nothing happens.</param>
    /// <param name="rest">Further steps from that place on.</param>
    private void Set(ObjectPlan plan, TextNode? place, string rest, TextNode key, Node value, Scope scope)
    {
        if (place is null || Find(plan, place.Text + rest, key) is not var (target, steps)) return;
        if (target.Component is { } component) SetField(component, steps, key, value);
        else if (steps.Length > 0) SetKey(target.Object, steps, key, value, scope);
        else if (value is not TableNode keys)
            mistakes.Add(value, $"Expected the keys of {target.Object.Name}, not {value.Kind}.");
        else if ((keys.Find(ObjectKeys.Use) ?? keys.Find(ObjectKeys.Knobs)) is { } late)
            mistakes.Add(late, $"{target.Object.Name} stands already: only its own file can say this.");
        else Write(target.Object, keys, scope);
    }

    /// <summary>The object or component that a place leads to, and the steps into its fields that are left.</summary>
    private (Named Target, PlaceStep[] Steps)? Find(ObjectPlan plan, string text, TextNode at)
    {
        if (Place.Parse(text) is not { Owner.Length: > 0 } place)
        {
            mistakes.Add(at, $"\"{text}\" is no place; places look like \"label/Text.color\".");
            return null;
        }
        PlaceStep[] steps = [.. place.Steps];
        var scope = plan.Inner ?? Scope.Of(plan, at.Source)!;
        if (!char.IsUpper(text[0]) && scope.FindNearest(place.Owner.Split('/')[0], plan).Count == 0)
        {
            // The object's own keys and knobs need no name before them.
            if (ObjectKeys.All.Contains(place.Owner))
                return (new Named(plan, null), [new PlaceStep(place.Owner, false), .. steps]);
            if (plan.Knobs.TryGetValue(place.Owner, out var knob))
                return knob is null ? null : Find(plan, knob.Text + string.Concat<PlaceStep>(steps), at);
        }
        return new NameSearch(scope, mistakes).Find(plan, place.Owner, at) is { } found ? (found, steps) : null;
    }

    private void SetKey(ObjectPlan plan, PlaceStep[] steps, TextNode key, Node value, Scope scope)
    {
        var name = steps[0].Text.ToLowerInvariant();
        if (plan.Knobs.TryGetValue(name, out var knob))
        {
            Set(plan, knob, string.Concat(steps.Skip(1)), key, value, scope);
            return;
        }
        if (steps.Length == 2 && name == ObjectKeys.Rect)
            value = TableNode.At(key).With(new TextNode(steps[1].Text, key.Source, key.Line, key.Column), value);
        else if (steps.Length > 1)
        {
            mistakes.Add(key, $"\"{name}\" is set as a whole.");
            return;
        }
        if (name is ObjectKeys.With or ObjectKeys.Children)
            mistakes.Add(key, $"\"{name}\" is only added to: write the object's place alone, and \"{name}\" in its value.");
        else if (!ObjectKeys.TrySet(plan, name, value, mistakes)) ReportKey(plan, steps[0].Text, key);
    }

    private void SetField(ComponentPlan component, PlaceStep[] steps, TextNode key, Node value)
    {
        if (steps is [{ Text: "class" }]) SetClass(component, value);
        else if (steps.Length > 0) component.Fields = _fields.Replace(component.Fields, steps, key, value);
        else if (value is TableNode fields)
        {
            if (fields.Find("class") is { } derived) SetClass(component, derived);
            component.Fields = component.Fields.With(fields.Without("class")).MovedTo(fields);
        }
        else mistakes.Add(value, $"Expected the fields of {Words.Name(component.Type)}, not {value.Kind}.");
    }

    private void SetClass(ComponentPlan component, Node name)
    {
        if (name is not TextNode text) mistakes.Add(name, $"Expected a class name, not {name.Kind}.");
        else if (classes.FindToMake(text, component.Type) is { } derived) component.Type = derived;
    }
}
