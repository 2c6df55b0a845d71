using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Lists the clothes with which a piece can be made better, and lets the player choose.</summary>
public sealed class LocalInventoryUpgradeSection : Component, IScreenComponent
{
    /// <summary>The template for each empty place.</summary>
    [Authored] private SkinView _emptyItem = null!;

    [Authored] private SceneObject _itemsRoot = null!;

    /// <summary>How many places are seen at least.</summary>
    [Authored] private int _minButtons = 10;

    /// <summary>Plays when there is nothing to gain from choosing more.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _failAddAnimation = new();

    /// <summary>The sign that is on while any material is chosen.</summary>
    [Authored] private IndicatorComponent? _selectionIndicator;

    private readonly List<SkinView> _views = [];
    private readonly List<SkinView> _emptyButtons = [];
    private readonly List<UpgradeItemShopUiElementExt> _selectedButtons = [];
    private LocalCharacterSkinExt? _skin;

    /// <summary>What can be used up, in the order in which the player's things are kept.</summary>
    private List<SkinRewardEntity> _material = [];

    public event Action? OnSelectedListChanged;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>Comes first: the component that shows the upgrade reads what it has found.</summary>
    public float Order => -1;

    public IReadOnlyList<UpgradeItemShopUiElementExt> SelectedButtons => _selectedButtons;

    public IEnumerable<UpgradeItemShopUiElementExt> Buttons =>
        _views.Select(static view => view.Exts.GetExt<UpgradeItemShopUiElementExt>()!);

    /// <summary>The experience that the piece would have with what is chosen.</summary>
    public ChangeableValue<float> PreviewExp { get; } = new();

    /// <summary>Whether the piece would be at its best already with what is chosen.</summary>
    public bool IsBlockSelect => _skin is { } skin && PreviewExp.Value >= skin.LocalReward.MaxExp;

    /// <summary>Whether there is anything that <see cref="SelectAll"/> could choose.</summary>
    public bool HasSpare => Buttons.Any(IsSpare);

    public void Create() => _failAddAnimation.Create();

    public void Show()
    {
        _skin = (VisualRoot.ShowData as InventoryItemUpgradePopupShowInfo)?.SkinReward;
        CreateButtons();
        SelectForNextLevel();
        this.HearWindows(RefreshMaterial);
    }

    public void Hide()
    {
        ClearButtons();
        _failAddAnimation.Close();
        _skin = null;
    }

    /// <summary>Lists the material anew, with nothing chosen.</summary>
    public void CreateButtons()
    {
        ClearButtons();
        if (_skin is not { } skin) return;
        _material = [.. GetMergeSkins(skin.Skin)];
        _material.ForEach(AddButton);
        SkinViews.Sort(_views, static (one, other) => Compare(one.Entity!.Reward, other.Entity!.Reward));
        while (_views.Count + _emptyButtons.Count < _minButtons) _emptyButtons.Add(PoolUtils.GetFromPool(_emptyItem, _itemsRoot));
        PreviewExp.Value = skin.LocalSave.Exp;
        TellSelection();
    }

    /// <summary>
    /// Chooses clothes that the player can do without, to be used up until the improved piece is at its best. No drawing is
    /// among them, nor a good piece unless there is another like it.
    /// </summary>
    public void SelectAll()
    {
        foreach (var button in Buttons)
            if (!IsBlockSelect && !button.IsSelected.Value && IsSpare(button)) SwitchSelection(button, true);
        if (_selectedButtons.Count == 0) PlayFailAnimation();
    }

    /// <summary>
    /// Chooses what the next level of the piece needs, so that one press is enough: nothing at all where it would not suffice.
    /// </summary>
    public void SelectForNextLevel()
    {
        if (_skin is null || new UpgradeMaterial(_skin) is not { IsEnough: true } material) return;
        foreach (var button in Buttons)
            if (material.Pieces.Contains(button.SkinElement.Entity!)) SwitchSelection(button, true);
    }

    public void DeselectAll()
    {
        while (_selectedButtons.Count > 0) SwitchSelection(_selectedButtons[^1], false);
    }

    public void PlayFailAnimation() => _failAddAnimation.Show();

    /// <summary>
    /// All clothes that are neither worn nor the piece itself, and can be had again; a drawing as often as the player has it.
    /// </summary>
    private static IEnumerable<SkinRewardEntity> GetMergeSkins(SkinRewardEntity skin)
    {
        foreach (var piece in skin.Handler.PurchasedSkinEntities.Values.SelectMany(static alike => alike))
            if (piece is { Reward.IsDefault: false, IsUsed: false } && piece != skin
                && piece.Exts.GetExt<LocalCharacterSkinExt>() is not { IsIrreplaceable: true })
                yield return piece;
        foreach (var drawing in BlueprintHandler.Instance.PurchasedSkinEntities.Values.Select(static alike => alike[0]))
            if (drawing.Reward.SkinType == skin.Reward.SkinType)
                for (var i = 0; i < ((BlueprintExtendData)drawing.SaveData).Count; i++) yield return drawing;
    }

    /// <summary>What the player can do without comes first.</summary>
    private static int Compare(ISkinReward one, ISkinReward other) =>
        one.RewardWeight != other.RewardWeight ? one.RewardWeight.CompareTo(other.RewardWeight)
        : one is BlueprintReward != other is BlueprintReward ? (one is BlueprintReward).CompareTo(other is BlueprintReward)
        : string.CompareOrdinal(one.FileName, other.FileName);

    /// <summary>Lists the material anew when some is gone: the window leads to a drawing, which uses clothes up.</summary>
    private void RefreshMaterial()
    {
        if (_skin is not { } skin || _material.SequenceEqual(GetMergeSkins(skin.Skin))) return;
        CreateButtons();
        SelectForNextLevel();
    }

    private bool IsSpare(UpgradeItemShopUiElementExt button) =>
        button.SkinElement.Entity?.Exts.GetExt<LocalCharacterSkinExt>() is { } piece
        && piece.IsSpare([.. _selectedButtons.Select(static chosen => chosen.SkinElement.Entity!)]);

    private void AddButton(SkinRewardEntity material)
    {
        var view = SkinViews.Create(material, _itemsRoot, SkinUiInfoTag.UpgradeItemPopup, VisualRoot);
        view.Exts.GetExt<UpgradeItemShopUiElementExt>()!.OnTrySelect += OnTrySelect;
        _views.Add(view);
    }

    private void ClearButtons()
    {
        foreach (var button in Buttons) button.OnTrySelect -= OnTrySelect;
        _selectedButtons.Clear();
        SkinViews.Release(_views);
        SkinViews.Release(_emptyButtons);
    }

    private void OnTrySelect(UpgradeItemShopUiElementExt button)
    {
        if (!button.IsSelected.Value && IsBlockSelect) PlayFailAnimation();
        else SwitchSelection(button, !button.IsSelected.Value);
    }

    private void SwitchSelection(UpgradeItemShopUiElementExt button, bool isSelected)
    {
        button.IsSelected.Value = isSelected;
        if (isSelected) _selectedButtons.Add(button);
        else _selectedButtons.Remove(button);
        PreviewExp.Value += isSelected ? button.CurrentExp : -button.CurrentExp;
        TellSelection();
    }

    private void TellSelection()
    {
        _selectionIndicator?.SetNotification(_selectedButtons.Count > 0);
        OnSelectedListChanged?.Invoke();
    }
}
