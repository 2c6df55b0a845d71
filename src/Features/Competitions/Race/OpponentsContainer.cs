using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Competitions;

/// <summary>The villagers who take part in races.</summary>
public sealed class OpponentsContainer : ConfigAsset
{
    [Authored(Needed = true)] public List<Villager> Villagers { get; private set; } = [];

    /// <summary>Finds a villager by the look; none when there is nobody who looks like that.</summary>
    public Villager? Find(string look) => Villagers.Find(villager => villager.Look == look);

    /// <summary>
    /// Draws a villager whom the player has met, and who is not yet among the rivals of the race; when all are, the next one whom
    /// the player would meet.
    /// </summary>
    public Villager Draw(IEnumerable<string> others)
    {
        var place = LevelsManager.IsCreated ? LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value : 0;
        var free = Villagers.ExceptBy(others, static villager => villager.Look).OrderBy(static villager => villager.FirstPlace).ToList();
        return free.FindAll(villager => villager.FirstPlace <= place).GetRandomElement() ?? free[0];
    }
}

/// <summary>A villager who lives along the road, and can be a rival in races.</summary>
[Authored]
public sealed class Villager
{
    /// <summary>The villager's look: a skin of the figure, with clothes and all. It names the villager in saves.</summary>
    [Guid, Authored(Skins = true)] public string Look { get; set; } = "";

    /// <summary>The villager's name, as it stands on their boat.</summary>
    [Authored(Text = true)] public string Name { get; set; } = "";

    /// <summary>The level from which on the player meets the villager in races.</summary>
    [WonLevels] public int FirstPlace { get; set; }
}
