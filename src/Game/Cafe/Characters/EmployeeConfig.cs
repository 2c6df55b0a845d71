namespace Farmstead.Cafe;

/// <summary>Somebody special whom an upgrade hires.</summary>
public sealed class EmployeeConfig : ConfigAsset
{
    /// <summary>The name of the special employee in quests and statistics.</summary>
    [Authored, Guid] public string Key { get; private set; } = "";

    /// <summary>The title of the upgrade that hires the special employee.</summary>
    [Authored(Text = true)] public string BoostTitle { get; private set; } = "";

    /// <summary>The name of the employee, as the player reads it.</summary>
    [Authored(Text = true, Needed = true)] public new string Name { get; private set; } = "";

    /// <summary>The name by which quests call the special employee.</summary>
    [Authored(Text = true)] public string QuestsName { get; private set; } = "";

    /// <summary>The special employee who comes to the level, and the box in which they come.</summary>
    [Authored] public EmployeeSpawnData SpawnData { get; private set; } = new();
}

/// <summary>A kind of figure in the level. All that it tells is which figures are of the same kind.</summary>
public sealed class CharacterType : ConfigAsset;
