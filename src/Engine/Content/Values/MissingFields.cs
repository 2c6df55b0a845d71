namespace Farmstead.Engine;

/// <summary>
/// Reports fields that are never empty and that nobody has given, where the content file that is read could give them.
/// </summary>
internal sealed class MissingFields(MistakeList mistakes)
{
    /// <param name="around">The part of the content file where the field is missing, perhaps in a template that the asset
    /// builds on.</param>
    public void Add(object target, AuthoredField field, Node around, in Site site)
    {
        var wanted = field.IsNeeded ? Words.Needed(field.Type) : Words.Expected(field.Type);
        if (site.Asset is not { } asset || around.Source == asset.Source)
        {
            mistakes.AddMissing(around, $"{Words.Name(target.GetType())} needs \"{field.Key}\": {wanted}.");
            return;
        }
        var user = site.Plan;
        while (user is not null && user.Written.Source != asset.Source) user = user.Parent;
        var knob = user?.Inner is null ? null : FindKnob(user, target, field.Key, site.Tree!);
        var complaint = knob is null ? $"{Words.Name(target.GetType())} needs \"{field.Key}\"" : $"{user!.Name} needs \"{knob}\"";
        mistakes.AddMissing(user?.Written ?? asset, $"{complaint}: {wanted}.");
    }

    /// <summary>
    /// The key that the template itself offers for setting the missing field; none when its users have to reach into the
    /// template.
    /// </summary>
    private string? FindKnob(ObjectPlan user, object target, string key, ObjectTree tree)
    {
        foreach (var (name, written) in user.Knobs)
        {
            if (written is null || Place.Parse(written.Text) is not { Steps: [var step] } place) continue;
            if (!step.Text.Equals(key, StringComparison.OrdinalIgnoreCase)) continue;
            var found = new NameSearch(user.Inner!, mistakes).Find(user, place.Owner, written)?.Component;
            if (found is not null && tree.Components.GetValueOrDefault(found) == target) return name;
        }
        return null;
    }
}
