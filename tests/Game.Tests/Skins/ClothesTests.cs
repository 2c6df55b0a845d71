/*
 * Sews two pieces of its own into the loaded clothes and follows what they do to the income, also
 * over restarts. MoneyGame is given Sew as its preparation, which fills the fields for the crown
 * and the cloak. Restart closes the game and begins another from the same saved disk, with Sew or
 * with another preparation, so a test can take content away and bring it back. Since each game
 * loads its content anew, pieces must not be kept over a restart.
 */
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Skins;

namespace Farmstead.Game.Tests.Skins;

/// <summary>A crown and a cloak that make guests pay more, and more still when both are worn.</summary>
[Collection(RunningGame.Name)]
public sealed class ClothesTests : IDisposable
{
    private readonly MemoryDisk _disk = new();
    private MoneyGame _game;
    private RewardSO _crown = null!;
    private RewardSO _cloak = null!;

    /// <summary>
    /// Sew fills fields of this object, so the game is made here and not in a field initializer,
    /// where no instance method can be named.
    /// </summary>
    public ClothesTests() => _game = new MoneyGame(_disk, Sew);

    private static LevelProfitImpl Income => ProfitService.Instance.IncomeProfit;

    private static HeadSkinHandler Hats => HeadSkinHandler.Instance;

    private static ChestsContainer Chests => GameConfigsProvider.Instance.GetConfig<ChestsContainer>()!;

    private static string Worn => LocalSkinsHandler.Instance.Slots.Values.ToJoinedString(slot => slot.SkinReward!.Skin.Id, " ");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EverybodyBeginsWithOnePieceOfEachKindAndKeepsIt()
    {
        // Restart runs after each of the two rounds, so the events read below the loop are those
        // of the third game.
        for (var start = 0; start < 2; start++, Restart())
        {
            Assert.Equal("straw_hat apron sleeves bare_hands", Worn);
            Assert.Equal(1, Income.Value);
            Assert.Equal(SkinState.Used, Hats.GetEntityForId("straw_hat", 0)!.CurrentSkinState.Value);
            // An index of -1 marks an entity that the player does not own: there is only one straw
            // hat.
            Assert.Equal(-1, Hats.GetEntityForId("straw_hat", 1)!.Index);
        }
        Assert.DoesNotContain("skin_unlock", _game.Events);
    }

    [Fact]
    public void WhatIsWornBringsMoreTogether()
    {
        Wear(_crown);
        // The crown adds 0.2 to 1. With the cloak come 0.1 and the 0.5 that the set gives for two
        // pieces: 1 + 0.2 + 0.1 + 0.5 = 1.8. The straw hat later leaves the cloak alone, 1.1.
        Assert.Equal(1.2f, Income.Value, 0.0001f);
        Wear(_cloak);
        Assert.Equal(1.8f, Income.Value, 0.0001f);
        Restart();
        Assert.Equal("crown cloak sleeves bare_hands", Worn);
        Assert.Equal(1.8f, Income.Value, 0.0001f);
        Hats.Use("straw_hat", 0);
        Assert.Equal(1.1f, Income.Value, 0.0001f);
    }

    /// <summary>Somebody has made a mistake in a content file, or an update was cut off.</summary>
    [Fact]
    public void WhatTheContentDoesNotKnowForAVisitComesBackWithIt()
    {
        _crown.Collect(MoneyGame.Change);
        Chests.BasicChests[0].Collect(MoneyGame.Change);
        var chest = Chests.BasicChests[0].Id;
        // This preparation removes the chest's kind and does not sew, so the crown is unknown too.
        // The second visit loads what the first one saved without them.
        for (var visit = 0; visit < 2; visit++) Restart(() => Chests.BasicChests.RemoveAll(kind => kind.Id == chest));
        Assert.Equal((false, 0), (Hats.PurchasedSkinEntities.ContainsKey("crown"), ChestsHandler.Instance.Count.Value));
        Restart(Sew);
        Assert.Equal((1, chest), (Hats.PiecesOf("crown").Count, ChestsHandler.Instance.GetLastChestInfo().Reward?.Id));
    }

    [Fact]
    public void RobinCanBeSeenInEveryPiece()
    {
        var worn = LocalSkinsHandler.Instance.Slots.Values.SelectMany(slot => slot.ItemSkinReward!.SkinHandler.AvailableSkinsRewards.Values)
            .Select(piece => ((CharacterSkinInfo)piece.SkinInfo).ItemSkinName).Where(name => name.Length > 0);
        // Except leaves the skins that the rig lacks, so a failure lists them by name.
        Assert.Empty(worn.Except(Content.Load<Rig>("Rigs/Villager")!.Skins.Keys));
    }

    private static void Wear(RewardSO piece)
    {
        piece.Collect(MoneyGame.Change);
        ((ISkinReward)piece).SkinEntity(0).Use();
    }

    private void Restart() => Restart(Sew);

    private void Restart(Action prepare)
    {
        // The disk is taken from the game that still runs; only after Close is it started again
        // for the next one.
        var disk = (MemoryDisk)_game.Host.Host.Disk;
        _game.Close();
        _game = new MoneyGame(disk.Restart(), prepare);
    }

    private void Sew()
    {
        var income = Content.Load<ItemProfitConfig>("Economy/Channels/Income")!;
        // Both pieces share this one set object, which is what makes them count as two of the same
        // set.
        var set = new ItemSetConfig().With("profits", new List<ItemKitConfigProfit> { new() { ItemsCount = 2, ProfitInfo = new(0.5f, income) } });
        _crown = Piece(new HeadSkinReward(), "head", "crown", 0.2f);
        _cloak = Piece(new BodySkinReward(), "body", "cloak", 0.1f);

        RewardSO Piece(RewardSO reward, string kind, string id, float bonus)
        {
            var looks = new CharacterSkinInfo().With("set", set).With("overrideRarity", new ItemRarityConfig()).With("profitInfos", new List<UpgradableItemProfitInfo>
            {
                new() { Config = income, ValueCurveByLevel = new Curve(new CurveKey(0, bonus)) },
            });
            reward.With("rewardId", id).With("skinType", kind).With("skinInfo", looks);
            // The piece joins the store of its kind only in the content that is loaded now, hence
            // a new Sew for each game.
            Content.Load<SkinsResourcesConfig>("Clothes/Stores/" + kind)!.AvailableSkins.Add(reward);
            return reward;
        }
    }
}
