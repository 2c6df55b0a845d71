using Farmstead.Core;
using Farmstead.Tasks;

namespace Farmstead.Economy;

/// <summary>
/// The boost that the player starts on the main screen. There are four ways to add time, of which one is open at any moment: the
/// first one for nothing, then a few adverts at a time, for owners of the lasting boost as many as there is room for, else an
/// offer.
/// </summary>
public sealed class InGameBoosterController : TimeBoosterControllerBase
{
    public InGameBoosterController(IncomeBoosterController controller, IngameBoosterConfig config) : base(controller, config)
    {
        InGameConfig = config;
        // The premium way to add time to the boost comes first: it cuts time above its limit before the others look at what is
        // left.
        PremiumEntity = new PremiumAdInGameBoosterEntity(this);
        LimitedEntity = new LimitedAdInGameBoosterEntity(this);
        PremiumEntity.Initialize();
        LimitedEntity.Initialize();
        FreeEntity = new FreeBoosterEntity(this);
        OfferEntity = new OfferBoosterEntity(this);
        FullEntity = new FullBoosterEntity(this);
    }

    public override string Key => "ad";

    public IngameBoosterConfig InGameConfig { get; }

    public InGameBoosterSaveData InGameSaveData => (InGameBoosterSaveData)SaveData;

    public PremiumAdInGameBoosterEntity PremiumEntity { get; }

    public LimitedAdInGameBoosterEntity LimitedEntity { get; }

    public FreeBoosterEntity FreeEntity { get; }

    public OfferBoosterEntity OfferEntity { get; }

    public FullBoosterEntity FullEntity { get; }

    /// <summary>The way that was offered before the present one.</summary>
    public InGameBoosterEntity? PrevEntity { get; private set; }

    public ChangeableValueObject<InGameBoosterEntity> CurrentEntity { get; } = new();

    public string BoostValueText => StringUtils.FloatingToString(Multiplier.Value, IncomeBoosterController.BoosterTextAmount);

    public override void RefreshTimer()
    {
        base.RefreshTimer();
        LimitedEntity.RefreshTimer();
    }

    protected override void RefreshValueImpl() => Multiplier.Value *= Controller.ProfitService.AdBoosterRewardMult.Value;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        Controller.ProfitService.AdBoosterRewardMult.OnVoidRefreshed += RefreshValue;
        CurrentEntity.OnOldValueRemovedEvent += Leave;
        CurrentEntity.OnValueChangedEvent += static entity => entity?.Activate();
        OnPurchased += OnTimeAdded;
        Controller.ForeverBooster.IsActive.OnValueChangedEvent += _ => RefreshCurrentEntity();
        InGameSaveData.LimitedLeft.OnValueChangedEvent += _ => RefreshCurrentEntity();
        PremiumEntity.TimeToRoom.OnValueChangedEvent += _ => RefreshCurrentEntity();
        RefreshCurrentEntity();
    }

    private void Leave(InGameBoosterEntity? old)
    {
        old?.Deactivate();
        PrevEntity = old;
    }

    private void OnTimeAdded()
    {
        TasksManager.Instance.AddProgress<BuyGameBoosterTaskImpl>(1);
        if (!Controller.SaveData.HasTutorialBooster) return;
        Controller.SaveData.HasTutorialBooster = false;
        RefreshCurrentEntity();
    }

    private void RefreshCurrentEntity() => CurrentEntity.Value =
        Controller.SaveData.HasTutorialBooster ? FreeEntity
        : Controller.ForeverBooster.IsActive.Value ? PremiumEntity.TimeToRoom.Value > TimeSpan.Zero ? FullEntity : PremiumEntity
        : InGameSaveData.LimitedLeft.Value >= 1 ? LimitedEntity
        : OfferEntity;
}
