namespace Farmstead.Economy;

public enum PlayerCharacteristicsType
{
    None = 0,
    Speed = 1,
    Damage = 2,
    Health = 3,
}

/// <summary>
/// Names something that adds to what the player can do, such as a tool: a later contribution replaces the earlier one.
/// </summary>
public sealed class PlayerCharacteristicsId : ConfigAsset
{
    [Authored, Guid] public string Key { get; private set; } = "";
}

/// <summary>What a tool or anything else adds to a characteristic of the player.</summary>
[Authored]
public sealed record PlayerCharacteristicsInfo
{
    public PlayerCharacteristicsType Type { get; set; }

    [Authored(Signed = true)] public float Value { get; set; }

    public PlayerCharacteristicsId Id { get; set; } = null!;
}

/// <summary>One characteristic of the player, what everybody has of it, and how much of it there can be.</summary>
public sealed class PlayerCharacteristicsConfigEntity : ConfigAsset
{
    [Authored] public PlayerCharacteristicsInfo DefaultInfo { get; private set; } = new();

    [Authored] public Sprite? Sprite { get; private set; }

    [Authored(Text = true)] public string Title { get; private set; } = "";

    [Authored] public float MaxValue { get; private set; }
}

/// <summary>All characteristics of the player, in the order in which they are shown.</summary>
public sealed class PlayerCharacteristicsConfig : ConfigAsset
{
    [Authored] public List<PlayerCharacteristicsConfigEntity> Entities { get; private set; } = [];
}
