using System.Globalization;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>The words that say when a farm was last played.</summary>
[Authored]
public sealed class PlayedText
{
    /// <summary>The text of a farm that was played today, with {0} for the time of the day.</summary>
    [Authored(Text = true)] private string _today = "";

    [Authored(Text = true)] private string _yesterday = "";

    /// <summary>The text of a farm that was played earlier, with {0} for the days.</summary>
    [Authored(Text = true)] private string _daysAgo = "";

    /// <param name="moment">The moment in universal time; nothing is written where nobody knows it.</param>
    public void Write(TextUniversal text, DateTime? moment)
    {
        if (moment is not { } universal)
        {
            text.SetText("", useLocalization: false);
            return;
        }
        var local = universal + (Clock.Now - Clock.UtcNow);
        var days = (Clock.Now.Date - local.Date).Days;
        if (days > 1) text.SetText(_daysAgo, days);
        else if (days == 1) text.SetText(_yesterday, useLocalization: true);
        else text.SetText(_today, local.ToString("HH:mm", CultureInfo.InvariantCulture));
    }
}
