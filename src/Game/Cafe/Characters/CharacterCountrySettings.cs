using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A name and a flag for somebody who does not exist.</summary>
public readonly record struct CharacterCountryInfo(string? Name, Sprite? Country);

/// <summary>What rivals can be called, and where they can come from.</summary>
public sealed class CharacterCountrySettings : ConfigAsset, ISelfChecking
{
    [Authored] private List<string> _names = [];

    /// <summary>The flags.</summary>
    [Authored] private List<Sprite> _availableCountries = [];

    private List<string>? _namesCopy;

    public string? RandomName => _names.GetRandomElement();

    public Sprite? RandomCountry => _availableCountries.GetRandomElement();

    public CharacterCountryInfo RandomInfo => new(RandomName, RandomCountry);

    /// <summary>So many with different names, or as many as there are names.</summary>
    public List<CharacterCountryInfo> RandomInfos(int count)
    {
        _namesCopy ??= [.. _names];
        var infos = new List<CharacterCountryInfo>();
        for (var i = 0; i < Math.Min(_namesCopy.Count, count); i++)
        {
            _namesCopy.SetElementToIndex(i, Chance.Range(i, _namesCopy.Count));
            infos.Add(new CharacterCountryInfo(_namesCopy[i], RandomCountry));
        }
        return infos;
    }

    public Sprite? CountryByName(string spriteName) => _availableCountries.Find(flag => flag.Name == spriteName);

    IEnumerable<string> ISelfChecking.FindMistakes()
    {
        foreach (var name in _names.GroupBy(static name => name).Where(static group => group.Count() > 1))
            yield return $"The name {name.Key} stands here twice: two rivals could not be told apart.";
    }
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
