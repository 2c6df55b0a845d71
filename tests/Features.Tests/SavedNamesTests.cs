using Farmstead.Saving;

namespace Farmstead.Features.Tests;

/// <summary>Players own what lies under these names: a renamed member or record would begin anew for everybody.</summary>
[Collection(RunningGame.Name)]
public sealed class SavedNamesTests
{
    [Fact]
    public void NoNameInSavesIsEverLost()
    {
        using var game = new TestHost();
        var names = RecordMistakes.GetSaveTypes().Where(static record => !record.Assembly.GetName().Name!.EndsWith("Tests", StringComparison.Ordinal))
            .Select(static record => new StovanicSaveInfo((StovanicSaveData)Activator.CreateInstance(record, nonPublic: true)!))
            .SelectMany(static record => Find(record.FileName, record.Fields, [])).ToList();
        var known = File.ReadAllLines(Path.Combine(TestHost.GameContent, "../tests/Features.Tests/SavedNames.txt"));
        var (lost, added) = (known.Except(names).ToList(), names.Except(known).ToList());
        Assert.True(lost.Count == 0, $"Saves hold these names, and nothing reads them any more:\n{string.Join('\n', lost)}");
        Assert.True(added.Count == 0, $"Add these new names to the end of SavedNames.txt:\n{string.Join('\n', added)}");
    }

    /// <param name="outer">The types around these members, since some contain themselves.</param>
    private static IEnumerable<string> Find(string owner, IEnumerable<SavedMember> members, HashSet<Type> outer)
    {
        foreach (var member in members)
        {
            var path = $"{owner} {member.Name}";
            yield return path;
            var type = FindObject(member.Type);
            if (type.Namespace!.StartsWith("System", StringComparison.Ordinal) || type.IsEnum || outer.Contains(type)) continue;
            foreach (var inner in Find(path, SavedMember.OfObject(type), [.. outer, type])) yield return inner;
        }
    }

    /// <summary>What a list or a dictionary holds in the end, or the type itself.</summary>
    private static Type FindObject(Type type) =>
        type.IsArray ? FindObject(type.GetElementType()!)
        : type.IsGenericType && type.Namespace!.StartsWith("System", StringComparison.Ordinal) ? FindObject(type.GetGenericArguments()[^1])
        : type;
}
