using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Rewards;

public sealed class SpecialChestInfoPopupShowInfo : PopupShowInfo
{
    public required SpecialChestEntityExt ChestEntityExt { get; init; }
}

/// <summary>Tells what the growing chest holds at each of its levels.</summary>
public sealed class SpecialChestInfoPopup : PopupBase
{
    /// <summary>Gets a row for each level of the growing chest.</summary>
    [Authored] private SceneObject _elementsRoot = null!;

    [Authored] private SpecialChestInfoUiElement _uiElementPrefab = null!;
    [Authored] private CustomScrollRect _scroll = null!;

    private readonly List<SpecialChestInfoUiElement> _infoUiElements = [];

    protected override void ShowImpl()
    {
        if (ShowData is not SpecialChestInfoPopupShowInfo { ChestEntityExt: { } chest }) return;
        foreach (var info in chest.Config.LevelInfos)
        {
            var element = PoolUtils.GetFromPool(_uiElementPrefab, _elementsRoot);
            element.Object.MoveToFront();
            element.Initialize(info, _infoUiElements.Count);
            _infoUiElements.Add(element);
        }
        var current = _infoUiElements[_infoUiElements.ClampIndex(chest.Progression.CurrentLevel)];
        current.SwitchCurrent(true);
        // The rows of the chest's levels take their height in the first frame, and the list takes its own in the second.
        DelayManager.Instance.ExecuteInNFrames(2, () => ScrollViewFocusFunctions.FocusOnItem(_scroll, current.Rectangle));
    }

    protected override void HideFinishImpl()
    {
        PoolUtils.ReturnAll(_infoUiElements, static element => element.Dispose());
    }
}

/// <summary>One level of the growing chest.</summary>
public sealed class SpecialChestInfoUiElement : Component
{
    [Authored] private TextUniversal _levelText = null!;

    /// <summary>The text on a special chest: {0} is its level.</summary>
    [Authored(Text = true)] private string _levelTextFormat = "{0}";

    [Authored] private TextUniversal? _countText;

    /// <summary>The text of the chest's contents: {0} is the number of things.</summary>
    [Authored(Text = true)] private string _countFormat = "{0}";

    [Authored] private Image? _chestImage;

    /// <summary>Gets a line for each kind of thing in the chest.</summary>
    [Authored] private SceneObject _chanceRoot = null!;

    /// <summary>The objects that mark the present level of a chest that gets better from level to level.</summary>
    [Authored] private SwitchableUiElementBase _currentSwitcher = null!;

    private readonly List<ChestInfoUiElement> _uiElements = [];
    private SpecialChestLevelInfo _info = null!;

    public void Initialize(SpecialChestLevelInfo info, int level)
    {
        _info = info;
        _levelText.SetText(_levelTextFormat, level + 1);
        _countText?.SetText(_countFormat, info.Reward.Impl.CountText);
        if (_chestImage is not null) _chestImage.Sprite = info.Reward.UiInfo(null).Sprite;
        info.Reward.Impl.SpawnUiElements(_chanceRoot, _uiElements);
        SwitchCurrent(false);
    }

    public void SwitchCurrent(bool isCurrent) => _currentSwitcher.SwitchActivity(isCurrent);

    public void Dispose() => _info.Reward.Impl.DespawnUiElements(_uiElements);
}
