/*
 * Tests reward views in a started game: collecting while views disappear, reuse from the pool,
 * room for long texts, and a bubble that is filled twice. The constructor points one spawner at
 * the current level screen and at the card view, and the collecting tests spawn through it.
 * Animations and layout advance only when the test steps the host, so results are read after
 * stepping.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>Rewards whose views go while they are being taken.</summary>
[Collection(RunningGame.Name)]
public sealed class RewardViewTests : IDisposable
{
    private static readonly ResourceChangeInfo Won = new("test");

    private readonly StartedGame _game = new();
    private readonly RewardViewSpawnInfo _spawner = new();

    public RewardViewTests()
    {
        _spawner.With("root", Screen.Object);
        // The card is named by its asset id, looked up from its path, as a link in content would
        // name it.
        _spawner.OverrideInfo.With("uiElement", new ResourceAssetLink { AssetGuid = GuidsFile.IdOf("Economy/RewardViews/RewardCard") });
        _spawner.With("infoId", "test_card");
    }

    private static LevelScreen Screen => LocalGameManager.Instance.CurrentScreen!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ARewardIsGivenThoughItsNeighbourTakesAllViewsAway()
    {
        // The started game may already hold money, so the test compares what is gained and not the
        // balances themselves.
        var (gems, coins) = (PremiumMoneyHandler.Instance.Balance, CoinsCurrencyHandler.Instance.Balance);
        _spawner.Spawn([Make("Gems", 3), Make("Coins", 5)], Screen);
        // Whichever view finishes first takes both away, so the other reward has to arrive without
        // its view.
        foreach (var view in _spawner.RewardsUis) view.OnCollected += _ => _spawner.DeSpawn();
        _spawner.Collect(Won);
        _game.Host.Step(40);
        Assert.Equal((3, 5), (PremiumMoneyHandler.Instance.Balance - gems, CoinsCurrencyHandler.Instance.Balance - coins));
    }

    /// <summary>Coins of a late place: no other amount is as long.</summary>
    [Theory]
    [InlineData("Economy/RewardViews/RewardChip")]
    [InlineData("Economy/RewardViews/RewardCard")]
    [InlineData("Chests/Packs/Gift")]
    [InlineData("Chests/Packs/OnlyGift")]
    [InlineData("Chests/Views/Card")]
    [InlineData("Daily/Calendar/Gift")]
    [InlineData("Daily/Calendar/Tile")]
    [InlineData("Ladder/Parts/Gift")]
    [InlineData("Quests/Parts/Panel")]
    [InlineData("Shop/OfferViews/Thing")]
    public void ALongAmountFindsRoom(string view)
    {
        var shown = Content.Load<SceneObject>(view)!.Instantiate(Screen.Object);
        var amount = shown.Find("amount")!.Get<Text>()!;
        amount.Value = "97.8aa";
        // The text is fitted during a frame, so IsWhole tells nothing about the new amount before
        // this step.
        _game.Host.Step();
        Assert.True(amount.IsWhole);
    }

    /// <summary>The names of drawings are the longest; beside them lie others in letters of this size.</summary>
    [Theory]
    [InlineData("Blueprint: butterfly wings")]
    [InlineData("Blueprint: feast waistcoat")]
    [InlineData("Plano: chaleco festivo")]
    public void ALongNameFindsRoomBelowWhatLayInAChest(string words)
    {
        var name = Content.Load<SceneObject>("Chests/Views/NamedCell")!.Instantiate(Screen.Object).Find("name")!.Get<Text>()!;
        name.Value = words;
        _game.Host.Step();
        // Being whole is not enough, since a long name could also fit by shrinking; its letters
        // must keep a size of at least 29.
        Assert.Equal((true, true), (name.IsWhole, name.FittedSize >= 29));
    }

    [Fact]
    public void AViewFromThePoolIsNotCollectedForItsLastReward()
    {
        var view = _spawner.Spawn(Make("Gems", 3), Screen)!;
        // The task is kept and not awaited: it must still be running when its view goes back to
        // the pool and is given the coins.
        var collecting = view.CollectAwait(Won, shouldCollectReward: true);
        Assert.False(collecting.IsCompleted);
        _spawner.DeSpawn();
        // If the pool handed out another view, the old collecting could not touch the new reward
        // and the test would prove nothing.
        Assert.Same(view, _spawner.Spawn(Make("Coins", 5), Screen));
        view.OnCollected += static _ => Assert.Fail("Nobody has collected the coins.");
        // The news of the landing comes by way of another thread, which may need longer than many of these frames.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                _game.Host.Step();
                return collecting.IsCompletedSuccessfully;
            },
            TimeSpan.FromSeconds(5)));
    }

    [Fact]
    public void ABubbleShowsKindsOfThingsInPlaceOfThoseBefore()
    {
        var root = new SceneObject("kinds", Screen.Object);
        var bubble = new ResUniversalInfoBubbleExt().With("resourcePrefab", Content.Load<RewardView>("Economy/RewardViews/RewardCard")).With("root", root);
        // Three kinds come before one, so views left over from the first round would be counted in
        // the second.
        foreach (var kinds in (string[][])[["Gems", "Coins", "Keys"], ["Gems"]])
        {
            bubble.Setup(kinds.Select(static kind => Make(kind, 0).Reward), Screen);
            Assert.Equal(kinds.Length, root.GetBelow<RewardView>().Count(static view => view.Object.ActiveInHierarchy));
        }
    }

    private static CommonRewardEntity Make(string name, double amount) => new(Content.Load<RewardSO>($"Economy/Rewards/{name}")!, amount);
}
