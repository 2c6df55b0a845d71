/*
 * Declares the configs, components and small value types that the content tests write as JSON and
 * load back. Content picks a concrete class by its name, as in "class": "Crate", and fills the
 * members marked Authored, whose initial values are what a fresh object holds before that.
 * Arguments of Authored attach conditions to single members. Crate, Ship and Oven also act on the
 * filled values: OnLoaded derives or refuses them, while FindMistakes returns messages instead of
 * throwing. The types refer to one another, Crate even to itself, so a change to one can reach
 * several tests.
 */
namespace Farmstead.Engine.Tests.Content;

/// <summary>
/// Calm has the value 0, so it is also what Crate.Mood holds until something is assigned.
/// </summary>
public enum Mood
{
    Calm,
    Angry,
}

/// <summary>
/// The values are single bits that combine by OR: Color | Sprite is 1 | 2 = 3, so a further member
/// would need 4.
/// </summary>
[Flags]
public enum Parts
{
    None = 0,
    Color = 1,
    Sprite = 2,
}

/// <summary>
/// A record struct compares by value, which lets tests compare whole lists of rows. Content writes
/// it by position, as in [3, 3], or by name, as in { "build": 5 }.
/// </summary>
[Authored]
public readonly record struct PriceRow(int Build, int Upgrade);

/// <summary>
/// A class without its own equality: two lids are equal when they are the same instance. The test
/// of changing window shapes depends on this to tell kept lids from replaced ones.
/// </summary>
[Authored]
public sealed class Lid
{
    public string Color { get; set; } = "red";

    public int Weight { get; set; } = 3;
}

public abstract class Effect
{
    [Authored] public string Id { get; private set; } = "";

    [Authored] public float Share { get; private set; } = 1;
}

public sealed class Discount : Effect
{
    [Authored] public Crate? For { get; private set; }
}

public sealed class Gift : Effect;

public sealed class Between<T> : Effect
{
    /// <summary>
    /// T has no constraint, so for a value type T? is T itself: Between&lt;int&gt; starts with a
    /// Min of 0, Between&lt;string&gt; with null.
    /// </summary>
    [Authored] public T? Min { get; private set; }
}

public sealed class Shop
{
    public sealed class Sale : Effect;
}

public static class Shelves
{
    public const string Left = "left";
    public const string Right = "right";
}

/// <summary>A config with a field of every kind.</summary>
public class Crate : ConfigAsset, ILoaded, ISelfChecking
{
    /// <summary>
    /// Content writes this private field as "price", without the underscore.
    /// </summary>
    [Authored(Signed = true)] private int _price = 7;

    public int Price => _price;

    [Authored] public double Worth { get; private set; }

    [Authored] public bool IsOpen { get; private set; } = true;

    [Authored] public float OpenDuration { get; private set; }

    [Authored, AudioRange(0, 1)] public float Creak { get; private set; }

    [Authored(Text = true, Optional = true)] public string Title { get; private set; } = "";

    [Authored(Text = true, Optional = true)] public List<string> Lines { get; private set; } = [];

    [Authored(Words = typeof(Shelves))] public List<string> Places { get; private set; } = [];

    [Authored] public Color Paint { get; private set; }

    [Authored] public Mood Mood { get; private set; }

    [Authored] public Parts Parts { get; private set; }

    [Authored] public TimeSpan Ripens { get; private set; }

    [Authored(Least = 1)] public Vector2 Size { get; private set; }

    [Authored] public Curve Growth { get; private set; } = new();

    [Authored] public List<PriceRow> Rows { get; private set; } = [];

    [Authored] public Lid Lid { get; private set; } = null!;

    /// <summary>
    /// Starts as a blue lid of weight 3: the initializer replaces the colour and leaves the weight
    /// of a new Lid.
    /// </summary>
    [Authored] public Lid? Spare { get; private set; } = new() { Color = "blue" };

    [Authored] public Effect? Effect { get; private set; }

    [Authored] public List<Effect> Effects { get; private set; } = [];

    [Authored] public Dictionary<Crate, int> Swaps { get; private set; } = [];

    [Authored] public Dictionary<Mood, string> Words { get; private set; } = [];

    [Authored] public Crate? Next { get; private set; }

    [Authored] public Crate[] All { get; private set; } = [];

    [Authored] public SceneObject? Model { get; private set; }

    [Authored] public Sprite? Picture { get; private set; }

    [Authored] public Type? Screen { get; private set; }

    [Authored] public int? Limit { get; private set; }

    [Authored, QueuesBehind] public int Turn { get; private set; }

    /// <summary>The next crate's price, which must have been read by then.</summary>
    public int? NextPrice { get; private set; }

    /// <summary>
    /// Copies the price once, so a later change of the next crate does not show here. Without a
    /// next crate the result is null, not 0.
    /// </summary>
    public void OnLoaded() => NextPrice = Next?.Price;

