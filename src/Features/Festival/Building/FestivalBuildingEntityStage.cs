using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Effects;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>What stands at the building site during one step, and what the player gets for building the next.</summary>
public sealed class FestivalBuildingEntityStage : Component
{
    /// <summary>What is felt and heard when a guest begins to help with the festival building.</summary>
    [Authored] private GameImpactInfo _startBuildingImpact = new();

    /// <summary>
    /// The hammering, heard now and then while guests help at the festival building. It takes turns with the other sounds of
    /// work.
    /// </summary>
    [Authored] private AudioSystemUnit? _hammer;

    /// <summary>What is felt and heard when the player builds the next step.</summary>
    [Authored] private GameImpactInfo _upgradeImpact = new();

    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();

    /// <summary>Plays while a guest helps with the building.</summary>
    [Authored] private DynamicUiElementsSequence? _collectingAnimation;

    /// <summary>The gift for building the next step; left out where nothing follows.</summary>
    [Authored] public CommonRewardEntity? Reward { get; private set; }

    public FestivalBuildingEntity BuildingEntity { get; private set; } = null!;

    public FestivalBuildingEntityStageInfo StageInfo { get; private set; } = null!;

    /// <summary>How many levels of the stations this step takes.</summary>
    public float Price { get; private set; }

    public float CurrentValue => BuildingEntity.CurrentAmount;

    /// <summary>How many levels of the stations are still missing for the building's step.</summary>
    public float Left => Price - CurrentValue + StageInfo.Range.Min;

    public void Initialize(FestivalBuildingEntity building, FestivalBuildingEntityStageInfo info)
    {
        (BuildingEntity, StageInfo, Price) = (building, info, info.Range.Size);
        _showHideAnimation.Create();
        _collectingAnimation?.Create();
    }

    /// <summary>
    /// How far the stations' levels are on the way to the festival building's next step; above 1 when they are further.
    /// </summary>
    public float Ratio(float amount) => StageInfo.Range.RatioByValue(amount);

    public float Ratio() => Ratio(CurrentValue);

    public void Show(bool isAnimated)
    {
        if (isAnimated) _showHideAnimation.Show();
        else _showHideAnimation.ForceShow();
    }

    public void Hide(Action callback) => _showHideAnimation.Hide(callback);

    public void PlayUpgrade() => _upgradeImpact.Impact();

    public void StartCollecting()
    {
        _startBuildingImpact.Impact();
        WorkSounds.Instance.Hear(_hammer, Transform.Position);
        _collectingAnimation?.AnimateShow();
    }

    public void Dispose()
    {
        _showHideAnimation.Close();
        _collectingAnimation?.Close();
    }
}
