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

    /// <summary>The words for earlier days; {0} is how many days ago they were.</summary>
    [Authored(Text = true)] private string _daysAgo = "";

    /// <param name="moment">The moment in universal time; nothing is written where nobody knows it.</param>
    /// <param name="place">Where the farm was then, for texts with {1}.</param>
    /// <param name="coins">How many coins it had then, for texts with {2}.</param>
    public void Write(TextUniversal text, DateTime? moment, string place = "", string coins = "")
    {
        if (moment is not { } universal)
        {
            text.SetText("", useLocalization: false);
            return;
        }
        var local = universal + (Clock.Now - Clock.UtcNow);
        var days = (Clock.Now.Date - local.Date).Days;
        if (days > 1) text.SetText(_daysAgo, days, place, coins);
        else if (days == 1) text.SetText(_yesterday, days, place, coins);
        else text.SetText(_today, local.ToString("HH:mm", CultureInfo.InvariantCulture), place, coins);
    }
}
