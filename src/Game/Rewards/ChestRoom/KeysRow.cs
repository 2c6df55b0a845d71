using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A row with one key for each box that the player may open.</summary>
public sealed class KeysRow : ElementsCreator<SwitchableUiElementBase>
{
    /// <summary>Lets new keys of the chest room fly to their places in the row.</summary>
    [Authored] private ResourceAnimationControllerBase _animationController = null!;

    private int _count;

    public void Initialize(ICanvasVisual screen) => _animationController.Initialize(screen);

    public void Dispose() => _animationController.Dispose();

    /// <summary>
    /// Shows the keys of the chest room. Those that are used up stay to be seen; animated, the one that has just come or gone
    /// jumps.
    /// </summary>
    public void SetKeysCount(int count, bool isAnimated)
    {
        // A box that is opened at once takes one of the keys that still fly.
        _animationController.Land();
        Light(count, isAnimated);
    }

    /// <summary>Lets all keys of the row come from where the player has got them, each to its own peg.</summary>
    public void FlyIn(Vector3 from)
    {
        SetKeysCount(0, isAnimated: false);
        Layout.Rebuild(Rectangle);
        var key = new CommonRewardEntity(KeysCurrencyHandler.Instance.CurrencyData.DefaultReward!, CurrentCount);
        var root = ScreensManager.Instance.CurrenciesController.GetSpawnRoot(CurrencyAnimationSpawnType.Default);
        for (var i = 0; i < CurrentCount; i++)
        {
            var landed = i + 1;
            _animationController.Play(new CurrencyAnimationSpawnInfo(from, key)
            {
                SpawnRoot = root,
                OverridenSpawnCount = 1,
                ShouldOverrideTargetPosition = true,
                OverridenTargetPosition = CreatedElements[i].Transform.Position,
                CollideCallback = _ => Light(landed, isAnimated: true),
            });
        }
    }

    private void Light(int count, bool isAnimated)
    {
        var changed = count < _count ? count : count - 1;
        _count = count;
        for (var i = 0; i < CreatedElements.Count; i++) CreatedElements[i].SwitchActivity(i < count);
        if (isAnimated && changed >= 0 && changed < CurrentCount)
            CreatedElements[changed].Object.Get<DynamicUiElementsSequence>()?.AnimateShow();
    }
}
