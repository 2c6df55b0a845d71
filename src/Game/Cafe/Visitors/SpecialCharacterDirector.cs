using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Watches over the one special figure of a group in the level, such as a visitor.</summary>
public abstract class SpecialCharacterDirector<T> : LevelControllerMB where T : CharacterImpl
{
    /// <summary>
    /// The group in the level to which the special figure belongs, such as a visitor, that is watched over here.
    /// </summary>
    [Authored] protected LevelCharactersContainer Container { get; private set; } = null!;

    /// <summary>The figure of a special visitor, such as the critic; none while it is not in the level.</summary>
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
        // What watches over a special visitor stops listening only now, so that it has also heard this visitor leave.
        Character.OnOldValueRemovedEvent -= OnCharacterLeft;
    }

    /// <summary>The figure was taken from its pool and is about to begin its life.</summary>
    protected virtual void PreInitializeCharacterImpl(Character character) { }

    /// <summary>Called when the special visitor stands in the level.</summary>
    protected virtual void InitializeCharacterImpl(Character character) { }

    /// <summary>Called when a special figure, such as the investor, leaves the level.</summary>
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
