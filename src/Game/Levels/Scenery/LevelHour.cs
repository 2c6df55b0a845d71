namespace Farmstead.Levels;

/// <summary>The light of an hour: the colours by which those of the day are multiplied.</summary>
public sealed class LevelHourConfig : ConfigAsset
{
    /// <summary>The tints of whole groups of the level at this hour, by their names. People get theirs as they come.</summary>
    [Authored] public Dictionary<string, Color> Groups { get; private set; } = [];

    /// <summary>
    /// The tints of single drawings in the groups of the level, by the names of their files: trees are darker than walls.
    /// </summary>
    [Authored] public Dictionary<string, Color> Pictures { get; private set; } = [];

    /// <summary>Drawings in which light burns, by the names of their files.</summary>
    [Authored] public List<string> Lit { get; private set; } = [];

    /// <summary>The lit walls and windows of the houses, by the names that the drawings give these colours.</summary>
    [Authored] public Dictionary<string, Color> LitColors { get; private set; } = [];
}

/// <summary>
/// Shows a level at another hour than the one for which it was drawn. What comes with the hour keeps its own colours.
/// </summary>
public sealed class LevelHour : Component
{
    [Authored] private LevelHourConfig _hour = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var (name, light) in _hour.Groups)
            if (Object.Find(name) is { } group) Shine(group, light);
    }

    private void Shine(SceneObject group, Color light)
    {
        (group.Get<CanvasGroup>() ?? group.Add<CanvasGroup>()).Light = light;
        foreach (var picture in group.GetBelow<Picture>(includeInactive: true))
        {
            if (picture.Sprite is not { } sprite) continue;
            if (_hour.Pictures.TryGetValue(sprite.Name, out var own)) picture.Color *= own;
            if (_hour.Lit.Contains(sprite.Name)) picture.Sprite = sprite.In(_hour.LitColors);
        }
    }
}
