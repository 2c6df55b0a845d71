using System.Globalization;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Measures what it is worth to choose well in a place that asks a question, which is: several upgrades for the same price. As soon
/// as one of them can be paid, the same farm is left alone with each of them in turn.
/// </summary>
internal sealed class Choices(Request request, string dataFolder)
{
    /// <summary>Minutes of play after which the automatic player has met the questions that a place is about.</summary>
    private const int Beginning = 20;

    /// <summary>Minutes for which the farm is left alone: what guests want differs much from one to the next.</summary>
    private const int AloneMinutes = 60;

    private const double FrameSeconds = 1 / 20.0;

    private readonly SteppedTime _calendar = new(Pace.FirstMorning);

    /// <summary>The prices for which there were already several upgrades.</summary>
    private readonly HashSet<double> _asked = [];

    /// <summary>Seconds of play so far.</summary>
    private double _time;

    public int Run()
    {
        double? best = null;
        while (FindQuestion() is { } question)
        {
            var incomes = question.ConvertAll(answer => Earn(answer.Id));
            var worst = incomes.Min();
            best = Math.Max(best ?? 0, incomes.Max() / worst - 1);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"After {_time / 60:0} minutes: ")
                + string.Join(", ", question.Zip(incomes, (answer, income) =>
                    string.Create(CultureInfo.InvariantCulture, $"{answer.Id} {income / worst - 1:+0%}"))));
        }
        Console.WriteLine(new Bar($"level {request.Level}, the right one for the same price earns more, by", best, "parts", 0.2, 10));
        return 0;
    }

    /// <summary>Plays on until several upgrades cost the same and one of them can be paid.</summary>
    /// <returns>These upgrades; none when the place has asked everything.</returns>
    private List<LevelBoosterInfo>? FindQuestion()
    {
        using var game = new SteppedGame(request, dataFolder, _calendar);
        if (_time == 0) game.GoToLevel(request.Level!.Value);
        game.Player = new AutomaticPlayer(request.Without, followsArrow: request.Arrow);
        List<LevelBoosterInfo>? question = null;
        for (; question is null && _time < 60 * Beginning; _time += FrameSeconds)
        {
            game.Step(FrameSeconds);
            if (GameStart.IsPlayable && MarketTrip.IsOnFarm && Level.Current is { IsInitialized: true } level)
                question = level.BoostersController.BoosterInfos.GroupBy(static upgrade => upgrade.SourcePrice.Value)
                    .FirstOrDefault(IsNewQuestion)?.ToList();
        }
        game.Host.Application.Quit();
        return question;
    }

    private bool IsNewQuestion(IGrouping<double, LevelBoosterInfo> upgrades) =>
        upgrades.Count() > 1 && LevelCurrencyHandler.Instance.CanSpendValue(upgrades.First().ResultPrice.Value)
        && _asked.Add(upgrades.Key);

    /// <summary>Leaves a copy of the farm alone.</summary>
    /// <param name="upgrade">What the player has bought before.</param>
    /// <returns>What the farm has earned.</returns>
    private double Earn(string upgrade)
    {
        using var copy = new SavedCopy(dataFolder);
        using var game = new SteppedGame(request, copy.Path, new SteppedTime(_calendar.GetLocalNow()));
        game.WaitUntilPlayable();
        // After twelve hours away, every bonus that makes the farm faster for some hours has run out.
        game.Leave(TimeSpan.FromHours(12));
        game.Wait(1);
        Level.Current!.BoostersController.SaveData.Purchased.Add(upgrade);
        game.BeginLevel();
        var before = LevelCurrencyHandler.Instance.Balance;
        for (var minute = 0; minute < AloneMinutes; minute++)
        {
            // Visitors wait for as long as a window covers the farm, and keep a guest's place.
            ScreensManager.Instance.CloseAllPopups();
            for (var time = 0.0; time < 60; time += FrameSeconds) game.Step(FrameSeconds);
        }
        return LevelCurrencyHandler.Instance.Balance - before;
    }
}
