using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Skins;

namespace Farmstead.Cafe;

/// <summary>Marks the player's own figure, which wears what the player has chosen.</summary>
public sealed class PlayerCharacterExtension : CharacterExtension
{
    private ComplexSkeletalCharacterVisual? _complexVisual;

    protected override void InitializeImpl()
    {
        _complexVisual = Character.VisualController as ComplexSkeletalCharacterVisual;
        var clothes = LocalSkinsHandler.Instance;
        clothes.OnSkinChanged += OnSkinChanged;
        this.AtEnd(() => clothes.OnSkinChanged -= OnSkinChanged);
        foreach (var slot in clothes.Slots.Values) OnSkinChanged(slot);
    }

    private void OnSkinChanged(SkinSlot slot) => _complexVisual?.SetSkin(slot);
}

/// <summary>Marks guests who serve themselves.</summary>
public sealed class SelfServeCharacterExt : CharacterExtension;

/// <summary>Lets the figure show its joy over a double price.</summary>
public sealed class DoubleRewardCharacterExt : CharacterExtension
{
    /// <summary>Rises above a figure at a double price.</summary>
    [Authored] private OnLevelAnimatedNumberInfoUiElement? _doubleInfoPrefab;

    public void PlayDouble() => Character.Show(_doubleInfoPrefab);
}
