using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Keys = Farmstead.Outside.AnalyticsKeys.LocalSkins;

namespace Farmstead.Skins;

/// <summary>Everything that Robin wears. What it brings is added to the numbers of the economy.</summary>
public sealed class LocalSkinsHandler : Singleton<LocalSkinsHandler>, IAnalyticsGlobalExt
{
    public const string UpgradePurposeKey = "upgrade_skin";
    public const string AnalyticsDivider = "/";

    private readonly Dictionary<string, SkinSlot> _slots = [];
    private readonly Dictionary<ItemRarityConfig, List<ILocalSkinReward>> _availableInChestsItems = [];
    private readonly Dictionary<string, List<IItemSkinReward>> _availableWearItems = [];
    private ICharacterSkinsHandler[] _handlers = [];

    /// <summary>What is worn, as each event for the statistics tells it; none after a change.</summary>
    private string? _usedNames;

    public event Action<SkinSlot>? OnSkinChanged;

    public IReadOnlyList<ICharacterSkinsHandler> Handlers => _handlers;

    public IReadOnlyDictionary<string, SkinSlot> Slots => _slots;

    /// <summary>What chests can hold, by rarity.</summary>
    public IReadOnlyDictionary<ItemRarityConfig, List<ILocalSkinReward>> AvailableInChestsItems => _availableInChestsItems;

    /// <summary>What chests can hold, by where it is worn, without drawings.</summary>
    public IReadOnlyDictionary<string, List<IItemSkinReward>> AvailableWearItems => _availableWearItems;

    /// <summary>
    /// What Robin could change into. Another piece like one that is worn changes nothing, and lies on the same heap.
    /// </summary>
    public IEnumerable<SkinRewardEntity> SpareClothes => _handlers.SelectMany(static store => store.PurchasedSkinEntities.Values)
        .Where(static alike => !alike.Any(static piece => piece.IsUsed)).SelectMany(static alike => alike)
        .Where(static piece => !piece.Reward.IsDefault);

    public HasSkinListener HasSkinListener { get; private set; } = null!;

    public KitsController KitsController { get; private set; } = null!;

    /// <summary>
    /// Whether a new piece has come since the player last left the wardrobe, or one that makes a worn piece better.
    /// </summary>
    public ChangeableValue<bool> HasNews { get; private set; } = null!;

