using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A place on the counter where guests leave tips. What lies there grows until the player takes it.</summary>
public sealed class TipsPoint : Component, ICommonLevelEntity, ICanvasVisual, IPlacement
{
    public const string PlacementName = "tips";

    /// <summary>All tips on this spot of the counter: those that still grow, and those that are just being taken.</summary>
    private readonly List<TipElement> _allElements = [];

    private float _foot;

    /// <summary>The heap that new tips are added to.</summary>
    public TipElement? CurrentElement { get; private set; }

    public CommonLevel Level { get; set; } = null!;

    public Level? LocalLevel { get; private set; }

    public CanvasVisualAnalyticsData CanvasAnalyticsData => default;

    public Component CanvasBehaviour => this;

    public string Placement
    {
        get => PlacementName;
        set { }
    }

    /// <summary>A guest leaves a tip at this place of the counter.</summary>
    /// <param name="isX">The guest leaves more than usual.</param>
    public void AddTips(CommonRewardEntity reward, bool isX)
    {
        CurrentElement ??= Begin();
        CurrentElement.AddReward(reward, isX);
        LocalLevel!.SaveData.AddTips(reward.Reward.Id, reward.Value);
    }

    public void LevelInitialize()
    {
        LocalLevel = Level as Level;
        _foot = LevelGround.FindFoot(Level.Object.Find("scenery"), Transform.Position);
    }

    /// <summary>
    /// Tips that lay in the level when the game was closed lie there again, for the player to take. The first place for tips has
    /// those of all places.
    /// </summary>
    public void LevelStart()
    {
        if (LocalLevel?.SaveData.Tips is not { Count: > 0 } tips) return;
        if (LocalLevel.Object.GetBelow<TipsPoint>().Exists(static point => point.CurrentElement is not null)) return;
        var rewards = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>();
        // Guests leave the level's own money, whichever that is: only so does the heap look like theirs, and grow with it.
        var coins = rewards?.GetRewardGeneric<LevelCurrencyReward>();
        var left = tips.Where(static tip => tip.Value > 0).ToArray();
        tips.Clear();
        foreach (var (id, value) in left)
            if ((coins?.Id == id ? coins : rewards?.RewardById(id)) is { } reward)
                AddTips(new CommonRewardEntity(reward, value), isX: false);
    }

    public void LevelFinish(bool isWin) { }

    public void LevelDispose()
    {
        while (_allElements.Count > 0) Remove(_allElements[^1]);
    }

    private TipElement Begin()
    {
        var template = LocalLevel?.TipPrefab
            ?? throw new InvalidOperationException($"{Object.Path} needs a level with a \"tipPrefab\".");
        var element = PoolUtils.GetFromPool(
            template, Transform.Position, Quaternion.Identity, GameContainer.Instance.DefaultUiSpawnObjectsRoot);
        element.OnClicked += Forget;
        element.OnFinished += Finish;
        element.Initialize(LocalLevel, this, _foot);
        _allElements.Add(element);
        return element;
    }

    /// <summary>Tips that arrive while the player picks up a heap of coins begin a new heap.</summary>
    private void Forget(TipElement element)
    {
        if (CurrentElement == element) CurrentElement = null;
    }

    private void Finish(TipElement element)
    {
        Remove(element);
        // Sums of large numbers leave a crumb, which the next start would lay there as a tip.
        var points = LocalLevel!.Object.GetBelow<TipsPoint>();
        if (points.TrueForAll(static point => point._allElements.Count == 0)) LocalLevel.SaveData.Tips.Clear();
    }

    private void Remove(TipElement element)
    {
        Forget(element);
        _allElements.Remove(element);
        element.OnClicked -= Forget;
        element.OnFinished -= Finish;
        element.Dispose();
        PoolUtils.ReturnObject(element);
    }
}
