using Farmstead.Audio;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets guests be heard talking: the more are there, the louder.</summary>
public sealed class GuestMurmurLevelExt : LocalLevelExt
{
    /// <summary>Names the part of the murmur's volume that grows with the number of guests.</summary>
    private const string VolumeKey = "Guests";

    /// <summary>How much of the way to its new volume the murmur goes in a second.</summary>
    private const float Speed = 0.7f;

    /// <summary>A change of the murmur's volume that is smaller is not heard, and each change costs memory.</summary>
    private const float Step = 0.02f;

    [Authored] private AudioSystemUnit _murmur = null!;

    /// <summary>How many guests it takes for the murmur to be heard in full.</summary>
    [Authored] private int _crowd = 12;

    private readonly List<CustomerContainer> _guests = [];
    private AudioSystemSource? _source;
    private float _heard;

    /// <summary>How loud the guests' murmur is, from 0 to 1.</summary>
    public float Volume { get; private set; }

    public override void StartLevel()
    {
        _guests.AddRange(LocalLevel.LevelComponents.OfType<CustomerContainer>());
        Volume = _heard = 0;
        _source = AudioUtils.Play(_murmur);
        _source?.Volumes.SetValue(VolumeKey, 0);
    }

    public override void PreFinishLevel()
    {
        AudioUtils.Stop(_source);
        _source = null;
        _guests.Clear();
    }

    public override void Update()
    {
        var count = 0;
        foreach (var guests in _guests) count += guests.Count;
        Volume = float.Lerp(Volume, Math.Min((float)count / _crowd, 1), Math.Min(Speed * Clock.Delta, 1));
        if (Math.Abs(Volume - _heard) < Step) return;
        _heard = Volume;
        _source?.Volumes.SetValue(VolumeKey, Volume);
    }
}
