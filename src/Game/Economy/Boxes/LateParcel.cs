using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// A parcel that takes the place of a box that has opened behind a window, so that the player does not miss it: when the window
/// has gone, it opens before their eyes.
/// </summary>
public sealed class LateParcel : Component
{
    /// <summary>Seconds in which the player sees the parcel closed.</summary>
    private const float Pause = 0.6f;

    /// <summary>Appears when the parcel opens.</summary>
    [Authored] private EffectSpawner _openEffect = null!;

    [Authored] private GameImpactInfo _openImpact = new();

    private Skeleton? _content;
    private float _seenFor;

    /// <param name="content">Who was in the parcel; none for one that held a place to work.</param>
    public void Hide(Skeleton? content)
    {
        _content = content;
        _content?.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (ScreensManager.Instance.IsScreenCovered || (_seenFor += Clock.UnscaledDelta) < Pause) return;
        _content?.Enabled = true;
        _openEffect.Spawn();
        _openImpact.Impact();
        Object.Destroy();
    }
}
