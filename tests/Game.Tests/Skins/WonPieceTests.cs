/*
 * Checks how a piece of clothing looks when a reward window, a shared cell or a figure in a window
 * shows it. Each test builds its small scene by hand, setting fields with With, then starts the
 * view and reads back what was made. They need a running game for the current screen and the
 * loaded content, and so belong to the collection whose tests xUnit does not run side by side.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Skins;

/// <summary>Pieces to wear as other windows can show them.</summary>
[Collection(RunningGame.Name)]
public sealed class WonPieceTests : IDisposable
{
    private readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>The reward's own look wins, and the piece fills in the rest.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWonPieceIsShownAsTheWardrobeShowsIt(bool hasOwnLook)
    {
        var screen = LocalGameManager.Instance.CurrentScreen!;
        // The reward's own look names this same widget by its id, so what is added here has to be
        // in place before the view is initialized: the view shows a SkinView made from it.
        var cell = Content.Load<SceneObject>("Widgets/Label")!;
        var jump = cell.Add<DynamicUiElementsSequence>();
        // Variants of a cell add their extensions in lists of their own.
        cell.Add<SkinView>().With("override2Exts", new List<SkinViewExt> { new SkinFilenameViewExt().With("nameText", cell.Get<TextUniversal>()) })
            .With("override3Exts", new List<SkinViewExt> { new AnimationSkinUiExt().With("animation", new DynamicShowHideUiElementsSequence().With("showAnimation", jump)) });
        var look = new RewardUiInfo();
        // The own look is filed under the id "won" and brings its own widget and flag. Without it
        // the view falls back to the look that the piece has for InventoryItem, whose cell has no
        // such animation.
        if (hasOwnLook)
            look.With("exts", new List<RewardUiInfoExt> { new OverrideSkinUiRewardInfoExt().With("infoId", "won").With("overrideInfo", new SkinUiInfo().With("uiElement", new ResourceAssetLink { AssetGuid = GuidsFile.IdOf("Widgets/Label") }).With("customBool1", true)) });
        var view = new SceneObject("won", screen.Object).Add<RewardView>();
        view.With("exts", new List<RewardUiExt> { new SkinRewardUiExt().With("skinRoot", view.Object).With("uiInfoTag", SkinUiInfoTag.InventoryItem).With("withEndAnimation", true) });

        var beret = Content.Load<RewardSO>("Clothes/Pieces/Beret")!;
        view.Initialize(new CommonRewardEntity(beret, 1), screen, look);
        view.CompleteShow();
        // Single also checks that exactly one cell was made, and none left over from another look.
        var shown = view.Object.GetBelow<SkinView>().Single();
        Assert.Equal(beret.Id, shown.Entity!.Id);
        Assert.Equal(hasOwnLook, shown.TryGetExt<AnimationSkinUiExt>(out _));
        // The name is set by an extension from one list and the animation found above comes from
        // another, so both lists must have been read.
        if (hasOwnLook) Assert.Equal(beret.FileName, shown.Object.Get<TextUniversal>()!.Text);
        // The look can be asked for by its id afterwards. Where none was given, the answer still
        // has to be a look, with the flag unset.
        Assert.Equal(hasOwnLook, SkinUiInfoContainer.Instance.GetInfo(beret.Id, "won", null).CustomBool1);
        view.Dispose();
        // The view gives back the cell that it made; its own object stays and can still be
        // searched.
        Assert.Empty(view.Object.GetBelow<SkinView>());
    }

    /// <summary>Cells are shared: a size that one place asks for is not that of the next.</summary>
    [Fact]
    public void ACellHasTheSizeThatItsPlaceAsksFor()
    {
        var screen = LocalGameManager.Instance.CurrentScreen!;
        var cell = new SceneObject("cell", screen.Object).Add<SkinView>();
        // Set before the first Initialize, as this is the size that a missing one has to fall back
        // to.
        cell.Rectangle.SetSize(new Vector2(90, 80));
        // A missing size follows each given one on purpose of the check: if Dispose or Initialize
        // kept the last size, the second pass would read 50 by 40 instead of 90 by 80.
        foreach (var size in new Vector2?[] { new(50, 40), null, new(70, 60), null })
        {
            cell.Initialize(null, screen, new SkinUiInfo().With("size", size));
            Assert.Equal(size ?? new Vector2(90, 80), cell.Rectangle.Size);
            cell.Dispose();
        }
    }

    /// <summary>
    /// Sparks fly above the window, and also while the game stands still; back in the level they fly as before.
    /// </summary>
    [Fact]
    public void SparksOfAFigureFlyAboveItsWindow()
    {
        var figure = new SceneObject("figure").Add<CommonVisualPartSkinController>();
        var sparks = new SceneObject("crown", figure.Object).Add<ParticleSystem>();
        sparks.Object.Add<CommonSkinVisualPart>();
        sparks.SortingOrder = 3;
        // The Ui place comes twice because the order must be worked out from the 3 that the sparks
        // began with: adding the same 11 to what the first pass set would give 25. Default then
        // has to bring back the order, the scaled time and the layer.
        foreach (var (place, order) in new[] { (CommonSkinVisualPartVisibility.Ui, 14), (CommonSkinVisualPartVisibility.Ui, 14), (CommonSkinVisualPartVisibility.Default, 3) })
        {
            figure.With("type", place).SetSkin(null, shouldDisableOther: false);
            // In these rows an order above 3 occurs just for Ui, so it also tells which clock and
            // which layer to expect.
            Assert.Equal((order, order > 3, order > 3 ? 1 : 0), (sparks.SortingOrder, sparks.IsUnscaled, sparks.SortingLayer));
        }
    }
}
