using Farmstead.Cafe;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>The figure of somebody in a race, in their own clothes.</summary>
public sealed class MemberView : Component
{
    [Authored] private ComplexSkeletalCharacterVisual _visual = null!;
    [Authored] private TextUniversal? _nameText;
    [Authored] private Image? _flag;

    /// <summary>On for the player's own figure.</summary>
    [Authored] private SwitchableUiElementBase? _playerSwitcher;

    public void Initialize(Member member)
    {
        _visual.Initialize();
        _visual.SetFace(member.Face);
        foreach (var worn in member.Clothes) _visual.SetSkin(worn);
        _visual.Skeleton.Materials = member.Look is { } look ? [look] : [];
        _nameText?.SetText(member.Name, false);
        _flag?.Sprite = member.Country;
        _flag?.Object.Active = member.Country is not null;
        _playerSwitcher?.SwitchActivity(member.IsPlayer);
    }

    /// <summary>Plays an animation of the figure, again and again.</summary>
    public void Play(string animation)
    {
        if (_visual.Skeleton.Current?.Name != animation) _visual.Skeleton.Play(animation, loop: true);
    }

    /// <summary>Plays an animation once, and then another one again and again.</summary>
    public void PlayOnce(string animation, string next)
    {
        _visual.Skeleton.Play(animation);
        _visual.Skeleton.PlayNext(next, loop: true);
    }
}
