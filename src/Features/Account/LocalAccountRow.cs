using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>The row of an account: whose it is, where their farm is, and when it was last played.</summary>
public sealed class LocalAccountRow : Component, IFollower
{
    [Authored] private Image _portrait = null!;

    /// <summary>Pictures of Robin as dressed in each location, in the locations' order.</summary>
    [Authored] private List<Sprite> _portraits = [];
    [Authored] private TextUniversal _name = null!;
    [Authored] private Image _placeIcon = null!;
    [Authored] private TextUniversal _place = null!;
    [Authored] private TextUniversal _time = null!;

    /// <summary>The picture of a clock beside the time when the account was last played.</summary>
    [Authored] private SceneObject _clock = null!;
    [Authored] private Button _button = null!;
    [Authored] private TextUniversal _buttonText = null!;

    /// <summary>The mark in the list of accounts that is on for the account that is being played.</summary>
    [Authored] private SwitchableUiElementBase _current = null!;

    [Authored(Text = true)] private string _noFarm = "";
    [Authored(Text = true)] private string _playingNow = "";
    [Authored] private PlayedText _played = new();
    [Authored(Text = true)] private string _signIn = "";
    [Authored(Text = true)] private string _signOut = "";

    public void Show(LocalAccount account, bool isCurrent, Action<LocalAccount> press)
    {
        var farm = isCurrent ? SavedFarm.Current : SavedFarm.Find(account);
        _name.SetText(Text.AsTyped(account.Name), useLocalization: false);
        _portrait.Sprite = _portraits[(farm?.Location?.Index ?? 0) % _portraits.Count];
        _placeIcon.Sprite = farm?.Location?.LocationSprite;
        _placeIcon.Enabled = farm is not null;
        _place.SetText(farm?.Level?.LevelInfoExt?.Name ?? _noFarm, useLocalization: true);
        _current.SwitchActivity(isCurrent);
        _clock.Active = !isCurrent && farm?.PlayedAt is not null;
        if (isCurrent) _time.SetText(_playingNow, useLocalization: true);
        else _played.Write(_time, farm?.PlayedAt);
        _buttonText.SetText(isCurrent ? _signOut : _signIn, useLocalization: true);
        this.Hear(_button, () => press(account));
    }

    public void Hide() => this.StopFollowing();
}
