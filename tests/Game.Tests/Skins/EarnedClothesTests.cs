/*
 * Follows one piece, the chick nest, from the first feeding through a quit and a restart to the
 * popup that hands it over, and on to its loss. `Needed` and `Done` look the target and the count
 * up afresh at each use, so they speak for whichever game runs at that moment.
 */
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Skins;

/// <summary>Clothes that one earns by what one does.</summary>
[Collection(RunningGame.Name)]
public sealed class EarnedClothesTests
{
    private static ISkinReward Nest => (ISkinReward)Content.Load<RewardSO>("Clothes/Pieces/ChickNest")!;

    private static int Needed => Nest.LockedData.Exts.GetExt<FilledProgressSkinExt>()!.TargetValue;

    private static int Done => Nest.LockedData.Exts.GetExt<FilledProgressSkinExt>()!.CurrentValue.Value;

    /// <summary>Whoever then uses the piece up can earn another one.</summary>
    [Fact]
    public void WhoeverFeedsAnimalsForWeeksIsThanked()
    {
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            // One feeding short, so the last one after the restart only completes the piece if the
            // count came back from the disk.
            Feed(Needed - 1);
            game.Host.Host.Application.Quit();
        }
        using var shopper = Player.Rich(disk.Restart());
        Assert.Equal((Needed - 1, false), (Done, Nest.SkinHandler.HasResource(Nest)));
        TasksManager.Instance.AddProgress<StrokeAnimalTaskImpl>(1);
        Assert.False(Nest.SkinHandler.HasResource(Nest));
        Feed(1);
        shopper.Step(2);
        // One more stroke beside the window must not close it.
        shopper.Press(new Vector2(Screen.Size.X / 2, 20), 1);
        Assert.True(ScreensManager.Instance.IsPopupShowed<EarnedPiecePopup>());
        shopper.Press(Player.Popup<EarnedPiecePopup>().Object.Find("take")!);
        Assert.Equal("chick_nest", HeadSkinHandler.Instance.UsedSkinEntity!.Id);
        // A whole round while the piece is owned leaves the count at 0 and gives no second piece.
        // Only after `UnCollect` do two feedings count as 2.
        Feed(Needed);
        Assert.Equal((0, 1), (Done, Nest.SkinHandler.PiecesOf("chick_nest").Count));
        Nest.SkinEntity(0).UnCollect(ResourceChangeInfo.EmptyCollect);
        Feed(2);
        Assert.Equal(2, Done);
    }

    private static void Feed(int times) => TasksManager.Instance.AddProgress<FeedAnyAnimalTaskImpl>(times);
}
