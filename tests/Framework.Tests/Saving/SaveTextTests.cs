/*
 * Checks how save records become text, how that text is read back, and how it is packed into
 * bytes. The private records at the end are wrapped in a StovanicSaveInfo. GetSaveJSON writes the
 * wrapped object, and LoadInfo fills that same object and returns whether everything was taken.
 * BinarySaveFormat puts a length before the text and gives an empty string for bytes it can't
 * accept. Full() builds a fresh, filled record per call, so the tests share no state. Comparing
 * versions is tested here too, apart from the records.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Saving;

public sealed class SaveTextTests
{
    /// <summary>
    /// The explicit numbers tell the two written forms apart: as a value Cow becomes 3, though it
    /// is declared second, and as a dictionary key it becomes "Cow".
    /// </summary>
    private enum Animal
    {
        Hen = 1,
        Cow = 3,
    }

    [Fact]
    public void EveryKindOfMemberHasItsForm()
    {
        var info = new StovanicSaveInfo(Full());
        Assert.Equal(("Full", "Farm.Full.stovasave"), (info.Key, info.FileName));
        // The order is that of declaration, except that a stall's inherited Name follows its own
        // members. Unmarked, Count and the computed IsBig must not appear. The escapes are literal
        // in a raw string: the hen is written as a surrogate pair, while ä stays as it is.
        Assert.Equal(Unspaced("""
            {"_count":-7,"Big":1E+20,"Whole":1.0,"Small":0.1,"Nothing":"NaN","IsOpen":true,"Text":"käse \"\uD83D\uDC14\"",
            "Missing":null,"Animal":3,"Midnight":"2026-03-01T00:00:00","Moment":"2026-03-01T10:20:30.1234Z","Span":"1.02:03:04",
            "Watched":{"Value":5},"WatchedText":{"Value":null},"Ids":{"7":["a","b"]},"Fed":{"Cow":2.5},
            "Place":{"X":1.0,"Y":-2.5,"Z":0.0},
            "Stalls":[{"Level":4,"Goods":["milk"],"IsOpen":true,"Price":2.0,"Speed":0.1,"Built":"2026-03-01T00:00:00","Name":"cart"}],
            "SaveVersionIndex":0}
            """), info.GetSaveJSON());
    }

    [Fact]
    public void AReadRecordIsWrittenLikeTheFirst()
    {
        var text = new StovanicSaveInfo(Full()).GetSaveJSON();
        var copy = new FullRecord();
        var info = new StovanicSaveInfo(copy);
        info.LoadInfo(text);
        // NaN is written as a word but read as zero, so this is the one place where the second
        // text differs.
        Assert.Equal(text.Replace("\"NaN\"", "0.0", StringComparison.Ordinal), info.GetSaveJSON());
        Assert.True(copy.IsLoaded);
        Assert.Equal((true, 5, DateTimeKind.Utc), (copy.Watched.HasValue, copy.Watched.Value, copy.Moment.Kind));
        // An emptied value falls back to int's zero, not to the 5 given to the constructor.
        copy.Watched.RemoveValue();
        Assert.Equal(0, copy.Watched.Value);
    }

    /// <summary>What stands in the file, and what the record with its defaults becomes.</summary>
    [Theory]
    [InlineData("{}", "7 hay 1 0")]
    [InlineData("""{"Level":null,"Name":null,"Unknown":3}""", "7 hay 1 0")]
    [InlineData("""{"Level":4.0,"Name":"2026-03-01T00:00:00"}""", "4 2026-03-01T00:00:00 1 0")]
    [InlineData("""{"Level":"12","Name":5}""", "12 5 1 0")]
    [InlineData("""{"Level":99999999999,"Name":"oats"}""", "7 oats 1 0")]
    [InlineData("""{"Stalls":[{"Level":"x","Name":"cart"},3,{"Level":2}],"Fed":{"Cow":2,"Unicorn":9}}""", "7 hay 2 1")]
    [InlineData("""{"Level":{},"Stalls":[null,{"Level":null,"Name":null,"Goods":null}],"Fed":{"Cow":null}}""", "7 hay 1 0")]
    public void OnlyWhatFitsIsTaken(string text, string expected)
    {
        var record = new FarmRecord();
        new StovanicSaveInfo(record).LoadInfo(text);
        // A member that doesn't fit keeps its default, and a list or dictionary loses just the bad
        // entries. In the sixth case the 3 is dropped, the stall with Level "x" stays at Level 1,
        // and "Unicorn" is no Animal, which leaves two stalls and one Fed entry.
        Assert.Equal(expected, $"{record.Level} {record.Name} {record.Stalls.Count} {record.Fed.Count}");
        Assert.All(record.Stalls, stall => Assert.True(stall is { Level: 1 or 2, Name: not null, Goods: not null }));
    }

    /// <summary>A damaged save or a clock that was far ahead must not bring what nobody can reckon with.</summary>
    [Fact]
    public void ValuesWithoutEndAreReadAsOthers()
    {
        // Starts from filled values so that a zero afterwards proves a replacement: Big was 1e20
        // and Small 0.1.
        var record = Full();
        var isWhole = new StovanicSaveInfo(record).LoadInfo($$"""
            {"Big":"Infinity","Small":"NaN","Moment":"9999-12-31T23:59:59Z","Span":"-10675199.02:48:05.4775808","Text":"{{new string('x', 100_000)}}"}
            """);
        // Numbers that aren't finite become zero, while dates and spans are pulled to a limit: the
        // year 9999 becomes 3000, and the smallest TimeSpan becomes -365,000 days.
        Assert.Equal((0d, 0f, 3000, -365_000), (record.Big, record.Small, record.Moment.Year, record.Span.Days));
        // The overlong text is not cut but passed over, so the old one stays, and the result
        // reports that something was not taken.
        Assert.Equal((Full().Text, false), (record.Text, isWhole));
    }

    /// <summary>Else an empty farm would be played, and nobody told.</summary>
    [Theory]
    [InlineData("""{"Stalls":{}}""", false)]
    [InlineData("""{"Fed":[]}""", false)]
    [InlineData("""{"Stalls":[],"Fed":{}}""", true)]
    public void AnEmptyListIsNoEmptySetOfNames(string text, bool isWhole) =>
        Assert.Equal(isWhole, new StovanicSaveInfo(new FarmRecord()).LoadInfo(text));

    /// <summary>
    /// Unlike a bad member, a bad root or broken JSON throws. ThrowsAny is needed because the
    /// parser may throw a type derived from JsonException.
    /// </summary>
    [Theory]
    [InlineData("[1]")]
    [InlineData("{\"Level\":")]
    public void WhatIsNoRecordIsRefused(string text) =>
        Assert.ThrowsAny<JsonException>(() => new StovanicSaveInfo(new FarmRecord()).LoadInfo(text));

    [Fact]
    public void WhatCannotBeSavedIsSaid()
    {
        var loop = new Knot();
        loop.Other = loop;
        // Both values pass the constructor and fail when written: one refers to itself without
        // end, the other is a ConfigAsset.
        foreach (var value in new object[] { loop, new Asset() })
            Assert.Throws<InvalidOperationException>(() => new StovanicSaveInfo(new AnyRecord { Value = value }).GetSaveJSON());
        // Here the constructor itself throws, before any text is asked for.
        Assert.Throws<InvalidOperationException>(() => new StovanicSaveInfo(new NamelessRecord<int>()));
    }

    /// <summary>
    /// The length is stored in groups of seven bits, lowest first, with the top bit set while more
    /// follow. For 300 the low group is 44, or 2C, which becomes AC with the top bit; 300 / 128
    /// leaves 02.
    /// </summary>
    [Theory]
    [InlineData(127, "7F")]
    [InlineData(128, "8001")]
    [InlineData(300, "AC02")]
    [InlineData(16384, "808001")]
    public void TheFileBeginsWithItsLength(int length, string prefix)
    {
        var text = new string('x', length);
        var bytes = BinarySaveFormat.Write(text);
        Assert.StartsWith(prefix + "7878", Convert.ToHexString(bytes), StringComparison.Ordinal);
        Assert.Equal(text, BinarySaveFormat.Read(bytes));
        Assert.Equal("", BinarySaveFormat.Read(bytes[..^1]));
        // Turns an x in the middle of the text into a y. The length still matches and the letter
        // is valid, so the refusal must come from a check of the content.
        bytes[length / 2]++;
        Assert.Equal("", BinarySaveFormat.Read(bytes));
    }

    /// <summary>
    /// In the second case the top bit of all six bytes promises another, so the length never ends.
    /// The third stops right after its text and is still accepted. The last holds the same 027B7D
    /// inside a longer wrapping.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("FFFFFFFFFFFF", "")]
    [InlineData("027B7D", "{}")]
    [InlineData("0001000000FFFFFFFF01000000000000000601000000027B7D0B", "{}")]
    public void OldAndDamagedFilesAreRead(string bytes, string text) =>
        Assert.Equal(text, BinarySaveFormat.Read(Convert.FromHexString(bytes)));

    /// <summary>
    /// As text 1.10 would come before 1.9. A missing part counts as zero, and a part that is no
    /// number keeps its place: if x were skipped, 1.4 would beat 1.0.5.
    /// </summary>
    [Theory]
    [InlineData("1.10", "1.9", 1)]
    [InlineData("1.2", "1.2.0", 0)]
    [InlineData("1.x.4", "1.0.5", -1)]
    public void VersionsAreComparedByNumbers(string one, string other, int order)
    {
        Assert.Equal(order, new AppVersion(one).CompareTo(new AppVersion(other)));
        // Equal versions are no upgrade, so this is true in the first case alone.
        Assert.Equal(order > 0, AppVersionUtils.IsUpgrade(new AppVersion(one), new AppVersion(other), new AppVersion(one)));
    }

    /// <summary>
    /// Missing, Watched and WatchedText are left out to show how defaults are written. Midnight has
    /// no time zone and gets no Z. RoundtripKind keeps Moment in UTC; without it Parse would turn
    /// it into local time, and the text would depend on the machine.
    /// </summary>
    private static FullRecord Full() => new()
    {
        Count = -7,
        Big = 1e20,
        Whole = 1,
        Small = 0.1f,
        Nothing = double.NaN,
        IsOpen = true,
        Text = "käse \"🐔\"",
        Animal = Animal.Cow,
        Midnight = new DateTime(2026, 3, 1),
        Moment = DateTime.Parse("2026-03-01T10:20:30.1234Z", CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind),
        Span = new TimeSpan(1, 2, 3, 4),
        Ids = { [7] = ["a", "b"] },
        Fed = { [Animal.Cow] = 2.5 },
        Place = new Vector3(1, -2.5f, 0),
        Stalls = [new Stall { Level = 4, Goods = { "milk" }, Name = "cart" }],
    };

    /// <summary>
    /// Lets the expected JSON be broken over lines, whatever line endings the source has. Spaces
    /// are not touched.
    /// </summary>
    private static string Unspaced(string text) => text.ReplaceLineEndings("");

    /// <summary>
    /// Moving or renaming a marked member changes the text that EveryKindOfMemberHasItsForm
    /// expects.
    /// </summary>
    [SaveName("Farm.Full")]
    private sealed class FullRecord : StovanicSaveData
    {
        [StovanicSave] private int _count;
        [StovanicSave] public double Big;
        [StovanicSave] public double Whole;
        [StovanicSave] public float Small;
        [StovanicSave] public double Nothing;
        [StovanicSave] public bool IsOpen;
        [StovanicSave] public string? Text;
        [StovanicSave] public string? Missing;
        [StovanicSave] public Animal Animal;
        [StovanicSave] public DateTime Midnight;
        [StovanicSave] public DateTime Moment;
        [StovanicSave] public TimeSpan Span;
        [StovanicSave] public ChangeableValue<int> Watched = new(5);
        [StovanicSave] public ChangeableValueObject<string> WatchedText = new();
        [StovanicSave] public SafeDictionary<int, HashSet<string>> Ids = [];
        [StovanicSave] public Dictionary<Animal, double> Fed = [];
        [StovanicSave] public Vector3 Place;
        [StovanicSave] public Stall[] Stalls = [];
        [JsonIgnore] public int Unmarked = 3;

        /// <summary>
        /// Lets Full() reach the private field, which is saved under its own name, _count.
        /// </summary>
        public int Count
        {
            set => _count = value;
        }

        [JsonIgnore] public bool IsLoaded { get; private set; }

        public override void LoadFinish() => IsLoaded = true;
    }

    [SaveName("Farm")]
    private sealed class FarmRecord : StovanicSaveData
    {
        /// <summary>
        /// The defaults of this record are the "7 hay 1 0" of the theory: they show through
        /// wherever the text offers nothing usable.
        /// </summary>
        [StovanicSave] public int Level { get; private set; } = 7;

        [StovanicSave] public string Name { get; private set; } = "hay";

        /// <summary>
        /// Starts with one stall so that replacing can be told from adding: two stalls read give a
        /// count of 2, not 3.
        /// </summary>
        [StovanicSave] public List<Stall> Stalls { get; } = [new()];

        [StovanicSave] public Dictionary<Animal, int> Fed { get; } = [];
    }

    [SaveName("Any")]
    private sealed class AnyRecord : StovanicSaveData
    {
        [StovanicSave] public object? Value { get; set; }
    }

    /// <summary>Open to a type, so that no store takes it for a record of the game.</summary>
    private sealed class NamelessRecord<T> : StovanicSaveData;

    private class Place
    {
        public string Name { get; set; } = "";
    }

    /// <summary>
    /// Its members carry no mark and are saved all the same, as part of a marked member. Goods is
    /// written and read although it has no setter.
    /// </summary>
    private sealed class Stall : Place
    {
        public int Level { get; set; } = 1;

        public List<string> Goods { get; } = [];

        public bool IsOpen { get; set; } = true;

        public double Price { get; set; } = 2;

        public float Speed { get; set; } = 0.1f;

        public DateTime Built { get; set; } = new(2026, 3, 1);

        public bool IsBig => Level > 3;
    }

    private sealed class Asset : ConfigAsset;

    private sealed class Knot
    {
        public Knot? Other { get; set; }
    }
}
