using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>Tells which features add to a number of the economy, and which windows show it.</summary>
[Flags]
public enum ItemProfitType
{
    None = 0,

    /// <summary>The player's clothes add to it.</summary>
    Skin = 1,

    /// <summary>The list of all that the player's clothes bring names it.</summary>
    SkinPopup = 2,
    Dummy = 1 << 30,
}

/// <summary>
/// One number of the economy that clothes, boosts and upgrades add to: what it starts from, and how it is shown.
/// </summary>
public sealed class ItemProfitConfig : ConfigAsset, ICheckedAmongAll
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>
    /// What the number of the economy is without any bonuses: 1 if it multiplies or divides, 0 for chances and discounts.
    /// </summary>
    [Authored] public float DefaultValue { get; internal set; } = 1;

    /// <summary>What the player reads behind the amount of a bonus, such as "faster guests".</summary>
    [Authored(Text = true)] public string TextFormat { get; private set; } = "";

    /// <summary>
    /// The sentence that tells a whole bonus, with {0} for how much. Left out, how much stands before the unit.
    /// </summary>
    [Authored(Text = true, Optional = true)] public string Sentence { get; private set; } = "";

    [Authored] public ItemProfitType ProfitType { get; private set; }

    /// <summary>How the number of the economy is written for the player.</summary>
    [Authored] public ValueConvertImpl ValueConvert { get; private set; } = new DummyValueConvertImpl();

    /// <summary>The colour of the mark beside it.</summary>
    [Authored] public Color ProfitUiColor { get; private set; } = Color.White;

    [Authored] public List<ProfitConfigExt> Exts { get; private set; } = [];

    /// <summary>Puts a bonus into words.</summary>
    /// <param name="format">{0} is how much, {1} the unit. One without the unit wants no sentence either.</param>
    public string Tell(string format, string amount)
    {
        var words = Texts.Get(format);
        return Sentence.Length > 0 && words.Contains("{1}")
            ? Texts.Format(Sentence, amount)
            : string.Format(CultureInfo.InvariantCulture, words, amount, Texts.Get(TextFormat));
    }

    public T? GetExt<T>() where T : class => Exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => Exts.TryGetTElement(out ext);

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        from economy in all.OfType<ProfitsContainer>()
        where !economy.Numbers.Contains(this)
        select $"{Name} is no number of {economy.AssetPath}: the game could not start with a card that adds to it.";
}

/// <summary>Adds something to the settings for a number, such as its picture in lists.</summary>
public abstract class ProfitConfigExt;

/// <summary>What a number looks like in a list.</summary>
public sealed class PictureProfitConfigExt : ProfitConfigExt
{
    [Authored] public Sprite Picture { get; private set; } = null!;
}

/// <summary>Takes part in working out a number from its bonuses.</summary>
public interface ICreatableProfitConfigExt
{
    /// <summary>Makes a new object each time.</summary>
    ProfitExt CreateProfitExt { get; }
}

/// <summary>Has a say in how much the bonuses to one number count.</summary>
public abstract class ProfitExt
{
    public LevelProfitImpl Profit { get; private set; } = null!;

    public virtual void Create(LevelProfitImpl profit) => Profit = profit;

    public virtual void Initialize() { }

    public virtual void Dispose() { }

    /// <summary>Works out how much the bonuses count now, and writes it into the results.</summary>
    public virtual void RefreshValues(FloatValuesList source, FloatValuesList result) { }
}
