using Farmstead.Ui;

namespace Farmstead.Service;

/// <summary>Is the player's own figure and wears what the player has chosen.</summary>
public sealed class PlayerCharacterExtension : CharacterExtension;

/// <summary>Serves itself.</summary>
public sealed class SelfServeCharacterExt : CharacterExtension;

/// <summary>Shows its joy over a double price.</summary>
public sealed class DoubleRewardCharacterExt : CharacterExtension
{
    /// <summary>Rises above the figure.</summary>
    [Authored] private OnLevelAnimatedNumberInfoUiElement? _doubleInfoPrefab;

    public void PlayDouble() => Character.Show(_doubleInfoPrefab);
}
