using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>What becomes of the looks that a group of figures has itself when a feature brings others.</summary>
public enum LevelSkinsApplyMode
{
    /// <summary>
    /// The skins that a feature brings are dealt out in addition to those that the group of figures has itself.
    /// </summary>
    None = 0,
    ReplaceBase = 1,
}

/// <summary>Skins that a feature brings for a while. Only those of the highest priority are dealt out.</summary>
public readonly record struct LevelSkinsContribution(int Priority, LevelSkinsApplyMode Mode, List<string> Skins);

/// <summary>Deals out the skins of the figures. While others are free, nobody looks like somebody who is there.</summary>
public sealed class SkinCharacterContainerExt : SelectiveCharactersContainerExt
{
    /// <summary>What the figures wear: names of skins; several joined by commas go together.</summary>
    [Authored] private List<string> _skins = [];

    [Authored] private SkinsSequenceType _skinSequenceType;

    private readonly List<LevelSkinsContribution> _contributions = [];
    private readonly List<string> _currentSkins = [];

    /// <summary>Everybody who was there when somebody last looked, also those on their way out.</summary>
    private readonly List<CharacterImpl> _people = [];
    private int _skinIndex = -1;

    public enum SkinsSequenceType
    {
        /// <summary>People get one look after the other, in the order of the list.</summary>
        Successively = 0,

        /// <summary>People get each look once, in another order every time.</summary>
        Shuffle = 1,
    }

    /// <summary>The clothes that the guests or staff of this group wear, without those that features bring.</summary>
    public IReadOnlyList<string> Skins => _skins;

    public void ApplySkins(LevelSkinsContribution contribution)
    {
        _contributions.Add(contribution);
        Rebuild();
    }

    /// <summary>Takes back the clothes that guests or staff were given with this very list.</summary>
    public void RemoveSkins(List<string> skins)
    {
        var index = _contributions.FindIndex(contribution => ReferenceEquals(contribution.Skins, skins));
        if (index < 0) return;
        _contributions.RemoveAt(index);
        Rebuild();
    }

    /// <summary>
    /// What the next figure of this group will wear when so many others have come; none where too few looks are free.
    /// </summary>
    public string? FindComing(int others, Level level) =>
        FindTurns(level).Select(turn => _currentSkins[turn]).ElementAtOrDefault(others);

    /// <summary>
    /// Gives the look that would come so many figures later to the one that comes after so many others. Those between go on in
    /// their order.
    /// </summary>
    public void BringForward(int others, int later, Level level)
    {
        var turns = FindTurns(level).Skip(others).Take(later + 1).ToList();
        if (turns.Count <= later) return;
        var skin = _currentSkins[turns[later]];
        for (var i = later; i > 0; i--) _currentSkins[turns[i]] = _currentSkins[turns[i - 1]];
        _currentSkins[turns[0]] = skin;
    }

    public override void CharacterPreInit(ISpecificContainer container, Character character)
    {
        if (character.HasSpecialSkin || IsDressedByAnother(character)) return;
        // Somebody hired by name has an extension for clothes that no container has created, so its list of clothes is still
        // empty.
        if (_currentSkins.Count == 0) Rebuild();
        Advance();
        PassOnWhoIsThere(container.Level);
        if (_currentSkins.Count > 0 && character.VisualController is SimpleSkeletalCharacterVisual visual)
            visual.Skin = _currentSkins[_skinIndex];
    }

    protected override void DisposeImpl() => _currentSkins.Clear();

    /// <summary>Finds the places of all free looks in the list, in the order in which they come.</summary>
    private IEnumerable<int> FindTurns(Level level)
    {
        if (_currentSkins.Count == 0) Rebuild();
        return Enumerable.Range(_skinIndex + 1, _currentSkins.Count).Select(turn => turn % _currentSkins.Count)
            .Where(turn => IsFree(_currentSkins[turn], level));
    }

    /// <summary>A figure with a look of its own takes nobody's turn when skins are dealt out.</summary>
    private bool IsDressedByAnother(Character character) =>
        character.SpawnData?.GetExt<SkinCharacterContainerExt>() is { } own && own != this;

    private void Advance()
    {
        var isFirst = _skinIndex < 0;
        if (++_skinIndex < _currentSkins.Count && !isFirst) return;
        _skinIndex = 0;
        if (_skinSequenceType == SkinsSequenceType.Shuffle) ListUtills.Shuffle(_currentSkins);
    }

    /// <summary>
    /// If somebody in the level already has the look whose turn it is, that look changes places with the next free one.
    /// </summary>
    private void PassOnWhoIsThere(Level level)
    {
        if (_currentSkins.Count == 0) return;
        var free = _currentSkins.FindIndex(_skinIndex, skin => IsFree(skin, level));
        if (free < 0) free = _currentSkins.FindIndex(skin => IsFree(skin, level));
        if (free >= 0) (_currentSkins[_skinIndex], _currentSkins[free]) = (_currentSkins[free], _currentSkins[_skinIndex]);
    }

    /// <summary>Nobody else may wear the skin of a person who lives in the place, or will.</summary>
    private bool IsFree(string skin, Level level)
    {
        var person = FindPerson(skin);
        // Each guest who comes asks for several looks: a list that is kept, and counting through it, make no garbage.
        var animals = level.AnimalsController.Animals;
        for (var i = 0; i < animals.Count; i++)
            if (animals[i].Skeleton is { } resident && FindPerson(resident.Skin).SequenceEqual(person)) return false;
        _people.Clear();
        level.MainContainer?.GetImpls(_people);
        for (var i = 0; i < _people.Count; i++)
            if (_people[i].Character.VisualController is SimpleSkeletalCharacterVisual other && FindPerson(other.Skin).SequenceEqual(person))
                return false;
        return true;
    }

    /// <summary>
    /// Finds the person in the name of a figure's clothes, who is the same in all of them: "Winter/Skater, ScarfRed" is
    /// "Skater".
    /// </summary>
    private static ReadOnlySpan<char> FindPerson(ReadOnlySpan<char> skin)
    {
        if (skin.IndexOf(',') is >= 0 and var end) skin = skin[..end];
        return skin[(skin.LastIndexOf('/') + 1)..].Trim();
    }

    private void Rebuild()
    {
        _currentSkins.Clear();
        if (!_contributions.Exists(static contribution => contribution.Mode == LevelSkinsApplyMode.ReplaceBase))
            _currentSkins.AddRange(_skins);
        var top = _contributions.Count == 0 ? int.MinValue : _contributions.Max(static contribution => contribution.Priority);
        foreach (var contribution in _contributions)
            if (contribution.Priority == top) _currentSkins.AddRange(contribution.Skins);
        _skinIndex = -1;
    }
}
