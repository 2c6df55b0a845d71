using Farmstead.Configs;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>What is saved of the money that the player knows, by the ids of its rewards.</summary>
[SaveName("NewMoneySaveData")]
public sealed class NewMoneySaveData : StovanicSaveData
{
    [StovanicSave] public List<string> Known { get; private set; } = [];
}

/// <summary>Says what a kind of money is good for when the player gets the first of it.</summary>
public sealed class NewMoneyTeller : Singleton<NewMoneyTeller>
{
    private NewMoneySaveData _save = null!;

    public override void Initialize()
    {
        _save = StovanicSave.Instance.GetData<NewMoneySaveData>()!;
        foreach (var kind in GameConfigsProvider.Instance.GetConfig<NewMoneyConfig>()?.Kinds ?? [])
        {
            if (_save.Known.Contains(kind.Reward.Id) || kind.Reward.BaseHandler is not ICurrencyHandler money) continue;
            // A player who has earned or spent a currency before the game had words about new currencies knows it already.
            if (money.Balance != money.CurrencyData.DefaultValue) _save.Known.Add(kind.Reward.Id);
            else this.HearBalance(money, change => Look(kind, change));
        }
    }

    private void Look(NewMoney kind, CurrencyUpdateData change)
    {
        if (change.newBalance <= change.oldBalance || _save.Known.Contains(kind.Reward.Id)) return;
        _save.Known.Add(kind.Reward.Id);
        ToastManager.Instance.ShowToast(new TextualToastInfo
        {
            Write = () => $"{kind.Reward.UiInfo(null).Sprite?.TextTag} {Texts.Get(kind.Words)}",
            DelayToHide = 3,
            WaitsForCalm = true,
        });
    }
}
