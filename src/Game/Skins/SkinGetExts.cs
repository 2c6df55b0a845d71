using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Tasks;

namespace Farmstead.Skins;

// Ways for the player to get something to wear without being given it.

/// <summary>The piece comes for some watched adverts.</summary>
public sealed class AdSkinGetConfigExt : SkinConfigExt, ICreateSkinEntityExt
{
    /// <summary>How many adverts the piece of clothing costs.</summary>
    [Authored] public int AdsCount { get; private set; } = 1;

    public override string OfferTag => SkinUiInfoTag.AdsItem;

    public SkinEntityExt CreateNewEntity => new AdSkinGetExt(AdsCount);
}

/// <summary>How many adverts the player has watched for each piece, by its id.</summary>
[SaveName("Stovanic.Res.Skins.AdSkinGetSaveData")]
public sealed class AdSkinGetSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, ChangeableValue<int>> SkinsProgress { get; private set; } = [];
}

/// <summary>Counts the adverts; the last one brings the piece.</summary>
public sealed class AdSkinGetExt(int targetCount) : SkinEntityExt
{
    public int TargetCount => targetCount;

    /// <summary>How many adverts were watched for the piece; none for one that the player had already.</summary>
    public ChangeableValue<int>? CurrentValue { get; private set; }

    /// <summary>Counts watched adverts; true when the player has the piece now.</summary>
    public bool AddProgress(int value, ResourceChangeInfo changeInfo)
    {
        if (CurrentValue is not { } watched || Skin.CurrentSkinState.Value != SkinState.Locked) return false;
        watched.Value += value;
        if (watched.Value < targetCount) return false;
        Skin.Collect(changeInfo);
        LocalSkinsHandler.Instance.WearIfBetter(Skin.Reward);
        // A player who uses the piece up can earn another one.
        watched.Value = 0;
        return true;
    }

    protected override void InitializeImpl()
    {
        if (Skin.CurrentSkinState.Value != SkinState.Locked) return;
        CurrentValue = StovanicSave.Instance.GetData<AdSkinGetSaveData>()!.SkinsProgress.ExtractValue(Skin.Id);
        this.Hear(CurrentValue, Skin.InvokeRefresh);
    }
}

/// <summary>The piece is for sale in the wardrobe, at its price.</summary>
public sealed class ForSaleSkinConfigExt : SkinConfigExt
{
    public override string OfferTag => SkinUiInfoTag.ForSale;
}

/// <summary>The piece comes to whoever visits the game on a social network.</summary>
public sealed class SocialGetSkinConfigExt : SkinConfigExt, ICreateSkinEntityExt
{
    [Authored] private SocialUrlType _urlType;

    public override string OfferTag => SocialManager.Instance.HasPage(_urlType) ? SkinUiInfoTag.ForVisit : "";

    public SkinEntityExt CreateNewEntity => new SkinGetSocialExt(_urlType);
}

public sealed class SkinGetSocialExt(SocialUrlType urlType) : SkinEntityExt
{
    public SocialUrlType UrlType => urlType;
}

/// <summary>The piece comes to whoever has done a task often enough; see <see cref="EarnedClothes"/>.</summary>
public sealed class FilledProgressSkinConfigExt : SkinConfigExt, ICreateSkinEntityExt
{
    /// <summary>How often the task has to be done.</summary>
    [Authored(Needed = true)] private int _progressValue = 100;

    [Authored] public TaskConfig Task { get; private set; } = null!;

    /// <summary>Tells of the task whoever does not have the piece. {0} is how often it has to be done.</summary>
    [Authored(Text = true)] public string WayText { get; private set; } = "";

    /// <summary>The words when the player gets the piece.</summary>
    [Authored(Text = true)] public string Thanks { get; private set; } = "";

    public override string OfferTag => SkinUiInfoTag.PercentProgressItem;

    public SkinEntityExt CreateNewEntity => new FilledProgressSkinExt(_progressValue);
}

/// <summary>How often the player has done the task for each piece, by its id.</summary>
[SaveName("Stovanic.Res.Skins.FilledProgressSkinGetSaveData")]
public sealed class FilledProgressSkinGetSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, ChangeableValue<int>> SkinsProgress { get; private set; } = [];
}

/// <summary>
/// Counts how often the task was done while the player does not have the piece, and begins anew when it is lost.
/// </summary>
public sealed class FilledProgressSkinExt(int targetValue) : SkinEntityExt
{
    public int TargetValue => targetValue;

    public ChangeableValue<int> CurrentValue { get; private set; } = null!;

    public bool IsEnabled => Skin.CurrentSkinState.Value == SkinState.Locked;

    public void AddProgress(int value) => CurrentValue.Value += value;

    public void ResetProgress() => CurrentValue.Value = 0;

    protected override void InitializeImpl()
    {
        CurrentValue = StovanicSave.Instance.GetData<FilledProgressSkinGetSaveData>()!.SkinsProgress.ExtractValue(Skin.Id);
        this.Follow(Skin.CurrentSkinState, RefreshState);
    }

    private void RefreshState()
    {
        if (!IsEnabled) ResetProgress();
    }
}
