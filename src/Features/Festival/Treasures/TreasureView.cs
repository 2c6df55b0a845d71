using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Stands for one treasure on the panel of its hunt.</summary>
public sealed class TreasureView : BoundView<TreasureView, TreasureInfo, TreasureViewExt>;

/// <summary>A part of a treasure's view that shows one thing about it.</summary>
public abstract class TreasureViewExt : OwnedPart<TreasureView>
{
    public TreasureView View => Owner;

    protected TreasureInfo Treasure => View.Entity;
}

/// <summary>Shows and hides the small controls within a treasure's picture, together with the picture.</summary>
public sealed class CallerTreasureView : TreasureViewExt
{
    [Authored] private ScreenComponentCaller _caller = new();

    protected override void InitializeImpl() => _caller.ShowFor(this, View.Object, View.CanvasVisual);
}

/// <summary>Switches a part of a treasure's view on when the treasure was found.</summary>
public sealed class CompleteSwitcherTreasureView : TreasureViewExt
{
    [Authored] private SwitchableUiElementBase _completeSwitcher = null!;

    protected override void InitializeImpl() => this.Follow(Treasure.IsCompletedVisual, _completeSwitcher.SwitchActivity);
}

/// <summary>Plays an animation when the treasure has arrived on the panel.</summary>
public sealed class CompleteAnimationTreasureView : TreasureViewExt
{
    [Authored] private DynamicUiElementsSequence _completeAnimation = null!;

    protected override void InitializeImpl()
    {
        _completeAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        this.Hear(Treasure.IsCompletedVisual, () => _completeAnimation.AnimateShow());
    }

    protected override void DisposeImpl() => _completeAnimation.Close();
}

/// <summary>Lets what was in the treasure fly on to the number on the screen that counts it.</summary>
public sealed class PlayCollectAnimationTreasureView : TreasureViewExt
{
    /// <summary>The place from which the treasure's contents fly; left out, that of the view itself.</summary>
    [Authored] private Rectangle? _spawnPoint;

    protected override void InitializeImpl()
    {
        this.Hear(Treasure.IsCompletedVisual, isCompleted =>
        {
            if (isCompleted)
                Treasure.Rewards.TryPlayAnimation(
                    RewardAnimationInfo.None, new CurrencyAnimationSpawnInfo((_spawnPoint ?? View.Transform).Position, null));
        });
    }
}

/// <summary>Colours an image like the treasure when the treasure was found.</summary>
public sealed class SetImageColorSwitcherTreasureView : TreasureViewExt
{
    [Authored] private SwitchableUiImageElement _imageElement = null!;

    protected override void InitializeImpl() => _imageElement.SetupEnabledColor(Treasure.StreakConfig.ImageColor);
}

/// <summary>Colours a text like the treasure when the treasure was found.</summary>
public sealed class SetTextColorSwitcherTreasureView : TreasureViewExt
{
    [Authored] private SwitchableUiTextElement _textElement = null!;

    protected override void InitializeImpl() => _textElement.SetupEnabledColor(Treasure.StreakConfig.TextColor);
}

/// <summary>Writes how many times as much as the first treasure this one is worth.</summary>
public sealed class StreakTextTreasureView : TreasureViewExt
{
    [Authored] private TextUniversal _streakText = null!;

    /// <summary>The text of a treasure that was found soon after another: {0} is how many times as much it brings.</summary>
    [Authored(Text = true)] private string _streakTextFormat = "x{0}";

    protected override void InitializeImpl() => _streakText.SetText(_streakTextFormat, Treasure.Factor);
}

/// <summary>Shows how much time is left for the treasure.</summary>
public sealed class TimerProgressTreasureScreenViewExt : TreasureViewExt
{
    [Authored] private ProgressUiElementBase _timerProgress = null!;

    /// <summary>On for a treasure that disappears after some time, such as the bar with that time.</summary>
    [Authored] private SwitchableUiElementBase _timerSwitcher = null!;

    protected override void InitializeImpl()
    {
        _timerSwitcher.SwitchActivity(Treasure.HasTimer);
        if (!Treasure.HasTimer) return;
        this.Hear(Treasure.TimerProgress, Refresh);
        this.Follow(Treasure.IsCompletedVisual, Refresh);
    }

    private void Refresh() => _timerProgress.ApplyProgress(Treasure.IsCompletedVisual.Value ? 1 : Treasure.TimerProgress.Value);
}
