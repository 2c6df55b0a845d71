/*
 * Tests how mistakes in content files are found and told. Each test writes small files into a
 * TestContent; most then let a ContentChecker read them all and compare its complete list, so that
 * one complaint too many fails as surely as a missing one. A complaint reads path(line,column):
 * error: sentence, with lines and columns counted from 1. The last tests load the same kind of
 * files in a running game instead, where a mistake must not stop play: they look at what was
 * loaded and take the complaints from the log with TakeErrors.
 */
namespace Farmstead.Engine.Tests.Content;

/// <summary>
/// TestContent brings a running game with it, and scenes are loaded through static methods, so
/// these tests may not run beside others that do the same.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class MistakeTests
{
    /// <summary>
    /// Many cases rest on this shape: the root has one Note and lends its words to the knob
    /// "words", "left" has no component, and "right" has two Notes, so that a reference to its Note
    /// is ambiguous. A new child or knob can also change which name is the nearest in a complaint.
    /// </summary>
    private const string Shelf = """{ "with": ["Note"], "children": [{ "name": "left" }, { "name": "right", "with": ["Note", "Note"] }], "knobs": { "words": "Note.words" } }""";

    /// <summary>What a file says, and what is wrong with it. All cases stand in one file "A".</summary>
    public static TheoryData<string, string> Mistakes => new()
    {
        // How files are written
        { """{ "class": "Crate", "price" 5 }""", "(1,29): error: '5' is invalid after a property name. Expected a ':'." },
        { "{ \"class\": \"Crate\",\n  \"price\": 5, \"price\": 6 }", "(2,15): error: \"price\" is written twice." },
        { """{ "class": "Crate", "price": 5, "Price": 6 }""", "(1,33): error: \"Price\" is written twice." },
        { """{ "class": "Crate" } x""", "(1,22): error: 'x' is invalid after a single JSON value. Expected end of data." },
        { """[]""", "(1,1): error: An asset is an object, not a list." },
        { "", "(1,1): error: The input does not contain any JSON tokens. Expected the input to start with a valid JSON token, when isFinalBlock is true." },
        { """{ "class": "Crate", "title": "caf\ud800" }""", "(1,30): error: This text has characters that do not exist: is the file saved as UTF-8?" },
        { """{ "assets": [] }""", "(1,13): error: Expected an object with the names of the assets, not a list." },
        { """{ "assets": { }, "shared": { } }""", "(1,18): error: A file with several assets has only \"each\" and \"assets\", not \"shared\"." },
        { """{ "assets": { }, "each": 5 }""", "(1,26): error: Expected an object, not the number 5." },

        // Classes
        { """{ "class": "Crat" }""", "(1,12): error: There is no class Crat. The nearest is \"Crate\"." },
        { """{ "class": "Note" }""", "(1,12): error: Note is no ConfigAsset. The nearest is \"Crate\"." },
        { """{ "class": 5 }""", "(1,1): error: A config asset names its \"class\"." },
        { """{ "with": [{ "words": "x" }] }""", "(1,12): error: Expected a class name or an object with a \"class\"." },
        { """{ "with": ["Notes"] }""", "(1,12): error: There is no class Notes. The nearest is \"Note\"." },
        { """{ "class": "Crate", "effect": { "share": 1 } }""", "(1,31): error: A \"class\" is missing here: several kinds of Effect fit." },
        { """{ "class": "Crate", "effect": "Crate" }""", "(1,31): error: Crate is no Effect. The nearest is \"Gift\"." },
        { """{ "class": "Crate", "screen": "Nota" }""", "(1,31): error: There is no class Nota. The nearest is \"Note\"." },

        // Keys and values
        { """{ "class": "Crate", "openDuration": -1 }""", "(1,37): error: \"openDuration\" is at least 0." },
        { """{ "class": "Crate", "creak": 90.45 }""", "(1,30): error: \"creak\" is at most 1." },
        { """{ "class": "Crate", "size": [3, -1] }""", "(1,29): error: \"size\" is at least 1." },
        { """{ "class": "Crate", "prise": 5 }""", "(1,21): error: Crate has no key \"prise\". The nearest is \"price\"." },
        { """{ "class": "Crate", "lid": { "colour": "red" } }""", "(1,30): error: Lid has no key \"colour\". The nearest is \"color\"." },
        { """{ "class": "Crate", "price": 5.5 }""", "(1,30): error: Expected a whole number, not the number 5.5." },
        { """{ "class": "Crate", "price": "5" }""", "(1,30): error: Expected a whole number, not the text \"5\"." },
        { """{ "class": "Crate", "price": null }""", "(1,30): error: Expected a whole number, not null." },
        { """{ "class": "Crate", "isOpen": 1 }""", "(1,31): error: Expected true or false, not the number 1." },
        { """{ "class": "Crate", "paint": "red" }""", "(1,30): error: Expected a colour such as \"#FFD64A\", not the text \"red\"." },
        { """{ "class": "Crate", "mood": "Angri" }""", "(1,29): error: Mood has no \"Angri\". The nearest is \"Angry\"." },
        { """{ "class": "Crate", "mood": "Calm, Angry" }""", "(1,29): error: Only one Mood can stand here." },
        { """{ "class": "Crate", "ripens": "5 minutes" }""", "(1,31): error: Expected a time such as \"1h30m\", not the text \"5 minutes\"." },
        { """{ "class": "Crate", "size": [1, 2, 3] }""", "(1,29): error: Expected two numbers such as [0, 3], not a list." },
        { """{ "class": "Crate", "rows": [[45]] }""", "(1,30): error: Expected 2 values (build, upgrade), not 1." },
        { """{ "class": "Crate", "words": { "Happy": "x" } }""", "(1,32): error: Mood has no \"Happy\". The nearest is \"Calm\"." },
        { """{ "class": "Crate", "title": "gems_nam" }""", "(1,30): error: No language file has the text \"gems_nam\". The nearest is \"gems_name\"." },
        { """{ "class": "Crate", "places": ["right", "lift"] }""", "(1,41): error: Shelves has no \"lift\". The nearest is \"left\"." },
        { """{ "wide": { "name": "x" } }""", "(1,13): error: \"name\" is the same in all windows, and cannot stand in \"wide\"." },
        { """{ "class": "Crate", "price": -1 }""", "(1,1): error: The price is below 0." },
        { """{ "class": "Oven", "heat": -300 }""", "(1,28): error: Oven refuses this: An oven is never that cold." },
        { """{ "class": "Oven", "heat": 3000 }""", "(1,1): error: Oven cannot use this: The bread would burn." },
        { """{ "class": "Crate", "effects": 5 }""", "(1,32): error: Expected a list, not the number 5." },
        { """{ "class": "Crate", "words": [] }""", "(1,30): error: Expected an object with a value for each key, not a list." },
        { """{ "class": "Crate", "growth": [5] }""", "(1,31): error: Expected a curve such as [[0, 0], [1, 1]], not a list." },
        { """{ "class": "Crate", "price": 99999999999 }""", "(1,30): error: Expected a whole number, not the number 99999999999." },
        { """{ "class": "Rig", "bones": { "neck": ["", 0, 0] }, "animations": { "eat": { "length": 1, "bones": { "neck": { "turn": [[0.8, 1], [0.6, 2]] } } } } }""", "(1,1): error: The animation eat goes back in time: for neck 0.6 comes after 0.8." },
        { """{ "class": "Ship" }""", "(1,1): error: Ship needs \"cargo\": a Crate such as \"@Folder/Name\"." },
        { """{ "class": "Ship", "cargo": null }""", "(1,29): error: Expected a Crate such as \"@Folder/Name\", not null." },

        // References to other files
        { """{ "class": "Crate", "next": "@Folder/Crat" }""", "(1,29): error: There is no asset Folder/Crat. The nearest is \"Folder/Crate\"." },
        { """{ "class": "Crate", "next": "@Shelf" }""", "(1,29): error: Shelf has no Crate on its root." },
        { """{ "class": "Crate", "model": "@Folder/Crate" }""", "(1,30): error: Folder/Crate is a Crate, not a SceneObject." },
        { """{ "class": "Crate", "next": "Folder/Crate" }""", "(1,29): error: Expected a Crate such as \"@Folder/Name\", not the text \"Folder/Crate\"." },
        { """{ "class": "Crate", "next": [1, 2] }""", "(1,29): error: Expected a Crate such as \"@Folder/Name\", not a list." },
        { """{ "class": "Crate", "turn": "@Folder/Crat" }""", "(1,29): error: Queue does not name Folder/Crat. The nearest is \"Folder/Crate\"." },
        { """{ "class": "Crate", "picture": "@Art/Gen" }""", "(1,32): error: There is no picture Art/Gen. The nearest is \"Art/Gem\"." },
        { """{ "class": "Crate", "all": ["@Nowhere/*"] }""", "(1,29): error: No Crate lies in Nowhere." },
        { """{ "class": "Crate", "model": "#left" }""", "(1,30): error: Only objects have names to refer to; an asset is written \"@path\"." },

        // Objects and their names
        { """{ "wiht": [] }""", "(1,3): error: A has no key \"wiht\". The nearest is \"with\"." },
        { """{ "children": [{ "name": "Left" }] }""", "(1,26): error: The name \"Left\" should begin with a small letter and have no / . [ ] in it." },
        { """{ "name": 5 }""", "(1,11): error: Expected a name, not the number 5." },
        { """{ "with": "Note" }""", "(1,11): error: Expected a list, not the text \"Note\"." },
        { """{ "children": ["left"] }""", "(1,16): error: Expected an object such as { \"name\": \"icon\" }, not the text \"left\"." },
        { """{ "layer": "Charakter" }""", "(1,12): error: There is no layer \"Charakter\". The nearest is \"Character\"." },
        { """{ "rect": { "ancor": "top" } }""", "(1,13): error: \"rect\" has no key \"ancor\". The nearest is \"anchor\"." },
        { """{ "rect": 5 }""", "(1,11): error: Expected an object or \"fill\", not the number 5." },
        { """{ "rect": { "size": 5 } }""", "(1,21): error: Expected a width and a height such as [280, 110] or [\"fill\", 110], not the number 5." },
        { """{ "rect": {}, "with": [{ "class": "Text", "size": -5 }] }""", "(1,51): error: \"size\" is at least 1." },
        { """{ "rect": { "size": [5, "all"] } }""", "(1,25): error: Expected a number or \"fill\", not the text \"all\"." },
        { """{ "rect": {}, "children": [{ "at": [1, 2] }] }""", "(1,36): error: On a canvas an object is placed by \"rect\"." },
        { """{ "with": [{ "class": "Board", "target": "#lft" }], "children": [{ "name": "left" }] }""", "(1,42): error: Nothing here is called \"lft\". The nearest is \"left\"." },
        { """{ "with": [{ "class": "Board", "target": "#left" }], "children": [{ "name": "left" }, { "name": "left" }] }""", "(1,42): error: Two things at the same distance are called \"left\"." },
        { """{ "with": [{ "class": "Board", "note": "#left" }], "children": [{ "name": "left" }] }""", "(1,40): error: left has no Note." },
        { """{ "with": [{ "class": "Board", "note": "#shelf/right" }], "children": [{ "name": "shelf", "use": "@Shelf" }] }""", "(1,40): error: right has Note twice: give one a name with \"as\"." },
        { """{ "with": [{ "class": "Board", "target": "#left" }], "children": [{ "name": "loft", "use": "@Shelf" }] }""", "(1,42): error: Nothing here is called \"left\". The nearest is \"loft\"." },

        { """{ "with": [{ "class": "Board", "target": "#shelf/mid" }], "children": [{ "name": "shelf", "use": "@Shelf" }] }""", "(1,42): error: shelf has no child \"mid\". The nearest is \"left\"." },
        { """{ "with": [{ "class": "Board", "target": "#a/b" }], "children": [{ "name": "a", "children": [{ "name": "b" }, { "name": "b" }] }] }""", "(1,42): error: a has two children called \"b\"." },
        { """{ "with": [{ "class": "Board", "notes": ["#/*"] }], "children": [{ "name": "left" }] }""", "(1,42): error: left has no Note." },

        // One mistake, one line: what only follows from it is not reported
        { """{ "with": [{ "class": "Nota", "as": "x" }, { "class": "Board", "note": "#x", "target": "#x" }], "knobs": { "y": "x.words" } }""", "(1,23): error: There is no class Nota. The nearest is \"Note\"." },
        { """{ "children": [{ "name": "a", "use": "@Shel", "words": "x" }], "set": { "a/Note.words": "y", "a/left.active": true } }""", "(1,38): error: There is no template Shel. The nearest is \"Shelf\"." },
        { """{ "children": [{ "name": "a", "use": "@Shel", "set": { "left.active": true, "Note.words": "x" } }] }""", "(1,38): error: There is no template Shel. The nearest is \"Shelf\"." },

        // Building on something
        { """{ "use": "@Shel" }""", "(1,10): error: There is no template Shel. The nearest is \"Shelf\"." },
        { """{ "use": "Shelf" }""", "(1,10): error: Expected a template such as \"@Widgets/Label\", not the text \"Shelf\"." },
        { """{ "use": "@Art/Gem" }""", "(1,10): error: Art/Gem is no template." },
        { """{ "children": [{ "name": "a", "use": "@Folder/Crate" }] }""", "(1,38): error: Folder/Crate is no template." },
        { """{ "use": "@A" }""", "(1,10): error: A builds on itself: A uses A." },
        { """{ "class": "Crate", "use": "@A" }""", "(1,28): error: A builds on itself: A uses A." },
        { """{ "use": "@Shelf", "word": "x" }""", "(1,20): error: A has no key \"word\". The nearest is \"words\"." },
        { """{ "use": "@Shelf", "set": { "left/Note.words": "x" } }""", "(1,29): error: left has no component Note." },
        { """{ "use": "@Shelf", "set": { "Note.word": "x" } }""", "(1,29): error: Note has no key \"word\". The nearest is \"words\"." },
        { """{ "use": "@Shelf", "set": { "Note": { "class": "Board" } } }""", "(1,48): error: Board is no Note. The nearest is \"Note\"." },
        { """{ "use": "@Shelf", "set": [] }""", "(1,27): error: Expected an object with places as keys, not a list." },
        { """{ "use": "@Shelf", "set": { "left": 5 } }""", "(1,37): error: Expected the keys of left, not the number 5." },
        { """{ "use": "@Shelf", "set": { "left": { "use": "@Shelf" } } }""", "(1,46): error: left stands already: only its own file can say this." },
        { """{ "use": "@Shelf", "set": { "left.at.x": 5 } }""", "(1,29): error: \"at\" is set as a whole." },
        { """{ "use": "@Shelf", "set": { "left.children": [] } }""", "(1,29): error: \"children\" is only added to: write the object's place alone, and \"children\" in its value." },
        { """{ "use": "@Shelf", "set": { "left.wiht": 5 } }""", "(1,29): error: left has no key \"wiht\". The nearest is \"with\"." },
        { """{ "use": "@Shelf", "set": { "Note": 5 } }""", "(1,37): error: Expected the fields of Note, not the number 5." },
        { """{ "use": "@Folder/Crate", "set": { "rows.build": 1 } }""", "(1,36): error: .build is written without names here: use [0] for the first value." },
        { """{ "use": "@Folder/Crate", "set": { "rows[3]": [1, 2] } }""", "(1,36): error: There is no entry [3] in a list of 1." },
        { """{ "use": "@Folder/Crate", "set": { "rows[Crate]": [1, 2] } }""", "(1,36): error: There is no entry [Crate] in a list of 1." },
        { """{ "use": "@Yard", "set": { "WalkGraph.links": [["gate", "gate"]] } }""", "(1,28): error: A link names \"gate\", which is no node. Nodes: ." },
        { """{ "with": ["Note"], "knobs": { "text": "Note.text" } }""", "(1,40): error: Note has no key \"text\". The nearest is \"words\"." },
        { """{ "with": ["Note"], "knobs": { "text": ".words" } }""", "(1,40): error: \".words\" is no place; places look like \"label/Text.color\"." },
        { """{ "children": [{ "name": "a", "knobs": { } }] }""", "(1,40): error: Only the root of a template has knobs." },
        { """{ "with": ["Note"], "knobs": { "active": "Note.words" } }""", "(1,32): error: Every object has the key \"active\": the knob needs another name." },
    };

    /// <summary>
    /// Where a complaint points depends on the mistake. A wrong key is shown at the key: in {
    /// "wiht": [] } it begins in column 3. A wrong value is shown at the value: in { "class":
    /// "Crat" } the name begins in column 12. What is missing altogether, such as the cargo of a
    /// Ship, is shown at the object that lacks it, here (1,1). Whoever changes the text of a case
    /// has to count the columns anew.
    /// </summary>
    [Theory]
    [MemberData(nameof(Mistakes))]
    public void EveryMistakeNamesItsPlaceAndTheRightName(string text, string complaint)
    {
        // The other files are what the cases refer to, and must be free of mistakes themselves.
        // Folder/Crate has one row, hence "a list of 1"; Yard has a WalkGraph without nodes, hence
        // the empty list after "Nodes:"; Queue names Folder/Crate, so it can say what it does not
        // name. Gem.svg and gems_name are the nearest names for a misspelt picture and text.
        // Another file with a similar name could change those suggestions.
        using var content = new TestContent().With("A", text).With("Shelf", Shelf).With("Yard", """{ "with": ["WalkGraph"] }""")
            .With("Folder/Crate", """{ "class": "Crate", "rows": [[1, 2]] }""").With("Queue", """{ "class": "Crate", "next": "@Folder/Crate" }""")
            .With("Art/Gem.svg", """<svg viewBox="0 0 10 10"/>""").With("Texts/en/All.jsonc", """{ "gems_name": "Gems" }""");
        // The complaint begins with its bracket, so it follows the path directly. The list must
        // have exactly this one entry: that is how the cases with several consequences prove that
        // those are kept back.
        Assert.Equal(["content/Resources/A.jsonc" + complaint], new ContentChecker(content.Store).FindMistakes());
    }

    /// <summary>A stall that is right but for what the case writes, and what the marks of its fields say about that.</summary>
    [Theory]
    [InlineData("price", "2", null)]
    [InlineData("price", null, "Stall needs \"price\": a number above 0.")]
    [InlineData("price", "0", "\"price\" needs a number above 0.")]
    [InlineData("price", "-2", "\"price\" is at least 0.")]
    [InlineData("id", null, "Stall needs \"id\": a text.")]
    [InlineData("sign", "\"\"", "\"sign\" needs a text.")]
    [InlineData("view", null, "Stall needs \"view\": an asset such as \"@Folder/Name\".")]
    [InlineData("open", "[17, 9]", "A range begins with its lower end.")]
    [InlineData("open", "[-1, 9]", "\"open\" is at least 0.")]
    [InlineData("open", "[9, 25]", "\"open\" is at most 24.")]
    [InlineData("sizes", "[4, 1]", "\"sizes\" is at least 2.")]
    [InlineData("steps", "[1, 4, 3]", "\"steps\" has to rise, but 3 comes after 4.")]
    [InlineData("growth", "[[0, 0.5], [1, 0.11]]", "\"growth\" has to rise, but 0.11 comes after 0.5.")]
    [InlineData("growth", "[[0, 0.1], [0, 0.2]]", "Two keys of this curve have the same time: only the first one counts.")]
    [InlineData("motto", "\"Fresh\"", "A has the motto \"Fresh\", too: players would take them for one.")]
    [InlineData("shelves", "[]", "\"shelves\" needs a list with something in it.")]
    [InlineData("shelves", """[{ "id": "top" }, { "id": "top" }]""", "Another entry of this list has the id \"top\", too: the game would take them for one.")]
    [InlineData("shelves", """[{ "id": "top", "board": "@Crate" }, { "id": "low", "board": "@Crate" }]""", "Another entry of this list has the board \"Crate\", too: players would take them for one.")]
    [InlineData("crates", """["@Crate", "@Crate"]""", "Crate stands in this list already.")]
    [InlineData("lamps", """{ "Lantern": 1, "Lanten": 2 }""", "There is no drawing Lanten. The nearest is \"Lantern\".")]
    [InlineData("ovens", "[]", "Oven is missing among the \"ovens\" of A: it would never come.")]
    [InlineData("queue", "\"Many wait\"", "This text has no place for {0}: players would not read what the game fills in.")]
    [InlineData("wears", "\"Apron, Hut\"", "No figure has a skin \"Hut\". The nearest is \"Hat\".")]
    public void FieldsSayWhatMakesSenseInThem(string key, string? value, string? complaint)
    {
        // A Stall without mistakes, from which each case changes one field. The values are JSON as
        // it stands in the file, so a text carries its own quotes.
        var fields = new Dictionary<string, string> { ["class"] = "\"Stall\"", ["id"] = "\"fish\"", ["sign"] = "\"Fish\"", ["price"] = "5", ["view"] = "\"@Crate\"", ["shelves"] = """[{ "id": "top" }]""", ["ovens"] = "[\"@Oven\"]" };
        // Null takes the key out, for what is said about a missing field; any other value replaces
        // the one above or, as with "open" or "motto", adds a field.
        if (value is null) fields.Remove(key);
        else fields[key] = value;
        // The fields are joined to { "class": "Stall", "id": "fish", ... }. The files around it
        // give the marks something to compare with: the Lantern for "lamps", the skins of Robin
        // for "wears", the Oven that "ovens" must not leave out, and Built, whose motto "Fresh"
        // clashes with that of A in one case. They have to be right by themselves, or the first
        // case, which expects no complaint, would fail.
        using var content = new TestContent().With("Crate", """{ "class": "Crate" }""").With("Art/Lights/Lantern.svg", """<svg viewBox="0 0 10 10"/>""")
            .With("A", $"{{ {string.Join(", ", fields.Select(static field => $"\"{field.Key}\": {field.Value}"))} }}")
            .With("Oven", """{ "class": "Oven" }""").With("Robin", """{ "class": "Rig", "skins": { "Hat": {}, "Apron": {} } }""")
            // A base may leave out what those give that are built on it.
            .With("Base", """{ "class": "Stall", "sign": "Fish" }""").With("Built", """{ "use": "@Base", "id": "built", "motto": "Fresh", "price": 2, "view": "@Crate", "shelves": [{ "id": "low" }], "ovens": ["@Oven"] }""");
        // The path and place are cut off, since they shift with the fields and since a clash is
        // told in the other file. "error: " has 7 characters, so the text begins 7 after its
        // start.
        Assert.Equal(complaint is null ? [] : [complaint], new ContentChecker(content.Store).FindMistakes().Select(static line => line[(line.IndexOf("error: ", StringComparison.Ordinal) + 7)..]));
    }

    /// <summary>
    /// Mistakes in one file must not keep the checker from the next, as long as all of them can be
    /// parsed.
    /// </summary>
    [Fact]
    public void OneRunListsTheMistakesOfAllFiles()
    {
        // What is right here matters, too. The tree in Meadow.svg is defined and used, and gets no
        // complaint. "@./Green" is looked for beside its own asset and so becomes Crates/Green.
        // Crates/Red stands in two files, and only that is told, not the wrong key "prise" inside
        // it. Spanish lacks both keys, but "c_d" is no text in English either, so only "a_b" is
        // missed.
        using var content = new TestContent()
            .With("Crates", """{ "each": { "class": "Crate" }, "assets": { "Red": { "prise": 1 }, "Blue": { "next": "@./Green" }, "Odd": { "price": -1 } } }""")
            .With("Crates/Red", """{ "class": "Crate" }""")
            .With("Scenes/1-Main.jsonc", """[{ "use": "@Crates/Bleu" }]""")
            .With("Scenes/2-Table.jsonc", "{ }").With("Texts/en/List.jsonc", "[]").With("Scenes/1-Other.jsonc", "[]").With("Scenes/Last.jsonc", "[]")
            .With("Art/Broken.svg", "<svg viewBox=\"0 0 10 10\">\n<path></svg>")
            .With("Art/Fair.svg", "<svg viewBox=\"0 0 10 10\">\n<use href=\"Meadow.svg#tent\"/></svg>")
            .With("Art/Grey.svg", "<svg viewBox=\"0 0 10 10\">\n<path fil=\"#888888\"/></svg>")
            .With("Art/Kite.svg", "<svg viewBox=\"0 0 10 10\">\n<path d=\"M0 0 L1O 4\"/></svg>")
            .With("Art/Letters.svg", "<svg viewBox=\"0 0 10 10\">\n  <text>A</text></svg>")
            .With("Art/Meadow.svg", "<svg viewBox=\"0 0 10 10\">\n<g id=\"tree\"/><use href=\"#tree\"/><path fill=\"url(#lawn)\"/></svg>")
            .With("Art/Pond.svg", "<svg viewBox=\"0 0 10 10\">\n<g id=\"duck\"/><g id=\"duck\"/></svg>")
            .With("Texts/en/All.jsonc", """{ "a_b": "x", "c_d": 5 }""")
            .With("Texts/en/More.jsonc", """{ "a_b": "y" }""")
            .With("Texts/es/All.jsonc", """{ }""");
        // The list is sorted by path, not in the order in which the files were written above.
        // Within a file the places are compared as numbers: column 86 comes before 107, which
        // sorting as text would turn round.
        Assert.Equal(
            [
                "content/Art/Broken.svg(2,9): error: The 'path' start tag on line 2 position 2 does not match the end tag of 'svg'. Line 2, position 9.",
                "content/Art/Fair.svg(2,6): error: Nothing in the picture has the id \"tent\", so that what is drawn with it is missing.",
                "content/Art/Grey.svg(2,7): error: Shapes have no \"fil\". The nearest is \"fill\".",
                "content/Art/Kite.svg(2,7): error: A path has no \"O\".",
                "content/Art/Letters.svg(2,4): error: A <text> would depend on fonts: draw its letters as paths.",
                "content/Art/Meadow.svg(2,40): error: Nothing in the picture has the id \"lawn\", so that what is drawn with it is missing.",
                "content/Art/Pond.svg(2,18): error: Two things in the picture have the id \"duck\": only one of them is ever drawn.",
                "content/Resources/Crates.jsonc(1,45): error: Crates/Red stands in content/Resources/Crates/Red.jsonc, too.",
                "content/Resources/Crates.jsonc(1,86): error: There is no asset Crates/Green. The nearest is \"Crates/Red\".",
                "content/Resources/Crates.jsonc(1,107): error: The price is below 0.",
                "content/Scenes/1-Main.jsonc(1,11): error: There is no template Crates/Bleu. The nearest is \"Crates/Blue\".",
                "content/Scenes/1-Other.jsonc(1,1): error: content/Scenes/1-Main.jsonc has the number 1, too.",
                "content/Scenes/2-Table.jsonc(1,1): error: Expected a list of objects, not an object.",
                "content/Scenes/Last.jsonc(1,1): error: A scene's file begins with its number, such as \"2-Market\".",
                "content/Texts/en/All.jsonc(1,22): error: Expected a text, not the number 5.",
                "content/Texts/en/List.jsonc(1,1): error: Expected an object with a text for each key, not a list.",
                "content/Texts/en/More.jsonc(1,3): error: \"a_b\" stands in content/Texts/en/All.jsonc, too.",
                "content/Texts/es/All.jsonc(1,1): error: The text \"a_b\" is missing; en has it in All.jsonc.",
            ],
            new ContentChecker(content.Store).FindMistakes());
    }

    /// <summary>All that builds on such a file would seem to be wrong.</summary>
    [Fact]
    public void FilesThatCannotBeReadAreNamedAlone()
    {
        // Cut and the English texts cannot be parsed. Whole builds on Cut, Crate has a wrong key
        // of its own and Spanish lacks a text, yet none of these may be told until the two files
        // can be read.
        using var content = new TestContent().With("Cut", "{ ").With("Whole", """{ "use": "@Cut", "lid": 5 }""").With("Crate", """{ "class": "Crate", "prise": 1 }""")
            .With("Texts/en/All.jsonc", """{ "a_b": "x" "c_d": "y" }""").With("Texts/es/All.jsonc", """{ "a_b": "x" }""");
        // The place is where the parser gave up: behind the two characters of Cut, and at the
        // quote in column 14, where a comma was due.
        Assert.Equal(
            [
                "content/Resources/Cut.jsonc(1,3): error: Expected depth to be zero at the end of the JSON payload. There is an open JSON object or array that should be closed.",
                "content/Texts/en/All.jsonc(1,14): error: '\"' is invalid after a value. Expected either ',', '}', or ']'.",
            ],
            new ContentChecker(content.Store).FindMistakes());
    }

    /// <summary>
    /// Leaving out a needed reference is a mistake at the place where an object is finished, not in
    /// the template that offers the knob.
    /// </summary>
    [Fact]
    public void ATemplateMayLeaveWhatItNeedsToThoseWhoBuildOnIt()
    {
        // Lamp has no light of its own and passes the need on through "bulb". In Street "lit"
        // fills it and "dark" does not. Dim builds on Lamp without filling it either, and Hut
        // takes Dim as its model just as it stands. Town does the same with Street, but adds no
        // second complaint.
        using var content = new TestContent()
            .With("Lamp", """{ "with": ["Lamp"], "knobs": { "bulb": "Lamp.light" } }""")
            .With("Street", """
                { "children": [ { "name": "lit", "use": "@Lamp", "bulb": "#lit" },
                  { "name": "dark", "use": "@Lamp" } ] }
                """)
            .With("Dim", """{ "use": "@Lamp" }""")
            .With("Town", """{ "class": "Crate", "model": "@Street", "swaps": {} }""").With("Hut", """{ "class": "Crate", "model": "@Dim" }""");
        // Lamp itself is not in the list. The complaint uses the knob's name "bulb", which is what
        // the writer of Street can fill in, not the field "light" behind it.
        Assert.Equal(
            [
                "content/Resources/Dim.jsonc(1,1): error: Dim needs \"bulb\": an object such as \"#list\".",
                "content/Resources/Street.jsonc(2,3): error: dark needs \"bulb\": an object such as \"#list\".",
            ],
            new ContentChecker(content.Store).FindMistakes());
    }

    /// <summary>
    /// English is the measure for the other languages. The order and the format of what is filled
    /// in may differ, as in {1:N0} before {0}, but the set may not. A fault in the English text is
    /// told there alone: for {null} against {0} nothing is said about Spanish. "Free" has 4 letters
    /// and its translation 20, which counts as too long.
    /// </summary>
    [Theory]
    [InlineData("{0} of {1}", "{1:N0}, {0}", null)]
    [InlineData("{0} gems", "gemas", "es/All.jsonc(1,17): error: This text has nothing to fill in, but the one in content/Texts/en/All.jsonc has {0}.")]
    [InlineData("{null} gems", "{0} gemas", "en/All.jsonc(1,17): error: {null} is never filled: write {0} for what the game puts in first, {1} for the next.")]
    [InlineData("Art/Gem", "Art/Gen", "es/All.jsonc(1,17): error: There is no picture Art/Gen. The nearest is \"Art/Gem\".")]
    [InlineData("Gems", "", "es/All.jsonc(1,17): error: This text is empty.")]
    [InlineData("<b>Gems", "<b>Gemas</b>", "en/All.jsonc(1,17): error: <b> is never ended: it needs </b>.")]
    [InlineData("<color=#12>Gems</color>", "<color=red>Gemas</color>", "en/All.jsonc(1,17): error: \"#12\" is no colour.")]
    [InlineData("Free", "Completamente gratis", "es/All.jsonc(1,17): error: This text is much longer than \"Free\" in content/Texts/en/All.jsonc: it would hardly fit.")]
    [InlineData("Gems are for you", "Gems are for you", "es/All.jsonc(1,17): error: This text is still in English.")]
    [InlineData("<sprite=Art/Gem>", "<sprite=Art/Gen>", "es/All.jsonc(1,17): error: There is no picture Art/Gen. The nearest is \"Art/Gem\".")]
    public void AllLanguagesHaveTheSameToFillInAndToShow(string english, string spanish, string? complaint)
    {
        // With two dollar signs only doubled braces are filled in, so the braces of the JSON and a
        // {0} within a text stay as they are. The texts are not escaped: a case with a quote or a
        // backslash would have to write it as JSON does. The value begins in column 17 in both
        // files.
        using var content = new TestContent().With("Art/Gem.svg", """<svg viewBox="0 0 10 10"/>""")
            .With("Texts/en/All.jsonc", $$"""{ "gems_text" : "{{english}}" }""").With("Texts/es/All.jsonc", $$"""{ "gems_text" : "{{spanish}}" }""");
        Assert.Equal(complaint is null ? [] : [$"content/Texts/{complaint}"], new ContentChecker(content.Store).FindMistakes());
    }

    /// <summary>
    /// Names of animations and skins are plain texts, which can be checked only against the figure
    /// that is to use them.
    /// </summary>
    [Fact]
    public void FiguresKnowWhatTheyAreToPlayAndToWear()
    {
        // Duck can walk and has no skins. Moves names no figure, so whether "swims" exists is open
        // until Pond puts it on the same object as a Skeleton with the rig Duck.
        using var content = new TestContent()
            .With("Duck", """{ "class": "Rig", "animations": { "walk": { "length": 1 } } }""")
            .With("Moves", """{ "class": "AnimatorController", "states": { "go": "walk", "swim": "swims" } }""")
            .With("Pond", """
                { "with": [ { "class": "Skeleton", "rig": "@Duck", "animation": "wakl", "skin": "Chef" },
                  { "class": "Animator", "controller": "@Moves" } ] }
                """);
        Assert.Equal(
            [
                "content/Resources/Pond.jsonc(1,13): error: The figure Duck knows no animation \"wakl\". The nearest is \"walk\".",
                "content/Resources/Pond.jsonc(1,13): error: The figure Duck has no skin \"Chef\".",
                "content/Resources/Pond.jsonc(2,3): error: Moves plays swims. The figure Duck knows no animation \"swims\". The nearest is \"walk\".",
            ],
            new ContentChecker(content.Store).FindMistakes());
    }

    /// <summary>
    /// Some assets are named in no file, because code looks for them by the name of a class. They
    /// have to exist, and they do not count as unused.
    /// </summary>
    [Fact]
    public void AWholeGameHasWhatItsCodeAsksForByName()
    {
        using var content = new TestContent().With("Signs/RedNote", """{ "with": ["RedNote"] }""").With("Lost", """{ "class": "Crate" }""");
        // The calls do nothing when they run. They are here so that the checker finds Note and
        // RedNote as types that are asked for by name.
        Show<Note>();
        Show<RedNote>();
        // RedNote has its file in Signs and is not mentioned, while Note has none. Lost, which
        // nothing names, and the missing first scene are told because IsWholeGame is set; the
        // other tests leave it out, as their few files would not pass for a game.
        Assert.Equal(
            [
                "content/Resources(1,1): error: There is no asset Signs/Note, which the game looks for by that name.",
                "content/Resources/Lost.jsonc(1,1): error: Nothing uses Lost.",
                "content/Scenes(1,1): error: The game begins with the scene 0, which is missing: a file such as \"0-Loading\".",
            ],
            new ContentChecker(content.Store) { IsWholeGame = true }.FindMistakes());

        // The folder in the mark and the name of the type make the path: "Signs" and Note give
        // Signs/Note.
        static void Show<[FoundByName("Signs")] T>() { }
    }

    /// <summary>
    /// One broken text file, or none at all, would otherwise fill the log with a line for each text
    /// in use.
    /// </summary>
    [Theory]
    [InlineData("Texts/en/All.jsonc", "{ \"gems_name\" }", "All.jsonc(1,15): error: ")]
    [InlineData("Notes.txt", "", "Texts(1,1): error: There is no language")]
    public void MissingTextsAreReportedOnceAndNotForEachUse(string file, string text, string complaint)
    {
        // A asks for three texts, and none of them can be found. In the first case the file stops
        // being JSON at column 15, where a colon should follow the key; in the second there is no
        // folder for any language.
        using var content = new TestContent().With(file, text)
            .With("A", """{ "class": "Crate", "title": "gems_name", "lines": ["gems_text", "gems_price"] }""");
        // Without its words a text shows its key, and the asset is loaded all the same.
        Assert.Equal("gems_name", content.Load<Crate>("A").Title);
        // Single makes sure that the three missing texts left one error. Only its beginning is
        // compared, not the parser's own wording.
        Assert.Contains(complaint, Assert.Single(content.Game.TakeErrors()));
    }

    [Fact]
    public void InPlayASceneThatCannotBeReadLeavesTheOthersAndTheLogNamesIt()
    {
        using var content = new TestContent().With("Scenes/1-Cut.jsonc", "[");
        var game = content.Game;
        // Stands for what is already in play, and must outlive both failed loads.
        var farm = new SceneObject("farm");
        // Scene 1 has a file that breaks off, and scene 2 has none. Both are asked for before the
        // step, so one failure must not take the other along.
        var loads = new[] { Scenes.Load(1), Scenes.Load(2) };
        game.Step();
        // A failed load is done as well, with null for its scene. Whoever waits for IsDone would
        // otherwise wait forever.
        Assert.Equal([(true, null), (true, null)], loads.Select(load => (load.IsDone, load.Scene)));
        Assert.True(farm.Exists());
        // The errors come in the order of the loads. Their ends are left open, as one holds the
        // parser's words and the other a folder that differs from run to run.
        Assert.Collection(
            game.TakeErrors(),
            cut => Assert.StartsWith("content/Scenes/1-Cut.jsonc(1,2): error: ", cut),
            missing => Assert.StartsWith("There is no scene 2: no file in ", missing));
    }

    [Fact]
    public void InPlayABrokenAssetIsMissingAndTheLogNamesIt()
    {
        // Odd has one value that cannot be read, one that can, and a reference to an asset that is
        // broken itself.
        using var content = new TestContent().With("Broken", """{ "class": "Crat" }""").With("Odd", """{ "class": "Crate", "price": "x", "worth": 2, "next": "@Broken" }""");
        Assert.Null(content.Store.Load<Crate>("Broken"));
        // A name without a file gives null, too, but leaves no line in the log, as the list at the
        // end shows.
        Assert.Null(content.Store.Load<Crate>("Nothing"));

        // What can be read of a config with mistakes still holds.
        var odd = content.Load<Crate>("Odd");
        // The file gives no usable price, so the field keeps 7, which it has without the file.
        // Worth is read although it stands after the mistake, and Next is null because Broken
        // could not be made.
        Assert.Equal((7, 2, null), (odd.Price, odd.Worth, odd.Next));
        // Broken is asked for twice, directly and through Odd, but is named once. Odd is blamed
        // for its price alone, not for the reference, whose cause is told already.
        Assert.Equal(
            [
                "content/Resources/Broken.jsonc(1,12): error: There is no class Crat. The nearest is \"Crate\".",
                "content/Resources/Odd.jsonc(1,30): error: Expected a whole number, not the text \"x\".",
            ],
            content.Game.TakeErrors());
    }
}
