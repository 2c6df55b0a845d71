using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>The figure of somebody in a race, in their own clothes.</summary>
public sealed class MemberView : Component
{
    [Authored] private ComplexSkeletalCharacterVisual _visual = null!;
    [Authored] private TextUniversal? _nameText;

    /// <summary>What is shown for the player's own figure.</summary>
    [Authored] private SwitchableUiElementBase? _playerSwitcher;

    public void Initialize(Member member)
    {
        _visual.Initialize();
        _visual.SetFace(member.Face);
        foreach (var worn in member.Clothes) _visual.SetSkin(worn);
        ShowName(member.IsPlayer ? member.Name : Texts.Get(member.Name));
        _playerSwitcher?.SwitchActivity(member.IsPlayer);
    }

    /// <summary>Plays an animation of the race's figure, again and again.</summary>
    public void Play(string animation)
    {
        if (_visual.Skeleton.Current?.Name != animation) _visual.Skeleton.Play(animation, loop: true);
    }

    /// <summary>Plays an animation of the race's figure once, and then another one again and again.</summary>
    public void PlayOnce(string animation, string next)
    {
        _visual.Skeleton.Play(animation);
        _visual.Skeleton.PlayNext(next, loop: true);
    }

    /// <summary>Writes a name on the boat. The player's own may be too long for it, and ends in dots then.</summary>
    private void ShowName(string name)
    {
        if (_nameText is null) return;
        _nameText.SetText(Text.AsTyped(name), false);
        var letters = new StringInfo(name);
        for (var count = letters.LengthInTextElements - 1; count > 0 && !_nameText.Get<Text>()!.IsWhole; count--)
            _nameText.SetText(Text.AsTyped($"{letters.SubstringByTextElements(0, count).TrimEnd()}…"), false);
    }
}
