/*
 * Starts the game without a platform or sound, lets ContentChecker search its content as that of a
 * whole game, prints each mistake and a count, and returns 0 only when none was found.
 */
namespace Farmstead.Desktop;

/// <summary>Reads all content and prints what is wrong with it.</summary>
internal static class Check
{
    public static int Run(Request request, string dataFolder)
    {
        using var host = GameStart.CreateHost(request, dataFolder, new NoPlatform(), new SilentOutput());
        var mistakes = new ContentChecker(host.Content) { IsWholeGame = true }.FindMistakes();
        foreach (var mistake in mistakes) Console.WriteLine(mistake);
        Console.WriteLine(mistakes.Count == 0 ? "All content is in order." : $"{mistakes.Count} mistakes.");
        return mistakes.Count == 0 ? 0 : 1;
    }
}
