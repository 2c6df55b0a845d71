namespace Farmstead.Levels;

/// <summary>
/// Welcomes whoever has been through all places and begins another round: with decoration, and a stall in other colours.
/// </summary>
public sealed class RoundStartLevelExt : LocalLevelExt
{
    /// <summary>Decorates the first level when the player begins a new round through all places.</summary>
    [Authored] private SceneObject _decoration = null!;

    [Authored] private Picture _stall = null!;

    /// <summary>The colours of the stall, by the names that its drawing gives them.</summary>
    [Authored] private Dictionary<string, Color> _stallColors = [];

    protected override void PostInitializeImpl()
    {
        if (!LevelsManager.Instance.MainProvider.Config.IsRoundStart) return;
        _decoration.Active = true;
        _stall.Sprite = _stall.Sprite?.In(_stallColors);
    }
}
