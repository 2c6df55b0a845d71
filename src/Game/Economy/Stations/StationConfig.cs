using Farmstead.Audio;
using Farmstead.Cafe;

namespace Farmstead.Economy;

/// <summary>A kind of station and what it makes, the same in every level that has it.</summary>
public sealed class StationConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The name of the station that the player reads.</summary>
    [Authored(Text = true, Distinct = true)] private string _name = "";

    /// <summary>The key of the name of its goods, as somebody asks for them.</summary>
    [Authored(Text = true, Distinct = true)] public string Goods { get; private set; } = "";

    /// <summary>Names the station in goals and tasks, in what is saved and in the statistics.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>The station's goods, as popups and the stall itself show them.</summary>
    [Authored(Needed = true, Distinct = true)] public Sprite? MainSprite { get; private set; }

    /// <summary>The picture of one piece of the station's goods, as guests order it.</summary>
    [Authored(Needed = true, Distinct = true)] public Sprite? OrderSprite { get; private set; }

    /// <summary>The picture of the goods that lie about on counters; left out, single pieces.</summary>
    [Authored] public Sprite? CounterSprite { get; private set; }

    /// <summary>What the greeting in a new level draws the station on, in the colour of its stall.</summary>
    [Authored(Needed = true)] public Sprite? CardSprite { get; private set; }

    /// <summary>The template of a place at the station where one cook works.</summary>
    [Authored] public StationEntity? EntityPrefab { get; private set; }

    /// <summary>The view of one piece of the station's goods on the kitchen counter.</summary>
    [Authored] public PointOrderView? PointOrderPrefab { get; private set; }

    /// <summary>Shows one piece of the station's goods in somebody's hand.</summary>
    [Authored] public ObjectSkinInfo? PurchasedOrderSkinInfo { get; private set; }

    /// <summary>The sound when the stall is tapped.</summary>
    [Authored] public AudioSystemUnit? TapSound { get; private set; }

    /// <summary>The key of the station's name that the player reads.</summary>
    public new string Name => _name;

    public IEnumerable<string> FindMistakes()
    {
        if (Id.Length == 0) yield return "A station needs an \"id\": goals and statistics know it by that.";
    }
}
