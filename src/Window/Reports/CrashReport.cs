using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Window;

/// <summary>One file that tells what a developer needs to know about a crash.</summary>
public static class CrashReport
{
    /// <summary>Writes a report about a crash and answers the file's path.</summary>
    public static string Write(GameLog log, Exception exception)
    {
        var version = Assembly.GetExecutingAssembly()
            .GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        var text = new StringBuilder()
            .AppendLine(
                $"Farmstead Café {version} on {RuntimeInformation.OSDescription}, {RuntimeInformation.FrameworkDescription}")
            .AppendLine(
                $"Scene: {Describe(static () => string.Join(", ", EngineHost.Current.Scenes.Loaded.Select(s => s.Name)))}")
            .AppendLine(
                $"Level: {Describe(static () => LevelsManager.IsCreated ? LevelsManager.Instance.GetCurrentLevel<CommonLevel>()?.Name ?? "" : "")}")
            .AppendLine($"Open, from the top: {Describe(static () => string.Join(", ", FindOpen()))}")
            .AppendLine()
            .AppendLine(exception.ToString())
            .AppendLine()
            .AppendLine("The log before it:");
        foreach (var line in log.Recent) text.AppendLine(line);

        try
        {
            return Save(log.Folder, text.ToString());
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The game may have crashed because of the player's disk, so the report goes elsewhere.
            return Save(Path.GetTempPath(), text.ToString());
        }
    }

    /// <summary>A crash may come before there are any windows, and makes none.</summary>
    private static IEnumerable<string> FindOpen() => ScreensManager.IsCreated
        ? ScreensManager.Instance.AllVisualsIEnumeratorFromTop().Select(static window => window.Object.Name)
        : [];

    private static string Save(string folder, string text)
    {
        Directory.CreateDirectory(folder);
        var path = Path.GetFullPath(Path.Combine(folder, string.Create(
            CultureInfo.InvariantCulture, $"crash-{TimeProvider.System.GetLocalNow():yyyyMMdd-HHmmss}.txt")));
        File.WriteAllText(path, text);
        return path;
    }

    /// <summary>
    /// Writes one line of a crash report: after a crash nothing is certain, and a report without a line is better than none.
    /// </summary>
    private static string Describe(Func<string> ask)
    {
        try
        {
            return ask();
        }
        catch (Exception exception)
        {
            return $"unknown ({exception.Message})";
        }
    }
}
