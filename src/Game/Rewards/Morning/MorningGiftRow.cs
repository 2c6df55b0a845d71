using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>One row of the morning gift: which gift it is, and what that brings.</summary>
public sealed class MorningGiftRow : Component
{
    /// <summary>Seconds that a thing needs into the basket.</summary>
    private const float Hop = 0.5f;

    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private RewardSpawner _rewardsSpawner = null!;

    /// <summary>What the row shows once the rewards are on their way.</summary>
    [Authored] private SwitchableUiElementBase _takenSwitcher = null!;

    [Authored] private DynamicShowHideUiElementsSequence _arrival = new();

    /// <summary>The pictures that have flown away, and the places where they stood in the row.</summary>
    private readonly List<(Transform Picture, Vector3 Place)> _gone = [];

    private bool _hasFlown;

    public void Show(WaitingGift waiting, ICanvasVisual visual, float delay)
    {
        _hasFlown = false;
        _picture.Sprite = waiting.Gift.Picture;
        _nameText.SetText(waiting.Gift.Name, true);
        _rewardsSpawner.Spawn(waiting.Rewards, visual);
        _takenSwitcher.SwitchActivity(false);
        _arrival.ShowAnimation!.SequenceInfo.CommonDelay = delay;
        _arrival.Show();
    }

    /// <summary>Keeps the money counters from changing until the rewards have flown to them.</summary>
    public void HoldStores()
    {
        foreach (var view in _rewardsSpawner.RewardsUis) Store(view)?.DisableHandlerRefresh();
    }

    /// <summary>Lets the rewards fly, once: money to its counter, all else into the basket.</summary>
    public void LetFly(Springy basket)
    {
        if (_hasFlown) return;
        _hasFlown = true;
        foreach (var view in _rewardsSpawner.RewardsUis)
        {
            var picture = view.ImageTransform;
            _gone.Add((picture, picture.LocalPosition));
            if (TryFlyToCounter(view)) picture.LocalScale = Vector3.Zero;
            else LetHop(picture, basket);
            view.Collect(ResourceChangeInfo.EmptyCollect, shouldCollectReward: false);
        }
        _takenSwitcher.SwitchActivity(true);
    }

    /// <summary>
    /// Lets those rewards fly that have a counter. The row itself stays as it is: it goes with its window.
    /// </summary>
    public void Leave()
    {
        if (_hasFlown) return;
        _hasFlown = true;
        foreach (var view in _rewardsSpawner.RewardsUis) TryFlyToCounter(view);
    }

    public void Dispose()
    {
        EngineHost.Current.Tweens.Kill(this);
        foreach (var (picture, place) in _gone) (picture.LocalPosition, picture.LocalScale) = (place, Vector3.One);
        _gone.Clear();
        _arrival.Close();
        _rewardsSpawner.DeSpawn();
    }

    protected override void OnCreated() => _arrival.Create();

    private static IRefreshableHandler? Store(RewardView view) => view.Reward.BaseHandler as IRefreshableHandler;

    /// <returns>False for a reward that has no counter: its store shows it at once.</returns>
    private static bool TryFlyToCounter(RewardView view)
    {
        if (ScreensManager.Instance.CurrenciesController.HasCounter(view.Reward))
        {
            view.TryPlayAnimation(RewardAnimationInfo.None, CurrencyAnimationSpawnInfo.Default);
            return true;
        }
        Store(view)?.EnableHandlerRefresh();
        return false;
    }

    private void LetHop(Transform picture, Springy basket)
    {
        picture.MoveTo(basket.Transform.Position, Hop).WithEase(Ease.InBack).WithTag(this);
        picture.ScaleTo(0.5f, Hop).WithEase(Ease.InQuad).WithTag(this).OnComplete(() =>
        {
            picture.LocalScale = Vector3.Zero;
            basket.Swell();
        });
    }
}
