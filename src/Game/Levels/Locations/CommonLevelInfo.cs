using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Levels;

/// <summary>The kinds of levels.</summary>
public static class LevelTypes
{
    public const string Normal = "Normal";
    public const string Bonus = "Bonus";
    public const string Boss = "Boss";
}

/// <summary>One level in the order of play: its kind, its file, and what is told about it.</summary>
[Authored]
public sealed class CommonLevelInfo
{
    private string _name = "";

    /// <summary>Normal, Bonus or Boss.</summary>
    public string Type { get; set; } = LevelTypes.Normal;

    /// <summary>Loaded when it is played.</summary>
    [ResourceLink(typeof(CommonLevel))] public ResourceAssetLink LevelPrefabAsset { get; set; } = new();

    /// <summary>What the map, the rewards and the popups tell about it.</summary>
    public CommonLevelInfoImpl? LevelInfoExt { get; set; }

    /// <summary>The level's place within its location, from 0.</summary>
    public int Index { get; private set; }

    /// <summary>The level's place among all levels, from 1.</summary>
    public int Number { get; private set; }

    /// <summary>The name under which progress is saved: that of its template.</summary>
    public string Name => _name.Length > 0 ? _name : _name = LevelPrefabAsset.Name.ToLowerInvariant();

    /// <summary>The level as its file has it, for whoever checks what must fit it; none where no file is named.</summary>
    public CommonLevel? Written =>
        LevelPrefabAsset.IsResource ? Content.Load<CommonLevel>(LevelPrefabAsset.ResourcePath) : null;

    /// <summary>The template, if it is loaded.</summary>
    public CommonLevel? Load() => LevelPrefabAsset.GetLoadedAssetAs<CommonLevel>();

    public async Task<CommonLevel?> LoadAsync()
    {
        await LevelPrefabAsset.LoadAsyncTask();
        return Load();
    }

    /// <summary>What a routine can wait for; nothing when the template is loaded already.</summary>
    public WaitForComplete? LoadYield() => LevelPrefabAsset.LoadAsyncRoutine();

    /// <summary>Lets the template go; the next request loads it again.</summary>
    public void Dispose() => LevelPrefabAsset.Unload();

    public T? GetInfoImpl<T>() where T : CommonLevelInfoImpl => LevelInfoExt as T;

    public bool TryGetImpl<T>([NotNullWhen(true)] out T? impl) where T : CommonLevelInfoImpl =>
        (impl = GetInfoImpl<T>()) is not null;

    internal void Refresh(int number, int index, CommonLocationInfo location)
    {
        (Number, Index) = (number, index);
        LevelInfoExt?.Refresh(location, this);
    }
}
