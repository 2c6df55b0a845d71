using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>What people want and offer is read at a glance, in every place.</summary>
[Collection(RunningGame.Name)]
public sealed class BubbleTests
{
    /// <summary>Goods as close as this to an order read like a part of it.</summary>
    private const float Gap = 0.05f;

    [Fact]
    public void NoGoodsTouchAnOrderAndVisitorsOffersAreSeenAndHideNone()
    {
        using var player = Player.At("meadow1");
        var mistakes = new SortedSet<string>();
        foreach (var _ in player.TravelOn())
        {
            var level = Player.Level;
            foreach (var station in level.StationsController.Stations)
                if (station.State < StationState.Default) station.Upgrade(new StationUpgradeInfo());
            ScreensManager.Instance.CloseAllPopups();
            var goods = FindGoods(level);
            for (var i = 0; i < 40; i++)
            {
                player.Step(1);
                foreach (var order in FindBubbles<CustomerOrderView>(level).Select(static order => new Area(order.Min.X - Gap, order.Min.Y, order.Width + 2 * Gap, order.Height)))
                    mistakes.UnionWith(goods.Where(thing => thing.WorldBounds.Overlaps(order)).Select(thing => $"{level.Name}: {thing.Sprite!.Name} at {thing.Transform.Position} touches an order."));
            }
            mistakes.UnionWith(FindBadOffers<VipAwaitInGamePopup>(player, Player.Truffle));
            mistakes.UnionWith(FindBadOffers<InvestorInGamePopup>(player, Player.Penny));
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>Looks for a while, as guests come and go.</summary>
    private static IEnumerable<string> FindBadOffers<T>(Player player, IIdleCharacterController visitor) where T : CharacterInfoBase
    {
        // While somebody reads, the investor waits, and with him the critic.
        ScreensManager.Instance.CloseAllPopups();
        player.Await(visitor);
        var level = Player.Level;
        for (var i = 0; i < 20; i++)
        {
            player.Step(1);
            var offer = FindBubbles<T>(level).Single();
            if (Camera.Level!.WorldToScreen(new Vector3(offer.Min, 0)).X < 0 || Camera.Level.WorldToScreen(new Vector3(offer.Max, 0)).X > Screen.Size.X)
                yield return $"{level.Name}: the edge of the screen cuts {typeof(T).Name}.";
            if (FindBubbles<CustomerOrderView>(level).Concat(FindBubbles<CarOrderView>(level)).Any(offer.Overlaps)) yield return $"{level.Name}: {typeof(T).Name} hides an order.";
        }
    }

    /// <summary>Whatever could be taken for a part of an order.</summary>
    private static List<Picture> FindGoods(Level level)
    {
        var sold = level.StationsController.Stations.SelectMany(static station => new[] { station.StationConfig.CounterSprite, station.StationConfig.OrderSprite }).ToHashSet();
        return [.. level.Object.GetBelow<GoodsOnCounter>().Select(static thing => thing.Object.Children[0].Get<Picture>()!).Where(thing => sold.Contains(thing.Sprite))];
    }

    private static IEnumerable<Area> FindBubbles<T>(Level level) where T : CharacterInfoBase =>
        from bubble in level.Object.GetBelow<T>()
        // For a moment bubbles come up larger than they are.
        where bubble.Object.ActiveInHierarchy && bubble.Transform.LocalScale.X <= 1
        let place = bubble.Rectangle
        let min = place.PointToWorld(new Vector3(place.Area.Min, 0))
        let max = place.PointToWorld(new Vector3(place.Area.Max, 0))
        select Area.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
}
