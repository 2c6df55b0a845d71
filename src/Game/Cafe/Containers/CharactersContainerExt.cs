using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Changes something about everybody who joins a group.</summary>
public abstract class CharactersContainerExt : OwnedPart<ISpecificContainer>
{
    public ISpecificContainer Container => Owner;

    public void Update(float deltaTime) => UpdateImpl(deltaTime);

    /// <summary>The newcomer is in the list.</summary>
    public abstract void CharacterInserted(ISpecificContainer container, Character character);

    /// <summary>The newcomer's life has not begun yet.</summary>
    public abstract void CharacterPreInit(ISpecificContainer container, Character character);

    /// <summary>The newcomer lives.</summary>
    public abstract void CharacterPostInit(ISpecificContainer container, Character character);

    /// <summary>The newcomer was announced to everybody.</summary>
    public abstract void CharacterFinishCreate(ISpecificContainer container, Character character);

    protected virtual void UpdateImpl(float deltaTime) { }
}

/// <summary>Only cares about some moments of a figure's life.</summary>
public abstract class SelectiveCharactersContainerExt : CharactersContainerExt
{
    public override void CharacterInserted(ISpecificContainer container, Character character) { }

    public override void CharacterPreInit(ISpecificContainer container, Character character) { }

    public override void CharacterPostInit(ISpecificContainer container, Character character) { }

    public override void CharacterFinishCreate(ISpecificContainer container, Character character) { }
}

/// <summary>Marks guests who swim: they wear nothing that must stay dry.</summary>
public sealed class SwimContainerExt : SelectiveCharactersContainerExt;

/// <summary>
/// Changes the figures of one container just as those of another, and lets the same upgrades make them faster.
/// </summary>
public sealed class FromMainContainerExt : CharactersContainerExt
{
    [Authored] private LevelCharactersContainer _mainContainer = null!;

    private ISpecificContainer? Main => _mainContainer as ISpecificContainer;

    public override void CharacterInserted(ISpecificContainer container, Character character)
    {
        foreach (var ext in Main?.CommonSpawnExts ?? []) ext.CharacterInserted(container, character);
    }

    public override void CharacterPreInit(ISpecificContainer container, Character character)
    {
        foreach (var ext in Main?.CommonSpawnExts ?? []) ext.CharacterPreInit(container, character);
    }

    public override void CharacterPostInit(ISpecificContainer container, Character character)
    {
        foreach (var ext in Main?.CommonSpawnExts ?? []) ext.CharacterPostInit(container, character);
    }

    public override void CharacterFinishCreate(ISpecificContainer container, Character character) =>
        Main?.SpeedParameter.Apply(character);

    protected override void InitializeImpl()
    {
        if (Main is not { } main) return;
        main.SpeedParameter.OnChanged += OnMainSpeedChanged;
        this.AtEnd(() => main.SpeedParameter.OnChanged -= OnMainSpeedChanged);
        OnMainSpeedChanged(main.SpeedParameter);
    }

    private void OnMainSpeedChanged(ICharacterParameter parameter)
    {
        Container.SpeedParameter.ApplyFromMain(parameter);
        foreach (var character in Container.CharactersEnumerable) parameter.Apply(character);
    }
}

/// <summary>Says whether guests leave with the goods in their hands.</summary>
public sealed class HasOrderInHandsContainerExt : SelectiveCharactersContainerExt
{
    [Authored] private bool _hasCompletedOrderInHands = true;

    public override void CharacterPreInit(ISpecificContainer container, Character character)
    {
        if (character.Exts.GetExt<OrderCharacterExtension>() is { } order) order.HasOrderInHands = _hasCompletedOrderInHands;
    }
}

/// <summary>Gives the first turn to whoever came last.</summary>
public class InsertTopCharactersContainerExt : SelectiveCharactersContainerExt
{
    public override void CharacterInserted(ISpecificContainer container, Character character) =>
        container.ChangeIndex(0, character);
}

/// <summary>Lets everybody in the group begin in another state than usual, and lists each newcomer first.</summary>
public sealed class StartStateContainerExt : InsertTopCharactersContainerExt
{
    [Authored] private CharacterStateLinkBase _startLink = null!;

    public override void CharacterPreInit(ISpecificContainer container, Character character) =>
        character.StateController.StartLink = _startLink;
}

/// <summary>Gives everybody in the group one of several things to wear.</summary>
public sealed class ObjectSkinContainerExt : SelectiveCharactersContainerExt
{
    [Authored] private List<ObjectSkinInfo> _skinsVariations = [];

    public override void CharacterPostInit(ISpecificContainer container, Character character) =>
        character.ObjectSkinController?.SetSkin(_skinsVariations.GetRandomElement(), true);
}

/// <summary>Puts the bar with the figure's work to another place.</summary>
public sealed class ProgressInfoPositionContainerExt : SelectiveCharactersContainerExt
{
    [Authored] private Vector2 _position;

    public override void CharacterPreInit(ISpecificContainer container, Character character)
    {
        if (character.Exts.GetExt<ShowProgressCharacterExtension>() is { } progress) progress.Position = _position;
    }
}

/// <summary>Lets each figure move in one of several ways.</summary>
public sealed class AnimationCharacterExtension : SelectiveCharactersContainerExt
{
    [Authored] private RandomAnimatorClipContainer _newAnimation = new();

    public override void CharacterPreInit(ISpecificContainer container, Character character)
    {
        if (character.AnimatorController.OverrideController is { } clips) AnimatorHelper.SetRandomAnimation(clips, _newAnimation);
    }
}

/// <summary>Lets all figures move in another way than usual.</summary>
public sealed class AnimatorReplaceContainerExt : SelectiveCharactersContainerExt
{
    [Authored] private AnimatorController _animator = null!;

    public override void CharacterPreInit(ISpecificContainer container, Character character) =>
        character.AnimatorController.SetAnimatorController(_animator);
}

/// <summary>Draws the group at another place in the drawing order.</summary>
public sealed class SortingOverrideContainerExt : SelectiveCharactersContainerExt
{
    [Authored] private SortingData _sorting;

    public override void CharacterPreInit(ISpecificContainer container, Character character) => character.SetSorting(_sorting);
}
