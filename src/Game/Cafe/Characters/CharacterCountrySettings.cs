using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A name, a flag and a face for somebody who does not exist.</summary>
public readonly record struct CharacterCountryInfo(string? Name, Sprite? Country, string? Face);

/// <summary>What rivals can be called, how they look, and where they can come from.</summary>
public sealed class CharacterCountrySettings : ConfigAsset, ISelfChecking
{
    [Authored] private List<CharacterNames> _people = [];

    /// <summary>Flags that guests can carry.</summary>
    [Authored] private List<Sprite> _availableCountries = [];

    public CharacterCountryInfo RandomInfo => RandomInfos(1).FirstOrDefault();

    private IEnumerable<string> Names => _people.SelectMany(static people => people.Names);

    /// <summary>
    /// So many with different names, or as many as there are names. Looks and flags return only when all of them are taken.
    /// </summary>
    public List<CharacterCountryInfo> RandomInfos(int count)
    {
        var flags = Shuffled(_availableCountries);
        return [.. Shuffled(_people)
            .SelectMany(static people => Shuffled(people.Names).Select((name, round) => (Name: name, Round: round, people.Face)))
            .OrderBy(static person => person.Round)
            .Take(count)
            .Select((person, place) => new CharacterCountryInfo(
                person.Name, flags.Count == 0 ? null : flags[place % flags.Count], person.Face))];
    }

    public Sprite? CountryByName(string spriteName) => _availableCountries.Find(flag => flag.Name == spriteName);

    private static List<T> Shuffled<T>(IEnumerable<T> items)
    {
        var shuffled = items.ToList();
        Chance.Shuffle(shuffled);
        return shuffled;
    }

    IEnumerable<string> ISelfChecking.FindMistakes()
    {
        foreach (var name in Names.CountBy(static name => name).Where(static name => name.Value > 1))
            yield return $"The name {name.Key} stands here twice: two rivals could not be told apart.";
    }
}

/// <summary>A look and the names that go with it.</summary>
[Authored]
public sealed class CharacterNames
{
    public List<string> Names { get; set; } = [];

    /// <summary>A skin of the figure, with clothes and all.</summary>
    public string Face { get; set; } = "";
}

/// <summary>Shows somebody's name and flag.</summary>
public sealed class CharacterCoutryUi : Component
{
    [Authored] private TextUniversal? _name;
    [Authored] private Image? _country;

    public void Initialize(CharacterCountryInfo info)
    {
        _name?.SetText(info.Name ?? "", true);
        if (_country is null) return;
        _country.Sprite = info.Country;
        _country.Object.Active = info.Country is not null;
    }
}
