using Farmstead.Cards;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>The barn with every card and recipe in it, which scrolls by itself.</summary>
internal static class FullBarn
{
    /// <summary>The frames before a measurement: enough for the scrolling barn to have shown every card.</summary>
    private const int WarmUpFrames = 600;

    public static void Print(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        game.GoToLevel(3);
        Fill(BarnCardsManager.Instance);
        BarnCardsManager.Instance.ShowPopup();
        game.Wait(1);
        ScreensManager.Instance.GetScreen<BarnPopup>()!.CardsContainer.Scroll.Object.Add<SelfScrolling>();
        for (var i = 0; i < WarmUpFrames; i++) Step();
        Bench.PrintAllocation(", full barn", Step);

        void Step() => game.Step(Bench.FrameSeconds, draw: true);
    }

    private static void Fill(BarnCardsManager barn)
    {
        var change = new ResourceChangeInfo("measure");
        foreach (var card in barn.Entities.Values) barn.AddCard(new BarnCardCollectData(1, card.Reward), change);
        foreach (var recipe in barn.Blueprints.Values) barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), change);
    }
}
