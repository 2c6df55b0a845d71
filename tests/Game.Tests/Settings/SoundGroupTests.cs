/*
 * Checks for each sound named in Sounds.jsonc that it plays through the Music group exactly when
 * one of its clips lies under Sounds/Tunes.
 */
using System.Text.RegularExpressions;
using Farmstead.Audio;

namespace Farmstead.Game.Tests.Settings;

[Collection(RunningGame.Name)]
public sealed class SoundGroupTests
{
    /// <summary>Whoever switches the music off wants to hear none, in no place.</summary>
    [Fact]
    public void EveryTuneIsMusicAndNothingElseIs()
    {
        using var game = new TestHost(TestHost.GameContent);
        // Only keys indented by exactly four spaces match; other lines give an empty name and are
        // dropped.
        var rows = File.ReadLines(Path.Combine(TestHost.GameContent, "Resources", "Sounds.jsonc"))
            .Select(line => Regex.Match(line, "^    \"(\\w+)\":").Groups[1].Value).Where(name => name.Length > 0).ToList();
        Assert.Contains("Shore", rows);
        // The name is in both tuples so that a failure tells which sound it was.
        foreach (var unit in rows.Select(name => Content.Load<AudioSystemUnit>($"Sounds/{name}")!))
            Assert.Equal(
                (unit.Name, unit.Clips.Exists(clip => clip.AssetPath.StartsWith("Sounds/Tunes", StringComparison.Ordinal))),
                (unit.Name, unit.MixerGroup!.Name == "Music"));
    }
}
