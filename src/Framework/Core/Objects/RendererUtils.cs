namespace Farmstead.Core;

/// <summary>Changes the fog of the whole scene.</summary>
public static class RendererUtils
{
    private static readonly PerHost<FogChange> Change = new();

    public static Fog CurrentFogConfiguration => Look.Fog;

    private static SceneLook Look => EngineHost.Current.Drawing.Look;

    public static void Apply(FogConfigurationConfig fog, float seconds = 0) => Apply(fog.Configuration, seconds);

    /// <summary>Changes the fog, and ends a change that is under way.</summary>
    /// <param name="seconds">Real ones, in which the fog goes over to the new one; where it rises or lifts, it does so at once.</param>
    public static void Apply(Fog fog, float seconds = 0)
    {
        Change.Value.Running?.Kill();
        Change.Value.Running = null;
        if (seconds <= 0 || !fog.IsOn || !Look.Fog.IsOn)
        {
            Look.Fog = fog;
            return;
        }
        var (start, share) = (Look.Fog, 0f);
        Change.Value.Running = Tween.To(() => share, value => Look.Fog = Mix(start, fog, share = value), 1, seconds)
            .WithEase(Ease.Linear).InRealTime();
    }

    private static Fog Mix(Fog start, Fog end, float share) => end with
    {
        Color = Color.Lerp(start.Color, end.Color, share),
        Density = float.Lerp(start.Density, end.Density, share),
        Start = float.Lerp(start.Start, end.Start, share),
        End = float.Lerp(start.End, end.End, share),
    };

    private sealed class FogChange
    {
        public Tween? Running { get; set; }
    }
}
