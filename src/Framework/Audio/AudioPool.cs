using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Audio;

/// <summary>The sound sources of one mixer group. They are made when none is free, and used again from then on.</summary>
public sealed class AudioPool
{
    private readonly List<AudioSystemSource> _sources = [];

    public AudioPool(GroupContainer group)
    {
        Group = group;
        SpawnRoot = new SceneObject(group.Group.Name, group.Manager.Object);
    }

    public GroupContainer Group { get; }

    /// <summary>The object that holds the objects of the sound sources.</summary>
    public SceneObject SpawnRoot { get; }

    public AudioSystemSource? AudioTemplate => Group.CreateInfo?.AudioSourceTemplate;

    public IReadOnlyList<AudioSystemSource> Sources => _sources;

    public AudioSystemSource FreeSource
    {
        get
        {
            foreach (var source in _sources)
                if (source.IsFree) return source;
            return CreateSource();
        }
    }

    public AudioSystemSource CreateSource()
    {
        var source = AudioTemplate is { } template
            ? template.Instantiate(SpawnRoot)
            : new SceneObject(nameof(AudioSystemSource), SpawnRoot).Add<AudioSystemSource>();
        _sources.Add(source);
        source.Create(Group);
        return source;
    }

    /// <summary>Destroys the sound sources that play nothing: a single moment may have needed hundreds.</summary>
    public void DestroyFree()
    {
        for (var i = _sources.Count - 1; i >= 0; i--)
        {
            if (!_sources[i].IsFree) continue;
            _sources[i].Object.Destroy();
            _sources.RemoveAt(i);
        }
    }

    /// <summary>Finds the first of the sound sources that plays this sound or waits to go on with it.</summary>
    public bool TryGetUnit(AudioSystemUnit unit, [NotNullWhen(true)] out AudioSystemSource? source)
    {
        foreach (var candidate in _sources)
        {
            if (candidate.Unit != unit || !candidate.IsSourceAvailable || candidate.IsStopping) continue;
            source = candidate;
            return true;
        }
        source = null;
        return false;
    }
}
