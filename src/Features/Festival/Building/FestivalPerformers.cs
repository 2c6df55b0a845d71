using Farmstead.Core;

namespace Farmstead.Festival;

/// <summary>Lets somebody perform on the village's stage while a festival runs.</summary>
public sealed class FestivalPerformers : Component, IFollower
{
    /// <summary>The object with all who perform on the stage.</summary>
    [Authored] private SceneObject _performers = null!;

    protected override void OnEnabled() => this.Follow(FestivalManager.Instance.ActiveCount, count => _performers.Active = count > 0);

    protected override void OnDisabled() => this.StopFollowing();
}
