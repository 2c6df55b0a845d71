/*
 * Loads small JSON files as Crate objects and compares their fields with what was written, left
 * out or taken over from another asset. TestContent collects the files by With, and Load then
 * reads an asset by its path within that content. The classes decide as much as the files do: a
 * field's type picks the way of reading, and its initial value stays when nothing is written.
 */
namespace Farmstead.Engine.Tests.Content;

[Collection(RunningGame.Name)]
public sealed class ValueTests
{
    [Fact]
    public void AFieldsTypeDecidesHowItsValueIsRead()
    {
        using var content = new TestContent().With("Art/Gem.svg", """<svg viewBox="0 0 40 30"/>""").With("Other", """{ "class": "BigCrate" }""")
            .With("Queue", """{ "class": "Crate", "all": [{ "next": "@Crate" }, { "next": "@./Other" }] }""").With("Crate", """
            {
              // Comments and commas at the end are welcome, and capitals do not matter.
              "class": "Crate", "PRICE": 45, "worth": 1.5e300, "isOpen": false, "title": "x{0}",
              "paint": "#FF000080", "mood": "angry", "parts": "Color, Sprite", "ripens": "1h30m", "size": [1, 3],
              "growth": [[0, 0], [0.5, 1], [1, 0]], "rows": [[45, 3], { "build": 405 }],
              "words": { "Angry": "Grr" }, "swaps": { "@Other": 2 }, "limit": 4,
              "effects": ["Gift", { "class": "Discount", "share": 0.2, "for": "@./Other" }, "Shop.Sale", { "class": "Between<int>", "min": 3 }, null],
              "next": "@Other", "picture": "@Art/Gem", "screen": "Note", "turn": "@Other",
            }
            """);
        var crate = content.Load<Crate>("Crate");
        var other = content.Load<BigCrate>("Other");

        Assert.Equal((45, 1.5e300, false, "x{0}"), (crate.Price, crate.Worth, crate.IsOpen, crate.Title));
        Assert.Equal((Mood.Angry, Parts.Color | Parts.Sprite), (crate.Mood, crate.Parts));
        Assert.Equal("#FF000080", crate.Paint.ToString());
        // "1h30m" is read as 90 minutes. A reference in the number field Turn gives 1, which
        // matches the place of Other in the list of Queue, counted from 0.
        Assert.Equal((TimeSpan.FromMinutes(90), new Vector2(1, 3), 4, 1), (crate.Ripens, crate.Size, crate.Limit, crate.Turn));
        Assert.Equal([0, 1, 0], crate.Growth.Keys.Select(k => k.Value));
        // A row can be a list in the order of its values or an object with names; what the object
        // leaves out is 0.
        Assert.Equal([new PriceRow(45, 3), new PriceRow(405, 0)], crate.Rows);
        Assert.Equal("Grr", crate.Words[Mood.Angry]);
        Assert.Equal(2, crate.Swaps[other]);
        Assert.Equal([typeof(Gift), typeof(Discount), typeof(Shop.Sale), typeof(Between<int>), null], crate.Effects.Select(e => e?.GetType()));
        Assert.Same(other, ((Discount)crate.Effects[1]).For);
        Assert.Same(other, crate.Next);
        Assert.Equal(new Vector2(40, 30), crate.Picture!.Size);
        Assert.Equal(typeof(Note), crate.Screen);
    }

    [Fact]
    public void WhatIsLeftOutKeepsTheClassesValueAndNullIsNone()
    {
        using var content = new TestContent()
            .With("Plain", """{ "class": "Crate" }""")
            .With("Written", """{ "class": "Crate", "lid": { "weight": 5 }, "spare": { "weight": 5 } }""")
            .With("None", """{ "class": "Crate", "spare": null }""");
        var plain = content.Load<Crate>("Plain");
        Assert.Equal((7, true, "red", 3), (plain.Price, plain.IsOpen, plain.Lid.Color, plain.Lid.Weight));
        Assert.Equal("blue", plain.Spare!.Color);

        var written = content.Load<Crate>("Written");
        // A written object is laid over the values that the class gives: the weight goes from 3 to
        // 5 while the color stays.
        Assert.Equal(("red", 5), (written.Lid.Color, written.Lid.Weight));
        Assert.Equal(("blue", 5), (written.Spare!.Color, written.Spare.Weight));
        Assert.Null(content.Load<Crate>("None").Spare);
    }

    [Fact]
    public void ConfigsBuildOnEachOther()
    {
        using var content = new TestContent()
            .With("Growth", """
                {
                  "each": { "class": "Crate", "price": 3, "next": "@./First" },
                  "assets": {
                    "First": { "rows": [[1, 1], [2, 2]], "next": null, "effects": ["Gift", { "class": "Gift", "id": "bow" }] },
                    "Second": {
                      "use": "@./First", "price": 9,
                      "set": { "rows[1][1]": 7, "rows[+]": [3, 3], "effects[bow].share": 0.5, "effects[bow+]": ["Discount"], "lid.color": "green", "words[Calm]": "Hm" },
                    },
                  },
                }
                """);
        var first = content.Load<Crate>("Growth/First");
        var second = content.Load<Crate>("Growth/Second");
        Assert.Equal((3, null), (first.Price, first.Next));
        // Second uses First, whose next is null, yet has the next from "each": that goes before
        // what comes by "use".
        Assert.Equal((9, first), (second.Price, second.Next));
        Assert.Equal([new PriceRow(1, 1), new PriceRow(2, 2)], first.Rows);
        // Places count from 0, so "rows[1][1]" turns the second 2 of the second row into 7, and
        // "rows[+]" adds a row at the end.
        Assert.Equal([new PriceRow(1, 1), new PriceRow(2, 7), new PriceRow(3, 3)], second.Rows);
        // "effects[bow+]" puts its Discount right before the effect whose id is bow, and
        // "effects[bow].share" still reaches that effect.
        Assert.Equal([("Gift", 1), ("Discount", 1), ("Gift", 0.5f)], second.Effects.Select(static effect => (effect.GetType().Name, effect.Share)));
        Assert.Equal(("green", "Hm"), (second.Lid.Color, second.Words[Mood.Calm]));
        // First must not notice what Second changed in the effects that it took over.
        Assert.Equal([1, 1], first.Effects.Select(static effect => effect.Share));
    }
}
