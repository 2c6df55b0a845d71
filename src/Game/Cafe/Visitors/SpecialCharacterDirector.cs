using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Watches over the only figure of a group, such as the critic.</summary>
public abstract class SpecialCharacterDirector<T> : LevelControllerMB where T : CharacterImpl
{
    /// <summary>The group of which there is only one figure at a time.</summary>
    [Authored] public LevelCharactersContainer Container { get; private set; } = null!;

    /// <summary>The only figure of the group; none while it is not in the level.</summary>
    public virtual ChangeableValueObject<Character> Character { get; } = new();

    public T? CharacterImpl { get; private set; }

    protected override void InitializeImpl()
    {
        this.Hear(Container.OnPreInitCharacter, OnPreInitCharacter);
        this.Hear(Container.OnSpawnCharacter, OnSpawnCharacter);
        Character.OnOldValueRemovedEvent += OnCharacterLeft;
        this.Hear(Character, OnCharacterCame);
    }

    protected override void DisposeImpl()
    {
        if (Character.Value is { } character) Container.KillCharacter(character);
        Character.Value = null;
        // The director stops listening only now, so that the leaving is heard as well.
        Character.OnOldValueRemovedEvent -= OnCharacterLeft;
    }

    /// <summary>The figure was taken from its pool and is about to begin its life.</summary>
    protected virtual void PreInitializeCharacterImpl(Character character) { }

    protected virtual void InitializeCharacterImpl(Character character) { }

    protected virtual void DisposeCharacterImpl(Character character) { }

    private void OnPreInitCharacter(Character character) => Character.Value = character;

    private void OnSpawnCharacter(Character character)
    {
        if (Character.Value is { } current) InitializeCharacterImpl(current);
    }

    private void OnKilled(Character character) => Character.Value = null;

    private void OnCharacterCame(Character? character)
    {
        if (character is null) return;
        character.OnKilled += OnKilled;
        CharacterImpl = character.Impl as T;
        PreInitializeCharacterImpl(character);
    }

    private void OnCharacterLeft(Character? character)
    {
        if (character is null) return;
        character.OnKilled -= OnKilled;
        DisposeCharacterImpl(character);
        CharacterImpl = null;
    }
}
