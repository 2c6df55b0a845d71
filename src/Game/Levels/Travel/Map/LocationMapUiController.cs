using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows the levels of a location along their road, and how far the player has come.</summary>
public sealed class LocationMapUiController : Component
{
    /// <summary>From this distance on, a level counts as far away.</summary>
    private const float FarAway = 100;

    [Authored] private CanvasVisualBase _rootCanvas = null!;

    /// <summary>The part that scrolls. It holds the levels.</summary>
    [Authored] private Rectangle _elementsRoot = null!;

    [Authored] private LocationMapUiElement _uiElementPrefab = null!;
    [Authored] private CustomScrollRect _scrollRect = null!;

    /// <summary>How far the road and the levels are lifted.</summary>
    [Authored(Signed = true)] public float StartPosition { get; private set; } = 400;

    /// <summary>The room above the last level.</summary>
    [Authored(Signed = true)] private float _upOffsetPosition = 400;

    /// <summary>How much further one can scroll than the map reaches.</summary>
    [Authored(Signed = true)] private float _scrollSizeOffset;

    /// <summary>How fast the map moves to the current level, from far away and from near. It takes 1 / speed seconds.</summary>
    [Authored] private MinMaxFloat _scrollSpeedToCurrentItem = new(1, 2);

    /// <summary>Whether the map marks where the player is.</summary>
    [Authored] private bool _canShowCurrent = true;

    /// <summary>Whether the map begins at the current level instead of moving there.</summary>
    [Authored] private bool _useForceFocus;

    /// <summary>Whether the map shows the level after the current one as open as well.</summary>
    [Authored] private bool _canShowNextLocation;

    [Authored] private bool _hasVehicle;

    /// <summary>Bears the vehicle, which drives to the right.</summary>
    [Authored] private Rectangle? _vehicleModelRoot;

    /// <summary>How far from the current level the vehicle waits on the road.</summary>
    [Authored] private float _vehicleDistance;

    [Authored] private Rectangle _locationMapRoot = null!;

    [Authored] private TextUniversal? _locationName;

    /// <summary>Tells a player who has been everywhere that this is another round through all places.</summary>
    [Authored] private TextUniversal? _round;

    /// <summary>What the map shows only from the player's second round through all places on.</summary>
    [Authored] private SwitchableUiElementBase? _roundSwitcher;

    /// <summary>Shows and hides the widgets that the popup does not find by itself.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    private readonly List<LocationMapUiElement> _uiElements = [];
    private readonly List<MapRoad> _splines = [];
    private LocationMapBackground? _mapBackground;
    private Transform? _vehicleModel;
    private Routine? _focusCoroutine;
    private bool _isFocusing;

    /// <summary>The levels on the map, in the order of play.</summary>
    public IReadOnlyList<LocationMapUiElement> UIElements => _uiElements;

    public LocationMapUiElement? CurrentMapUiElement { get; private set; }

    public void Initialize(CommonLevelInfo level, CommonLocationInfo location, ICanvasVisual visualRoot)
    {
        CurrentMapUiElement = null;
        _caller.Show(visualRoot);
        _scrollRect.OnBeginDragEvent += SkipFocusing;
        _locationName?.SetText(location.LocationName, true);
        var round = LevelsManager.Instance.MainProvider.Config.Round;
        _round?.SetText("round_number", round);
        _roundSwitcher?.SwitchActivity(round > 1);
        if (location.LocationImpl is not LocalLocationInfoImpl { MapConfig: { } map }) return;

        _mapBackground = PoolUtils.GetFromPool(map.Background, _locationMapRoot.Object);
        _mapBackground.Initialize(_rootCanvas.ScreenCanvas);
        _mapBackground.SplinesRoot.AnchoredPosition = _mapBackground.SplinesRoot.AnchoredPosition with { Y = StartPosition };
        ShowRoad(map, location.LevelInfos.Count);
        ShowLevels(map, location.LevelInfos, level, visualRoot);

        var length = _uiElements[^1].Rect.AnchoredPosition.Y - _uiElements[0].Rect.AnchoredPosition.Y;
        _elementsRoot.SetSize(_elementsRoot.Size with { Y = _upOffsetPosition + _scrollSizeOffset + length });
        if (_hasVehicle) ShowVehicle(map);
        FocusCurrent();
    }

