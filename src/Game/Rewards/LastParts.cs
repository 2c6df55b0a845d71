using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Something of the player's that is whole but for one part, such as a set of clothes.</summary>
/// <param name="Part">What is missing.</param>
/// <param name="Has">How many parts are there.</param>
/// <param name="Of">How many parts it takes.</param>
public readonly record struct NearlyWhole(CommonRewardEntity Part, int Has, int Of);

/// <summary>The kinds of things that can lack a part.</summary>
public static class LastPartKind
{
    public const string Clothes = "clothes";
    public const string Recipes = "recipes";
}

/// <summary>Knows what the player waits for: the one part with which something is whole.</summary>
public sealed class LastParts : Singleton<LastParts>
{
    private readonly Dictionary<string, Func<NearlyWhole?>> _finders = [];

    /// <param name="kind">One of <see cref="LastPartKind"/>.</param>
    /// <param name="find">Finds the first thing of its kind that lacks one part.</param>
    public void Register(string kind, Func<NearlyWhole?> find) => _finders[kind] = find;

    public NearlyWhole? Find(string kind) => _finders.TryGetValue(kind, out var find) ? find() : null;

    public NearlyWhole? FindAny() => _finders.Values.Select(static find => find()).FirstOrDefault(static whole => whole is not null);
}

/// <summary>The part that something of the player's lacks, whatever that is just now.</summary>
public sealed class LastPartReward : RewardSO
{
    /// <summary>What is given in its place to players who lack no such part.</summary>
    [Authored] private CommonRewardEntity _otherwise = null!;

    public override string RewardType => Choice.Reward.RewardType;

    public override IHandler? BaseHandler => Choice.Reward.BaseHandler;

    public override CommonRewardEntity Choice => LastParts.Instance.FindAny()?.Part ?? _otherwise;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        var gift = Choice;
        gift.Reward.CollectValue(gift.Value, changeInfo);
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) { }
}

/// <summary>Shows on a button that only one part is missing behind it, and which.</summary>
public sealed class LastPartSign : Component, IScreenComponent
{
    [Authored(Words = typeof(LastPartKind))] private string _kind = "";

    /// <summary>Seen while a part is missing.</summary>
    [Authored] private SceneObject _sign = null!;

    [Authored] private Image _picture = null!;

    /// <summary>How many parts are there, and how many it takes.</summary>
    [Authored] private TextUniversal _count = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        this.EverySecond(Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var found = LastParts.Instance.Find(_kind);
        _sign.Active = found is not null;
        if (found is not { } whole) return;
        _picture.Sprite = whole.Part.UiInfo(null).Sprite;
        _count.SetText($"{whole.Has}/{whole.Of}", false);
    }
}
