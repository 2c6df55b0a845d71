using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

// Each of the classes below shows one thing on the panel of a treasure hunt.

/// <summary>Shows all treasures of the hunt on its panel.</summary>
public sealed class SpawnAllStreaksTreasureScreenViewExt : TreasureScreenViewExt
{
    /// <summary>Places for one treasure each on the hunt's panel; the last one also for all further treasures.</summary>
    [Authored] private List<Rectangle> _spawnRoots = [];

    private readonly List<TreasureView> _views = [];

    protected override void InitializeImpl()
    {
        foreach (var treasure in Hunt.AllTreasures)
        {
            if (treasure.StreakConfig.ScreenViewPrefab is not { } template) continue;
            _views.Spawn(
                template, _spawnRoots[Math.Min(_views.Count, _spawnRoots.Count - 1)].Object, treasure, View.CanvasVisual);
        }
    }

    protected override void DisposeImpl() => _views.Release();
}

/// <summary>Shows the treasure that the player has to find next, on the panel of the hunt.</summary>
public sealed class CurrentInfoTreasureScreenViewExt : TreasureScreenViewExt
{
    [Authored] private TreasureView _treasureView = null!;

    protected override void InitializeImpl() => this.Follow(Hunt.CurrentInfo, Show);

    protected override void DisposeImpl() => Show(null);

    private void Show(TreasureInfo? treasure)
    {
        _treasureView.Dispose();
        if (treasure is not null) _treasureView.Initialize(treasure, View.CanvasVisual);
    }
}

/// <summary>Shows how many of the treasures were found.</summary>
public sealed class ProgressTreasureScreenViewExt : TreasureScreenViewExt
{
    [Authored] private ProgressUiElementBase _progress = null!;

    protected override void InitializeImpl() =>
        this.Follow(Hunt.StreakIndexVisual, found => _progress.ApplyProgress((float)found / Hunt.AllTreasures.Count));
}

/// <summary>Plays an animation whenever a found treasure has arrived on the hunt's panel.</summary>
public sealed class AnimationOnStreakChangeScreenViewExt : TreasureScreenViewExt
{
    [Authored] private DynamicUiElementsSequence _sequence = null!;

    protected override void InitializeImpl() => this.Hear(Hunt.StreakIndexVisual, () => _sequence.AnimateShow());

    protected override void DisposeImpl() => _sequence.Close();
}

/// <summary>Switches something on once more than a number of treasures were found.</summary>
public sealed class MinStreakIndexSwitcherScreenViewExt : TreasureScreenViewExt
{
    [Authored] private int _minIndex;
    [Authored] private SwitchableUiElementBase _minSwitcher = null!;

    /// <summary>Whether the panel of the treasure hunt comes with an animation.</summary>
    [Authored] private bool _withAnimation = true;

    protected override void InitializeImpl()
    {
        // The old state is forgotten first, so that the hunt's panel is set even if the state is the same as in the last
        // treasure hunt.
        IsActive.RemoveValue();
        this.Hear(IsActive, Switch);
        this.Follow(Hunt.StreakIndex, found => IsActive.Value = _minIndex < found);
    }

    public ChangeableValue<bool> IsActive { get; } = new();

    private void Switch(bool isActive)
    {
        _minSwitcher.SwitchActivity(isActive);
        if (isActive && _withAnimation) View.ShowHideAnimation.Show(isForce: !IsFullInitialized);
    }
}

/// <summary>Plays an animation when all treasures were found.</summary>
public sealed class SuccessCompleteAnimationScreenView : TreasureScreenViewExt
{
    [Authored] private DynamicUiElementsSequence _sequence = null!;

    protected override void InitializeImpl()
    {
        _sequence.ForceSetTargetValue(AnimationTargetValueType.Start);
        var hunt = Hunt;
        hunt.OnFinished += Celebrate;
        this.AtEnd(() => hunt.OnFinished -= Celebrate);
    }

    protected override void DisposeImpl() => _sequence.Close();

    private void Celebrate(TreasureController hunt)
    {
        if (hunt.IsSuccess.Value) _sequence.AnimateShow();
    }
}
