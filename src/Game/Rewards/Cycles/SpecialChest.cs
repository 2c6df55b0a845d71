using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// A chest that gets better the more often it is opened.

/// <summary>What the growing chest becomes, and how fast.</summary>
public sealed class SpecialChestConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The chest of each level, from the first one on.</summary>
    [Authored(Needed = true)] public List<SpecialChestLevelInfo> LevelInfos { get; private set; } = [];

    /// <summary>How the chest grows with the number of times that it was opened.</summary>
    [Authored] public CommonProgressionConfig Progression { get; private set; } = null!;

    public IEnumerable<string> FindMistakes() => Progression.Impl.LevelsCount == LevelInfos.Count ? []
        : [$"The chest has {LevelInfos.Count} \"levelInfos\", but its \"progression\" leads through {Progression.Impl.LevelsCount} levels."];
}

[Authored]
public sealed class SpecialChestLevelInfo
{
    public LocalChestReward Reward { get; set; } = null!;
}

[SaveName("SpecialChestSaveData")]
public sealed class SpecialChestSaveData : StovanicSaveData
{
    /// <summary>How often the growing chest was opened.</summary>
    [StovanicSave] public ChangeableValue<float> Exp { get; private set; } = new();
}

/// <summary>Lets a cycle of rewards give the growing chest.</summary>
public sealed class SpecialChestSectionInfoExt : InfoExt, ICreatableInfoExt
{
    [Authored] public SpecialChestConfig ChestConfig { get; private set; } = null!;

    public EntityExt CreateEntityExt => new SpecialChestEntityExt(this);
}

/// <summary>The growing chest. There is one in the game.</summary>
public sealed class SpecialChestEntityExt(SpecialChestSectionInfoExt info) : EntityExt
{
    public SpecialChestConfig Config => info.ChestConfig;

    public SpecialChestSaveData SaveData { get; } = StovanicSave.Instance.GetData<SpecialChestSaveData>()!;

    public CommonProgressionController Progression { get; } = new(info.ChestConfig.Progression);

    /// <summary>What a chest that gets better from level to level is like at its present level.</summary>
    public ChangeableValueObject<SpecialChestLevelInfo> CurrentInfo { get; } = new();

    public override void CollectReward(ResourceChangeInfo changeInfo)
    {
        var chest = CurrentInfo.Value!.Reward;
        chest.Collect(changeInfo);
        ChestsHandler.Instance.DefaultShow.Show(chest);
    }

    protected override void InitializeImpl()
    {
        this.Follow(SaveData.Exp, exp =>
        {
            Progression.CurrentValue = exp;
            CurrentInfo.Value = Config.LevelInfos[Config.LevelInfos.ClampIndex(Progression.CurrentLevel)];
        });
    }
}

/// <summary>Shows how far the growing chest is, and tells about its levels.</summary>
public sealed class SpecialChestViewExt : ViewExt
{
    [Authored] private CommonProgressionUiControllerBase? _progressionController;

    /// <summary>The image of the growing chest as it is now.</summary>
    [Authored] private Image? _chestImage;

    [Authored] private Button? _infoButton;

    private SpecialChestEntityExt? _ext;

    protected override void InitializeImpl()
    {
        if (!View.SectionEntity.TryGetExt(out _ext)) return;
        _progressionController?.Initialize(_ext.Progression, View.VisualRoot);
        if (_chestImage is not null) this.Follow(_ext.CurrentInfo, info => _chestImage.Sprite = info!.Reward.UiInfo(null).Sprite);
        this.Hear(_infoButton, ShowInfo);
    }

    protected override void DisposeImpl() => _progressionController?.Dispose();

    private void ShowInfo() =>
        ScreensManager.Instance.ShowPopup<SpecialChestInfoPopup>(new SpecialChestInfoPopupShowInfo { ChestEntityExt = _ext! });
}

/// <summary>Shows how the growing chest grows when it is opened.</summary>
public sealed class SpecialRewardChestUiExt : RewardChestUiExt
{
    [Authored] private CommonProgressionUiControllerBase _progression = null!;

    private CommonProgressionController? _growth;

    private static ChangeableValue<float> Exp => StovanicSave.Instance.GetData<SpecialChestSaveData>()!.Exp;

    public override void ProcessOpen() => _growth?.CurrentValue = Exp.Value;

    protected override void InitializeImpl()
    {
        if (ChestsHandler.Instance.Container.SpecialChest is not { } chest) return;
        _growth = new CommonProgressionController(chest.Progression) { CurrentValue = Exp.Value };
        _progression.Initialize(_growth, Main.VisualRoot);
    }

    protected override void DisposeImpl()
    {
        _progression.Dispose();
        _growth = null;
    }
}
