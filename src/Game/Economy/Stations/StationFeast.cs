using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Lets everybody who stands near a station cheer when the player builds it or wins a star for it. The station itself joins in
/// when all of the level are finished.
/// </summary>
public sealed class StationFeast : Component
{
    [Authored(Own = true)] private StationContainer _station = null!;

    /// <summary>How far from the station people take part in the cheering, in units of the level.</summary>
    [Authored] private float _reach = 4.5f;

    /// <summary>The objects of the level that hop for joy when all stations are finished.</summary>
    [Authored] private List<Springy> _hopping = [];

    /// <summary>
    /// The effect over the station when all stations are finished. Pieces without a picture of their own show what the station
    /// makes.
    /// </summary>
    [Authored] private EffectSpawner _fountain = null!;

    public void Rejoice()
    {
        foreach (var part in _hopping) part.Swell();
        if (_fountain.Spawn() is { } rising)
            foreach (var pieces in rising.ParticleContainer.Particles)
                if (pieces.Particles is { Art: null }) pieces.OwnArt = _station.StationConfig.OrderSprite;
        Cheer(_station);
    }

    protected override void OnCreated()
    {
        _station.OnUpgradeBuilt += Cheer;
        _station.OnStationUpgradeWithGrade += Cheer;
    }

    /// <summary>
    /// Lets people at the station cheer. Only those who stand still do: whoever walks would slide over the floor.
    /// </summary>
    private void Cheer(StationContainer station)
    {
        if (station.Level.MainContainer is not { } people) return;
        foreach (var character in people.CharactersEnumerable)
            if (!character.MovingController.IsMoving.Value
                && Vector3.Distance(character.Transform.Position, Transform.Position) < _reach)
                character.AnimatorController.Cheer();
    }
}
