using Farmstead.Saving;

namespace Farmstead.Desktop;

/// <summary>Reads all content and prints what is wrong with it, and with what is saved.</summary>
internal static class Check
{
    /// <summary>
    /// Beside a program that was built from the sources lies the content that the last build has copied. Mistakes in it are
    /// looked for, and mended, in the original.
    /// </summary>
    public static string FindOriginal(string copy)
    {
        for (var folder = Directory.GetParent(copy); folder is not null; folder = folder.Parent)
        {
            if (folder is not { Name: "Desktop", Parent: { Name: "src", Parent: { } sources } }) continue;
            var original = Path.Combine(sources.FullName, "content");
            // Somebody may keep a finished game in a folder called src/Desktop, without any sources beside it.
            if (Directory.Exists(original)) return original;
        }
        return copy;
    }

    public static int Run(Request request, string dataFolder)
    {
        using var host = GameStart.CreateHost(
            request, dataFolder, new NoPlatform(), new SilentOutput(), trials: typeof(Bench).Assembly);
        var content = new ContentChecker(host.Content) { IsWholeGame = true };
        List<string> mistakes = [.. RecordMistakes.Find(RecordMistakes.GetSaveTypes()), .. content.FindMistakes()];
        foreach (var mistake in mistakes) Console.WriteLine(mistake);
        var found = mistakes.Count == 0 ? "No mistakes" : $"{mistakes.Count} mistakes";
        Console.WriteLine($"{found} in {request.ContentFolder}");
        return mistakes.Count == 0 ? 0 : 1;
    }
}
