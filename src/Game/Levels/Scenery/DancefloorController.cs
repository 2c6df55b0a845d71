namespace Farmstead.Levels;

/// <summary>A dance floor whose tiles flash to the beat.</summary>
public sealed class DancefloorController : Component
{
    [Authored] private List<Picture> _floorTiles = [];

    /// <summary>The colours in which the tiles flash.</summary>
    [Authored] private List<Color> _colors = [];

    /// <summary>How much of a tile's colour is seen, from 0 to 1, by the seconds since the beat.</summary>
    [Authored] private Curve _colorCurve = new(new CurveKey(0, 1), new CurveKey(0.9f, 0));

    /// <summary>How many beats the dance floor has in a minute; 0 for a floor that rests.</summary>
    [Authored] private float _bpm = 120;

    [Authored] private int _spritesPerBeat = 1;

    private readonly List<Flash> _flashes = [];
    private readonly List<Picture> _availableTiles = [];
    private readonly Dictionary<Picture, Color> _originalColors = [];
    private float _timer;

    protected override void OnStarted()
    {
        _availableTiles.AddRange(_floorTiles);
        foreach (var tile in _floorTiles) _originalColors[tile] = tile.Color;
    }

    protected override void OnUpdate()
    {
        for (var i = _flashes.Count - 1; i >= 0; i--) Fade(i);
        if (_bpm <= 0 || (_timer += Clock.Delta) < 60 / _bpm) return;
        _timer -= 60 / _bpm;
        if (_colors.Count == 0) return;
        for (var i = 0; i < _spritesPerBeat && _availableTiles.Count > 0; i++) LightUp(Chance.Range(0, _availableTiles.Count));
    }

    protected override void OnDisabled() => ResetFloorToOriginalColors();

    /// <summary>Ends all flashes of the dance floor at once.</summary>
    public void ResetFloorToOriginalColors()
    {
        foreach (var (tile, color) in _originalColors) tile.Color = color;
        _availableTiles.AddRange(_flashes.Select(static flash => flash.Tile));
        _flashes.Clear();
    }

    private void LightUp(int index)
    {
        var tile = _availableTiles[index];
        _availableTiles.RemoveAt(index);
        _flashes.Add(new Flash(tile, _originalColors[tile], _colors[Chance.Range(0, _colors.Count)], 0));
    }

    private void Fade(int index)
    {
        var flash = _flashes[index] = _flashes[index] with { Time = _flashes[index].Time + Clock.Delta };
        flash.Tile.Color = Color.Lerp(flash.Base, flash.Shown, Math.Clamp(_colorCurve.Evaluate(flash.Time), 0, 1));
        if (flash.Time < _colorCurve.End) return;
        _flashes.RemoveAt(index);
        _availableTiles.Add(flash.Tile);
    }

    private readonly record struct Flash(Picture Tile, Color Base, Color Shown, float Time);
}
