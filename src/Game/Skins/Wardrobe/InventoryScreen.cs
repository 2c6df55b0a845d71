using Farmstead.Cafe;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A request to show the wardrobe.</summary>
public sealed class InventoryScreenShowInfo : ScreenShowInfo
{
    public Level? Level { get; init; }
}

/// <summary>
/// Robin's wardrobe: what Robin wears, and all there is to wear. Robin stands in the middle and turns to what is pressed.
/// </summary>
public sealed class InventoryScreen : SectionsScreenBase
{
    /// <summary>Opens the list of everything that clothes bring.</summary>
    [Authored] private Button _infoButton = null!;

    /// <summary>The figure of Robin that tries clothes on.</summary>
    [Authored] private Character _player = null!;

    /// <summary>The listener that hears every touch of the wardrobe's screen.</summary>
    [Authored] private ButtonListener _anyUiListener = null!;

    /// <summary>Plays when a set of clothes is worn as a whole, and goes by itself.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _wholeSetAnimation = new();

    [Authored] private TextUniversal _wholeSetText = null!;

    /// <summary>What a whole set of clothes is called: {0} is its name.</summary>
    [Authored(Text = true)] private string _wholeSetFormat = "{0}";

    private CurrentKitInfo? _wholeSet;

    /// <summary>Whether the wardrobe's tab changes next only because the screen is being opened.</summary>
    private bool _isBlockFocus;

    /// <summary>The wardrobe's tab of a kind of clothing; -1 when there is none.</summary>
    public int GetSectionIndexForType(ISkinReward reward) =>
        Sections.OfType<SkinShopSectionBase>().FirstOrDefault(section => section.SkinHandler.SkinType == reward.SkinType)?.Index
            ?? -1;

    public override void Create()
    {
        base.Create();
        _wholeSetAnimation.Create();
    }

    /// <summary>The wardrobe's tab on which a piece of clothing lies, and its cell; -1 when it is nowhere to be seen.</summary>
    public int GetSectionIndex(ISkinReward reward, out SkinView? view)
    {
        foreach (var section in Sections.OfType<SkinShopSectionBase>())
        {
            view = section.CreatedButtons.FirstOrDefault(cell => cell.Entity?.Reward == reward);
            if (view is not null) return section.Index;
        }
        view = null;
        return -1;
    }

    /// <summary>Brings a piece of clothing in the wardrobe into sight.</summary>
    public void ShowPiece(ISkinReward reward)
    {
        if (GetSectionIndex(reward, out var view) is not (>= 0 and var index)) return;
        SelectSection(index, isAnimate: true);
        if (CurrentSection.Value is ItemsInventorySection section)
            ScrollViewFocusFunctions.FocusOnItem(section.ScrollRect, view!.Rectangle);
        if (view!.TryGetExt<FindAnimationSkinUiElementExt>(out var jump)) jump.PlayFindAnimation();
    }

    protected override void ShowImpl()
    {
        // A player who comes to the wardrobe because of a news mark sees the section with the news first.
        if (OverrideOpenSectionIndex < 0)
            OverrideOpenSectionIndex =
                Sections.ToList().FindIndex(static section => section is ItemsInventorySection { HasNews: true });
        base.ShowImpl();
        _isBlockFocus = true;
        _wholeSet = LocalSkinsHandler.Instance.KitsController.FullKitInfo.Value;
        _wholeSetAnimation.ForceHide();
        this.Hear(_infoButton, static () => ScreensManager.Instance.ShowPopup<InventoryFullProfitPopup>());
        ShowPlayer();
    }

    protected override void HideImpl()
    {
        LocalSkinsHandler.Instance.HasNews.Value = false;
        _wholeSetAnimation.Close();
    }

    protected override void HideFinishImpl()
    {
        base.HideFinishImpl();
        GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.ShowDefaultSequence();
    }

    /// <summary>
    /// The list of the wardrobe's new tab begins where that of the old one was left, and goes to its first piece from there.
    /// </summary>
    protected override void OnSectionValueChangedImpl(SectionBase? old, SectionBase? current)
    {
        if (!_isBlockFocus && old is ItemsInventorySection left && current is ItemsInventorySection items)
            items.FocusFrom(left.ScrollRect.NormalizedPosition);
        _isBlockFocus = false;
    }

    protected override void CloseShop() => LocalGameManager.Instance.ShowGameScreen();

    private void ShowPlayer()
    {
        _player.TryCreate();
        _player.Initialize((ShowData as InventoryScreenShowInfo)?.Level);
        // Robin's figure is disposed only when the screen has gone: before, Robin would be seen undressed.
        OnHide += _player.Dispose;
        LocalSkinsHandler.Instance.OnSkinChanged += Rejoice;
        _anyUiListener.EventPointerDown += LookAt;
        this.AtEnd(() =>
        {
            LocalSkinsHandler.Instance.OnSkinChanged -= Rejoice;
            _anyUiListener.EventPointerDown -= LookAt;
        });
    }

    private void Rejoice(SkinSlot slot)
    {
        var whole = LocalSkinsHandler.Instance.KitsController.FullKitInfo.Value;
        if (whole is null || whole == _wholeSet) _player.AnimatorController.Cheer();
        else
        {
            _player.AnimatorController.Dance();
            _wholeSetText.SetText(_wholeSetFormat, whole.KitConfig.SetName);
            _wholeSetAnimation.Show();
            whole.TakeBackWholeNotice();
        }
        _wholeSet = whole;
    }

    private void LookAt(PointerRecord pointer) =>
        _player.VisualController.FlipX(pointer.Position.X < _player.Transform.Position.X);
}
