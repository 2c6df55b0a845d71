using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>
/// Finds something to show for those windows of a feature that are about one thing, such as a barn card or a stall: opened by
/// their names alone, they would be empty. The class lies in the feature's folder and is found by itself.
/// </summary>
public abstract class WindowExamples
{
    protected static Level Level => Level.Current!;

    protected static CommonRewardEntity Coins =>
        new(Content.Load<RewardSO>("Economy/Rewards/LevelCurrency")!, Level.StationsController.Stations[0].GetPriceForLevel(20));

    protected static List<CommonRewardEntity> Gifts =>
        [Coins, new(Content.Load<RewardSO>("Economy/Rewards/Gems")!, 25), new(Content.Load<RewardSO>("Economy/Rewards/Keys")!, 3)];

    /// <summary>Finds an example for a window of any feature; none while there is no farm yet.</summary>
    public static PopupShowInfo? FindAny(CanvasVisualBase window)
    {
        if (Level.Current is null) return null;
        return EngineHost.Current.Assemblies.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(WindowExamples)))
            .Select(type => ((WindowExamples)Activator.CreateInstance(type)!).Find(window))
            .FirstOrDefault(static info => info is not null);
    }

    /// <summary>
    /// Brings about what a window of this feature shows to somebody who has played for a while; returns what it has to be told,
    /// if anything.
    /// </summary>
    protected abstract PopupShowInfo? Find(CanvasVisualBase window);
}
