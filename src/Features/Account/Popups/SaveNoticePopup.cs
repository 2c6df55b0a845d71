using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>A request to tell what was wrong with a save.</summary>
public sealed class SaveNoticePopupShowInfo : PopupShowInfo
{
    public required SaveNotices Notices { get; init; }
}

/// <summary>Tells what was wrong with a save, and what was done about it.</summary>
public sealed class SaveNoticePopup : PopupBase
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>What the player reads when everything in a damaged save is back.</summary>
    [Authored(Text = true)] private string _restored = "";

    /// <summary>Tells the player that a part of the farm begins anew, since its save was lost.</summary>
    [Authored(Text = true)] private string _lost = "";

    /// <summary>Tells the player that a part of the farm is as it was at an earlier save.</summary>
    [Authored(Text = true)] private string _partlyOlder = "";

    /// <summary>Tells the player that the account's copy of the farm was damaged.</summary>
    [Authored(Text = true)] private string _accountDamaged = "";

    /// <summary>Tells the player that an older save has come back.</summary>
    [Authored(Text = true)] private string _older = "";

    /// <summary>Tells the player how to get back to a farm that could not be read at first.</summary>
    [Authored(Text = true)] private string _found = "";

    /// <summary>Tells the player how to get to the farm that was played at another machine meanwhile.</summary>
    [Authored(Text = true)] private string _elsewhere = "";

    /// <summary>Tells only the gravest of all mistakes: the log has everything.</summary>
    protected override void ShowImpl()
    {
        var notices = (ShowData as SaveNoticePopupShowInfo)?.Notices ?? SaveNotices.Restored;
        var text = notices.HasFlag(SaveNotices.Found) ? _found
            : notices.HasFlag(SaveNotices.Lost) ? _lost
            : notices.HasFlag(SaveNotices.PartlyOlder) ? _partlyOlder
            : notices.HasFlag(SaveNotices.Elsewhere) ? _elsewhere
            : notices.HasFlag(SaveNotices.AccountDamaged) ? _accountDamaged
            : notices.HasFlag(SaveNotices.Older) ? _older
            : _restored;
        _text.SetText(text, useLocalization: true);
    }
}
