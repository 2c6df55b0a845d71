namespace Farmstead.Trials;

/// <summary>What a player takes along from place to place: clothes, cards, talents and festivals.</summary>
[Flags]
public enum Luxury
{
    Clothes = 1,
    Cards = 2,
    Talents = 4,
    Festivals = 8,
}

/// <summary>What somebody asked the program to do with the words on its command line.</summary>
public sealed record Request : StartRequest
{
    public string Command { get; init; } = "play";

    public override bool IsPlay => Command == "play";

    /// <summary>The file of the picture that the program writes.</summary>
    public string File { get; init; } = "";

    /// <summary>The screen to open; none for what the game shows by itself.</summary>
    public string? Screen { get; init; }

    /// <summary>
    /// Seconds from the program's start until the picture is taken; none for the moment when the player may play.
    /// </summary>
    public double? After { get; init; }

    /// <summary>The window's size in pixels.</summary>
    public Vector2 Size { get; init; } = new(1080, 1920);

    /// <summary>Draw the names, areas, points and ways of the level over the picture.</summary>
    public bool Places { get; init; }

    /// <summary>
    /// The number of the level at which the game begins, counted through all locations; none for the level that the player has
    /// reached.
    /// </summary>
    public int? Level { get; init; }

    /// <summary>Begin like a new player, who is first asked for consent and sees the story.</summary>
    public bool New { get; init; }

    /// <summary>The language and country of the player's machine, such as "th" or "he-IL".</summary>
    public string Locale { get; init; } = "en";

    /// <summary>
    /// The game begins with consent, story and lessons, as for a newcomer. Whoever starts at a given level skips them.
    /// </summary>
    public bool IsFirstStart => New && Level is null;

    /// <summary>Lets the automatic player play the game until the moment in which a picture of it is taken.</summary>
    public bool Play { get; init; }

    /// <summary>The seeds of several games that are played side by side.</summary>
    public IReadOnlyList<int> Seeds { get; init; } = [];

    /// <summary>How many days the automatic player plays.</summary>
    public int Days { get; init; } = 1;

    /// <summary>
    /// Minutes for which the automatic player comes each morning and each evening; none for two long hours a day.
    /// </summary>
    public int? Visit { get; init; }

    /// <summary>Which of clothes, cards, talents and festivals the automatic player does without.</summary>
    public Luxury Without { get; init; }

    /// <summary>Whether the automatic player buys what the game marks, and does not look ahead.</summary>
    public bool Arrow { get; init; }

    /// <summary>Whether each game is played twice, with and without looking ahead.</summary>
    public bool Compare { get; init; }

    /// <summary>Whether only the questions of places are measured, where several upgrades cost the same.</summary>
    public bool Choices { get; init; }

    /// <summary>Whether only new stalls are measured: whether the farm earns less with them.</summary>
    public bool Stalls { get; init; }

    /// <summary>Whether the program only opens a window, without the game.</summary>
    public bool Bare { get; init; }

    /// <summary>Starts the game as for a player, and ends as soon as they may play.</summary>
    public bool Start { get; init; }
}
