using Farmstead.Configs;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// What is saved of what the player knows: money by the ids of its rewards, and all else by the words that explain it.
/// </summary>
[SaveName("NewMoneySaveData")]
public sealed class NewMoneySaveData : StovanicSaveData
{
    [StovanicSave] public List<string> Known { get; private set; } = [];

    /// <summary>Money that the player has got; as long as it is not known, it is still to be explained.</summary>
    [StovanicSave] public List<string> Met { get; private set; } = [];
}

/// <summary>
/// Says what a kind of money is good for when the player gets the first of it, and explains other things that are seen for the
/// first time.
/// </summary>
public sealed class NewMoneyTeller : Singleton<NewMoneyTeller>
{
    /// <summary>Seconds after which nobody knows any more what an explanation speaks of.</summary>
    private const double Memory = 5;

    /// <summary>When each word on the farm was seen last that is not explained yet.</summary>
    private readonly Dictionary<string, double> _seen = [];

    private readonly Dictionary<string, TextualToastInfo> _explanations = [];
    private NewMoneySaveData _save = null!;

    public override void Initialize()
    {
        _save = StovanicSave.Instance.GetData<NewMoneySaveData>()!;
        foreach (var kind in GameConfigsProvider.Instance.GetConfig<NewMoneyConfig>()?.Kinds ?? [])
        {
            if (_save.Known.Contains(KeyOf(kind)) || kind.Reward.BaseHandler is not ICurrencyHandler money) continue;
            // The game was closed before there was a calm moment for the words.
            if (_save.Met.Contains(KeyOf(kind))) TellAfterGreetings(kind);
            // A player who has earned or spent a currency before the game had words about new currencies knows it already.
            else if (kind.Least <= 0 && money.Balance != money.CurrencyData.DefaultValue) _save.Known.Add(KeyOf(kind));
            else this.HearBalance(money, change => Look(kind, change));
        }
    }

    /// <summary>
    /// Explains in a short notice what the player sees, once: as long as the notice finds no free moment, with the next sight.
    /// </summary>
    /// <param name="words">The key of the text.</param>
    public void Explain(string words)
    {
        if (_save.Known.Contains(words)) return;
        _seen[words] = Clock.UnscaledTime;
        if (!_explanations.TryGetValue(words, out var notice))
            _explanations[words] = notice = new TextualToastInfo
            {
                Write = () => Learn(words, words),
                Holds = () => Clock.UnscaledTime - _seen[words] < Memory,
                DelayToHide = 4,
                WaitsForCalm = true,
            };
        ToastManager.Instance.ShowToast(notice);
    }

    /// <summary>Whether the player has ever got some of it.</summary>
    public bool IsMet(RewardSO? money) => money is not null && (_save.Met.Contains(money.Id) || _save.Known.Contains(money.Id));

    /// <summary>Whether the player has got some of it and not yet read what it is good for.</summary>
    public bool IsUnexplained(RewardSO? money) => money is not null && _save.Met.Contains(money.Id) && !_save.Known.Contains(money.Id);

    private static string KeyOf(NewMoney kind) => kind.Least > 0 ? kind.Words : kind.Reward.Id;

    private void Look(NewMoney kind, CurrencyUpdateData change)
    {
        if (change.newBalance <= change.oldBalance || change.newBalance < kind.Least || _save.Met.Contains(KeyOf(kind))) return;
        _save.Met.Add(KeyOf(kind));
        Tell(kind);
    }

    private void TellAfterGreetings(NewMoney kind) => LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(
        () =>
        {
            Tell(kind);
            return null;
        },
        isNews: true));

    private void Tell(NewMoney kind) => ToastManager.Instance.ShowToast(new TextualToastInfo
    {
        Write = () => $"{kind.Reward.UiInfo(null).Sprite?.TextTag} {Learn(KeyOf(kind), kind.Words)}",
        DelayToHide = kind.Least > 0 ? 5 : 4,
        WaitsForCalm = true,
    });

    private string Learn(string key, string words)
    {
        if (!_save.Known.Contains(key)) _save.Known.Add(key);
        return Texts.Get(words);
    }
}