    public override void Initialize()
    {
        _handlers = [HeadSkinHandler.Instance, BodySkinHandler.Instance, AccessorySkinHandler.Instance, ToolSkinHandler.Instance];
        HasSkinListener = new HasSkinListener(this);
        HasNews = StovanicSave.Instance.GetData<KitsSaveData>()!.HasNews;
        FindBlueprints();
        foreach (var handler in _handlers) FindItems(handler);
        KitsController = new KitsController(this);
        foreach (var handler in _handlers)
        {
            handler.OnChangeUsedSkin += _ => RefreshSkins(handler);
            handler.OnAddNewSkin += piece =>
            {
                HasNews.Value |= SkinViews.IsUnseen(handler.PiecesOf(piece.Id)) || handler.UsedLocal is { CanUpgrade.Value: true };
                FirstFinds.Note((RewardSO)piece.Reward);
            };
            if (handler.UsedLocal is { } worn) _slots[handler.SkinType] = new SkinSlot(handler.SkinType, worn);
        }
        KitsController.Refresh();
        OnSkinChanged += _ => _usedNames = null;
        KitsController.FullKitInfo.OnValueChangedEvent += _ => _usedNames = null;
        AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    /// <summary>
    /// Makes a piece better with others, which are gone afterwards. What is worn, and what everybody has, is left alone.
    /// </summary>
    /// <param name="material">Pieces and drawings; a drawing as often as it is to be used.</param>
    public void UpgradeSkin(LocalCharacterSkinExt data, IEnumerable<SkinRewardEntity> material, string placement)
    {
        var (piece, reward) = (data.Skin, data.LocalReward);
        // The player no longer has it.
        if (piece.Index < 0) return;
        var levelBefore = reward.Level(piece);
        var changeInfo = ResourceChangeInfo.Free(placement, UpgradePurposeKey);
        var exp = data.LocalSave.Exp;
        KitsController.RefreshAfter(() =>
        {
            foreach (var used in material)
            {
                if (used == piece || !IsSpare(used)) continue;
                exp += ((IExpReward)used.Reward).CurrentExp(used);
                used.UnCollect(changeInfo);
            }
            data.LocalSave.Exp = Math.Clamp(exp, 0, reward.MaxExp);
            ReportUpgrade(piece, levelBefore, reward.Level(piece));
            piece.InvokeRefresh();
        });
        if (_slots.TryGetValue(reward.SkinKey, out var slot) && slot.SkinReward == data) OnSkinChanged?.Invoke(slot);
    }

    /// <summary>
    /// Lets Robin put on what the player has just got, if that raises the income, with all that sets bring. Whoever wears
    /// nothing of their own there yet sees it in any case.
    /// </summary>
    public void WearIfBetter(ISkinReward reward)
    {
        if (FindBetter(reward) is { } newest) newest.Use();
    }

    /// <summary>The newest piece that the player has of it; none when it would not raise the income.</summary>
    public SkinRewardEntity? FindBetter(ISkinReward reward)
    {
        var newest = reward.SkinHandler.PiecesOf(reward.Id).LastOrDefault();
        return newest?.Exts.GetExt<LocalCharacterSkinExt>() is { } piece && IsBetter(piece) ? newest : null;
    }

    /// <summary>The newest piece of a kind if it is worth putting on: nothing else in the wardrobe would raise the income more.</summary>
    public SkinRewardEntity? FindBest(IItemSkinReward reward) =>
        FindBetter(reward) is { } newest && (((ICharacterSkinsHandler)reward.SkinHandler).Best is not { } best
            || KitsController.FindIncomeChange(newest.Exts.GetExt<LocalCharacterSkinExt>()!) >= KitsController.FindIncomeChange(best))
            ? newest : null;

    /// <summary>Whether Robin would put the piece on without being asked.</summary>
    public bool IsBetter(LocalCharacterSkinExt piece)
    {
        if (KitsController.CostsOtherBonuses(piece)) return false;
        var change = KitsController.FindIncomeChange(piece);
        return change > 0 || (change == 0 && piece.Skin.Handler.UsedSkinEntity is { Reward.IsDefault: true });
    }

    public void FillGlobalParameters(Dictionary<string, object> source) => source[Keys.GlobalUsedParam] = _usedNames ??= NameUsed();

    protected override void PostInitialize()
    {
        foreach (var handler in _handlers)
        {
            handler.LocalInitialize(this);
            FillWhenEmpty(handler);
            handler.Exts.GetExt<OneProgressSkinHandlerExt>()?.CollectWholePiece();
        }
        KitsController.IsAnalyticsEnabled = true;
        LastParts.Instance.Register(
            LastPartKind.Clothes, () => KitsController.FindNearlyWhole() ?? BlueprintHandler.Instance.FindNearlyWhole());
    }

    /// <summary>Lets Robin wear the only piece of a kind: where there is no choice, the player need not dress him.</summary>
    private void FillWhenEmpty(ICharacterSkinsHandler handler)
    {
        var conditions = handler.Config.FillConditions;
        var filledInFrame = -1L;
        // Only the new piece is tried on: what the player has taken off stays off. Of several that come at once, as from a
        // chest, Robin keeps the best one on.
        handler.OnAddNewSkin += piece =>
        {
            if (!CommonConditionsUtils.IsConditionsSuccess(conditions)) return;
            if (filledInFrame == Clock.Frame) WearIfBetter(piece.Reward);
            else Fill(handler, [piece]);
            if (piece.IsUsed) filledInFrame = Clock.Frame;
        };
        if (!CommonConditionsUtils.IsConditionsSuccess(conditions))
            this.Once(conditions, () => DelayManager.Instance.ExecuteBeforeLateUpdate(() =>
            {
                // A player who has just left the wardrobe without wearing it has decided.
                if (HasNews.Value) Fill(handler, handler.PurchasedSkinEntities.Values.Select(static alike => alike[^1]));
            }));
    }

    private void Fill(ICharacterSkinsHandler handler, IEnumerable<SkinRewardEntity> pieces)
    {
        if (handler.UsedSkinEntity is not { Reward.IsDefault: true }) return;
        pieces.Select(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()!)
            .Where(piece => !piece.LocalReward.IsDefault && IsBetter(piece))
            .MaxBy(piece => KitsController.FindIncomeChange(piece))?.Skin.Use();
    }

    private static bool IsSpare(SkinRewardEntity piece) =>
        piece.CurrentSkinState.Value == SkinState.Unlocked && !piece.Reward.IsDefault
        && piece.SaveData is not BlueprintExtendData { Count: 0 };

    private static void ReportUpgrade(SkinRewardEntity piece, int before, int after)
    {
        var parameters =
            new Dictionary<string, object> { [Keys.LevelBeforeParam] = before + 1, [Keys.LevelAfterParam] = after + 1 };
        piece.FillAnalytics(parameters);
        AnalyticsManager.Instance.SendEvent(Keys.UpgradeEventName, parameters);
    }

    /// <summary>A piece that is made from a drawing is not found: its drawing is.</summary>
    private void FindBlueprints()
    {
        foreach (var blueprint in BlueprintHandler.Instance.AvailableSkinsRewards.Values.OfType<BlueprintReward>())
        {
            _availableInChestsItems.ExtractValue(blueprint.RarityConfig).Add(blueprint);
            if (blueprint.TypedSkinInfo.ResultReward is IItemSkinReward result) result.IsSchemeReward = true;
        }
    }

    private void FindItems(ISkinHandler handler)
    {
        foreach (var item in handler.AvailableSkinsRewards.Values.OfType<IItemSkinReward>())
        {
            if (item is not { IsSchemeReward: false, IsDefault: false, CharacterSkinInfo.CanDropFromChest: true }) continue;
            _availableInChestsItems.ExtractValue(item.RarityConfig).Add(item);
            _availableWearItems.ExtractValue(handler.SkinType).Add(item);
        }
    }

    private string NameUsed()
    {
        var names = _handlers.Select(static handler => handler.UsedSkinEntity).OfType<SkinRewardEntity>()
            .Select(static worn => worn.Reward.ExtendAnalyticsName(worn));
        if (KitsController.FullKitInfo.Value is { } kit) names = names.Append(kit.KitConfig.AnalyticsKey);
        return string.Join(AnalyticsDivider, names);
    }

    private void RefreshSkins(ICharacterSkinsHandler handler)
    {
        var slot = _slots[handler.SkinType] = new SkinSlot(handler.SkinType, handler.UsedLocal);
        KitsController.Refresh();
        OnSkinChanged?.Invoke(slot);
    }
}