    public IEnumerable<string> FindMistakes()
    {
        // Runs when the caller enumerates the result, not when it calls the method. A price of 0
        // yields nothing, -1 yields one message.
        if (_price < 0) yield return "The price is below 0.";
    }
}

/// <summary>A number of crates, which files can write as the one that follows them in the queue.</summary>
public sealed class QueuesBehindAttribute() : CountedAttribute("Queue", nameof(Crate.Next));

/// <summary>
/// Adds no members. It lets a member declared as Crate receive a derived class, as Red's next crate
/// does in StoreTests.
/// </summary>
public sealed class BigCrate : Crate;

/// <summary>A config that cannot do without its cargo.</summary>
public sealed class Ship : ConfigAsset, ISelfChecking
{
    [Authored] public Crate Cargo { get; private set; } = null!;

    /// <summary>
    /// Reads Cargo without a null check, so Cargo must be filled before this is called. A price of
    /// 1000 passes, 1001 gives the message.
    /// </summary>
    public IEnumerable<string> FindMistakes() => Cargo.Price > 1000 ? ["Nobody insures that."] : [];
}

[Authored(Signed = true)]
public readonly record struct Hours(int From, int Until) : IRange
{
    /// <summary>
    /// Implemented explicitly, so the bounds are seen through IRange and Hours itself offers From
    /// and Until. Hours(8, 20) gives 8 and 20 as doubles.
    /// </summary>
    double IRange.Lowest => From;

    double IRange.Highest => Until;
}

[Authored]
public sealed class Shelf
{
    [Authored, Guid] public string Id { get; set; } = "";

    [Authored(Distinct = true)] public Crate? Board { get; set; }
}

public sealed class CrateLink : IAssetLink
{
    public string AssetGuid { get; set; } = "";
}

/// <summary>A config whose fields say what makes sense in them.</summary>
public sealed class Stall : ConfigAsset
{
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored(Text = true)] public string Sign { get; private set; } = "";

    [Authored(Needed = true)] public double Price { get; private set; }

    [Authored(Most = 24)] public Hours Open { get; private set; }

    [Authored(Needed = true)] public List<Shelf> Shelves { get; private set; } = [];

    [Authored(Needed = true)] public CrateLink View { get; private set; } = new();

    [Authored(Least = 2)] public List<int> Sizes { get; private set; } = [];

    [Authored(Whole = true)] public List<Oven> Ovens { get; private set; } = [];

    [Authored] public List<Crate> Crates { get; private set; } = [];

    [Authored(Rising = true)] public List<float> Steps { get; private set; } = [];

    [Authored(Rising = true)] public Curve Growth { get; private set; } = new();

    [Authored(Text = true, Optional = true, Distinct = true)] public string Motto { get; private set; } = "";

    [Authored(Drawings = true)] public Dictionary<string, int> Lamps { get; private set; } = [];

    [Authored(Text = true)] public string Queue { get; private set; } = "{0} wait";

    [Authored(Skins = true)] public string Wears { get; private set; } = "";
}

public sealed class Lamp : Component
{
    [Authored] public SceneObject Light { get; private set; } = null!;
}

/// <summary>A class that cannot work with every value.</summary>
public sealed class Oven : ConfigAsset, ILoaded
{
    private int _heat;

    [Authored(Signed = true)] public int Heat
    {
        get => _heat;
        // Refuses a negative value at the moment it is assigned and keeps the old one; 0 is
        // accepted.
        private set => _heat = value >= 0 ? value : throw new ArgumentException("An oven is never that cold.");
    }

    /// <summary>
    /// The upper bound is checked here and not in the setter, so 301 can be assigned and fails once
    /// loading calls this method; 300 passes.
    /// </summary>
    public void OnLoaded()
    {
        if (Heat > 300) throw new InvalidOperationException("The bread would burn.");
    }
}

public class Note : Component
{
    [Authored] public string Words { get; set; } = "";
}

public sealed class RedNote : Note
{
    [Authored] public int Red { get; private set; }
}

/// <summary>A component with references of every kind.</summary>
public sealed class Board : Component
{
    [Authored] public SceneObject? Target { get; private set; }

    [Authored] public Note? Note { get; private set; }

    /// <summary>
    /// Filled without being written in content: it takes the Note on the board's own object and
    /// stays null if there is none, even if objects below have notes.
    /// </summary>
    [Authored(Own = true)] public Note? Own { get; private set; }

    [Authored] public List<SceneObject> Spots { get; private set; } = [];

    [Authored] public List<Note> Notes { get; private set; } = [];

    [Authored] public Crate? Crate { get; private set; }

    [Authored] public List<PriceRow> Rows { get; private set; } = [];

    [Authored] public PriceRow Price { get; private set; }

    [Authored] public Lid Lid { get; private set; } = new();

    [Authored] public List<Lid> Lids { get; private set; } = [];

    [Authored] public Effect? Effect { get; private set; }
}
