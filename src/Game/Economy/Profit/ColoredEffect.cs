using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>The colour in which an effect shows that a number of the economy has a bonus.</summary>
public sealed class ColoredEffectProfitConfigExt : ProfitConfigExt
{
    [Authored] public Color Color { get; private set; }
}

/// <summary>Colours an effect for as long as a number of the economy has a bonus, in the colour of that number.</summary>
public sealed class ColoredEffectProfitView : LevelProfitViewExt
{
    [Authored] private ColoredEffectView _coloredEffect = null!;

    protected override void InitializeImpl()
    {
        if (!Profit.Config.TryGetExt<ColoredEffectProfitConfigExt>(out var look)) return;
        var channel = Profit;
        this.Follow(channel.OnVoidRefreshed, () =>
        {
            if (MathUtils.IsEquals(channel.AdditionalValue, 0)) _coloredEffect.RemoveColor(channel.Id);
            else _coloredEffect.AddColor(channel.Id, look.Color);
        });
    }
}

/// <summary>A visual effect in several colours at once. While it has no colour it is off.</summary>
public sealed class ColoredEffectView : Component
{
    /// <summary>The most colours of the picture, side by side. Particles have half as many: more could not be told apart.</summary>
    private const int MaxColors = 16;

    private readonly ColorsValueList _colors = new();

    /// <summary>Shows the colours of the effect side by side; left out, the one on this same object, if there is one.</summary>
    [Authored] private Picture? _picture;

    /// <summary>How many strips the picture has, in which the colours take turns; left out, one for each colour.</summary>
    [Authored] private int _strips;

    /// <summary>A particle effect in which each particle takes one of the colours of the whole visual effect.</summary>
    [Authored] private ParticleSystem? _targetParticleSystem;

    [Authored] private SwitchableUiElementBase _activitySwitcher = null!;

    /// <summary>Gives the effect a further colour, in place of the one that was added before under the same key.</summary>
    public void AddColor(string key, Color color)
    {
        _colors.SetValue(key, color);
        Refresh();
    }

    public void RemoveColor(string key)
    {
        _colors.RemoveValue(key);
        Refresh();
    }

    protected override void OnCreated() => _picture ??= Get<Picture>();

    private void Refresh()
    {
        Color[] colors = [.. _colors.Keys.Select(_colors.GetValue)];
        _activitySwitcher.SwitchActivity(colors.Length > 0);
        if (colors.Length == 0) return;
        var shown = Math.Min(colors.Length, MaxColors);
        _picture?.Strips = [.. Enumerable.Range(0, Math.Max(_strips, shown)).Select(i => colors[i % shown])];
        var count = Math.Min(colors.Length, MaxColors / 2);
        _targetParticleSystem?.StartColors = new Gradient(
            colors.Take(count).Select((color, i) => new GradientKey((i + 1f) / count, color)), inBands: true);
    }
}
