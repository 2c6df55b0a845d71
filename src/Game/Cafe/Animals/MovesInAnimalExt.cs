using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Lets an animal come to live in a place when the stations have got on.</summary>
public sealed class MovesInAnimalExt : NewcomerAnimalExt
{
    /// <summary>How far the level's stations have to be before the animal moves in, 0 to 1.</summary>
    [Authored] private float _progress = 0.4f;

    protected override void InitializeImpl() =>
        this.Follow(Main.Level!.SaveData.FullProgression, progress => Show(progress >= _progress));
}
