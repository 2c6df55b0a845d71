/*
 * Run builds a game, gets it ready and hands it with standard input to a Drive, whose public Obey
 * reads one command a line until "quit", the end of the input or the game's own wish to quit. The
 * private Obey picks the command by its first word and the number of words, and turns it into
 * pointer and key input or calls on the game. Input is set between steps, so that each change has
 * a frame of its own.
 */
using System.Globalization;

namespace Farmstead.Trials;

/// <summary>
/// Plays the game by written commands, one a line, so that a person or a program can play by looking at pictures.
/// </summary>
public sealed class Drive(SteppedGame game, TextReader lines)
{
    private const string Expected =
        "press X Y, hold X Y SECONDS, drag X Y X Y, key NAME, wait SECONDS, away HOURS, shot FILE or quit";

    public static int Run(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        // On a first start this wait is left out, so without a level the commands begin right
        // after the game is made.
        if (!request.IsFirstStart) game.WaitUntilPlayable();
        if (request.Level is { } level) game.GoToLevel(level);
        return new Drive(game, Console.In).Obey();
    }

    /// <summary>
    /// A mistake in one of the written commands that play the game is reported and the game goes on, so that a long game is not
    /// lost to it.
    /// </summary>
    public int Obey()
    {
        var result = 0;
        // The game is asked before the next line is read, since reading may block for as long as
        // nobody writes.
        while (!game.Host.Application.QuitWasAsked && lines.ReadLine() is { } line)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words is ["quit"]) break;
            try
            {
                // A blank line has no words and is skipped; the switch would report it as not
                // understood.
                if (words.Length > 0) Obey(words);
            }
            catch (UsageException mistake)
            {
                Console.Error.WriteLine(mistake.Message);
                // The 2 stays even if later commands succeed, so the result tells whether any
                // command was refused.
                result = 2;
            }
        }
        game.Host.Application.Quit();
        return result;
    }

    private void Obey(string[] words)
    {
        switch (words)
        {
            case ["press", var x, var y]:
                Press(Point(x, y));
                break;
            case ["hold", var x, var y, var seconds]:
                Press(Point(x, y), Argument.Seconds(seconds));
                break;
            case ["drag", var x, var y, var toX, var toY]:
                Drag(Point(x, y), Point(toX, toY));
                break;
            case ["key", var name]:
                // TryParse also takes numbers, even ones that name no key, hence the second check.
                var key = Enum.TryParse<Key>(name, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known
                    : throw new UsageException($"There is no key {name}: expected {string.Join(", ", Enum.GetNames<Key>())}.");
                game.Host.Input.Press(key, down: true);
                game.Step();
                game.Host.Input.Press(key, down: false);
                game.Step();
                break;
            case ["wait", var seconds]:
                game.Wait(Argument.Seconds(seconds));
                break;
            case ["away", var hours]:
                // Seconds only checks the number, which counts as hours here: "away 2.5" leaves
                // for two and a half hours.
                game.Leave(TimeSpan.FromHours(Argument.Seconds(hours)));
                break;
            case ["shot", var file]:
                game.Draw(Argument.Picture(file));
                // The name is written after Draw returns, so a program that plays can wait for it.
                Console.WriteLine(file);
                break;
            default:
                throw new UsageException($"\"{string.Join(' ', words)}\" is not understood: expected {Expected}.");
        }
    }

    /// <summary>
    /// With zero seconds the button is down for a single step.
    /// </summary>
    private void Press(Vector2 point, double seconds = 0)
    {
        var input = game.Host.Input;
        input.MoveTo(point);
        game.Step();
        input.Press(PointerButton.Left, down: true);
        game.Step();
        if (seconds > 0) game.Wait(seconds);
        input.Press(PointerButton.Left, down: false);
        game.Step();
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        const int Frames = 10;
        var input = game.Host.Input;
        input.MoveTo(from);
        game.Step();
        input.Press(PointerButton.Left, down: true);
        // Both ends count: from x 100 to 200 the pointer goes to 100, 110 and so on up to 200.
        // Each step comes before its move, so the last move needs the step after the loop before
        // the button is released.
        for (var i = 0; i <= Frames; i++)
        {
            game.Step();
            input.MoveTo(Vector2.Lerp(from, to, (float)i / Frames));
        }
        game.Step();
        input.Press(PointerButton.Left, down: false);
        game.Step();
    }

    /// <summary>Turns the pixels that a command names in a picture of the screen into a point of the game's screen.</summary>
    private Vector2 Point(string x, string y) =>
        float.TryParse(x, NumberStyles.Float, CultureInfo.InvariantCulture, out var across)
            && float.TryParse(y, NumberStyles.Float, CultureInfo.InvariantCulture, out var down)
            ? game.Host.Screen.FromWindow(new Vector2(across, down))
            : throw new UsageException($"{x} {y} is no point: expected X Y in pixels of the picture.");
}