    public void Dispose()
    {
        _scrollRect.OnBeginDragEvent -= SkipFocusing;
        StopFocusing();
        PoolUtils.ReturnAll(_uiElements, static element => element.Dispose());
        foreach (var piece in _splines) piece.Object.Destroy();
        _splines.Clear();
        if (_mapBackground is not null)
        {
            _mapBackground.Dispose();
            PoolUtils.ReturnObject(_mapBackground);
        }
        if (_vehicleModel is not null) PoolUtils.ReturnObject(_vehicleModel);
        (_mapBackground, _vehicleModel, CurrentMapUiElement) = (null, null, null);
        _caller.Hide();
    }

    private void ShowRoad(LocationMapConfig map, int levels)
    {
        for (var i = 0; i < levels - 1; i++)
        {
            var piece = map.SplinePrefab.Instantiate(_mapBackground!.SplinesRoot.Object);
            piece.Setup(map.Splines[i], map.Textures[Math.Min(i, map.Textures.Count - 1)]);
            _splines.Add(piece);
        }
    }

    private void ShowLevels(
        LocationMapConfig map, List<CommonLevelInfo> levels, CommonLevelInfo current, ICanvasVisual visualRoot)
    {
        // A player who is in another location has been through all levels of this one.
        var currentIndex = levels.Contains(current) ? levels.IndexOf(current) : levels.Count;
        for (var i = 0; i < levels.Count; i++)
        {
            var element = PoolUtils.GetFromPool(_uiElementPrefab, _elementsRoot.Object);
            element.Rect.AnchoredPosition = map.LevelPosition(i, levels.Count) + new Vector2(0, StartPosition);
            var isNext = _canShowNextLocation && i == currentIndex + 1;
            var info = new LocationMapUiInfo(
                levels[i], i == currentIndex, i < currentIndex, i > currentIndex && !isNext, isNext, _canShowCurrent,
                i <= currentIndex || isNext, i, map.SignShifts.ElementAtOrDefault(i));
            element.Initialize(info, visualRoot);
            if (info.IsCurrent) CurrentMapUiElement = element;
            _uiElements.Add(element);
        }
    }

    /// <summary>Puts the vehicle where the way goes on; at the last level, where it has come from.</summary>
    private void ShowVehicle(LocationMapConfig map)
    {
        if (map.VehicleModel is null || _vehicleModelRoot is not { } root) return;
        _vehicleModel = PoolUtils.GetFromPool(map.VehicleModel, root.Object);
        if (CurrentMapUiElement is not { } current) return;
        var isLast = current.Index == _uiElements.Count - 1;
        var way = map.Splines[isLast ? ^1 : current.Index];
        var share = _vehicleDistance / way.Length;
        root.AnchoredPosition = way.PointAt(isLast ? 1 - share : share) + new Vector2(0, StartPosition);
        root.LocalScale = root.LocalScale with { X = MathF.CopySign(root.LocalScale.X, way.End.X - way.Start.X) };
        root.Object.MoveToFront();
    }

    private void FocusCurrent()
    {
        if (CurrentMapUiElement is not { } current) return;
        if (_useForceFocus)
        {
            ScrollViewFocusFunctions.FocusOnItem(_scrollRect, current.Rect);
            current.Focus();
            return;
        }
        _isFocusing = true;
        var distance = Math.Min(Math.Abs(ComponentUtils.GetScreenAnchoredPosition(current.Rect).Y) / FarAway, 1);
        _focusCoroutine = StartRoutine(Focus(current.Rect, _scrollSpeedToCurrentItem.ValueByRatio(1 - distance)));
    }

    private IEnumerator Focus(Rectangle item, float speed)
    {
        yield return ScrollViewFocusFunctions.FocusOnItemCoroutine(_scrollRect, item, speed);
        FocusFinish();
    }

    /// <summary>Stops the map's own movement when the player takes it in hand.</summary>
    private void SkipFocusing()
    {
        if (_isFocusing) FocusFinish();
    }

    private void FocusFinish()
    {
        CurrentMapUiElement?.Focus();
        StopFocusing();
    }

    private void StopFocusing()
    {
        _isFocusing = false;
        _focusCoroutine?.Stop();
        _focusCoroutine = null;
    }
}
