using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows what a card is good for.</summary>
public sealed class BarnProfitView : BoundView<BarnProfitView, BarnCardProfit, BarnProfitViewExt>;

/// <summary>Shows one side of what the card brings.</summary>
public abstract class BarnProfitViewExt : OwnedPart<BarnProfitView>
{
    public BarnProfitView View => Owner;

    /// <summary>What the shown card brings; none while the view is empty.</summary>
    protected BarnCardProfit Profit => Owner.Entity;

    protected string Write(float value) => Profit.Info.Config.ValueConvert.GetUiValue(value);
}

/// <summary>Gives a card's profit a colour that tells it apart from its neighbours.</summary>
public sealed class ColoredIndicatorBarnProfitExt : BarnProfitViewExt
{
    [Authored] private Image _indicatorIcon = null!;

    public void SetColor(Color color) => _indicatorIcon.Color = color;
}

/// <summary>Shows the card that a profit comes from.</summary>
public sealed class InitBarnCardProfitViewExt : BarnProfitViewExt
{
    [Authored] private BarnCardView _barnCardView = null!;

    protected override void InitializeImpl() => _barnCardView.ShowFor(this, Profit.Entity, View.CanvasVisual);
}

/// <summary>Shows a number of the economy and how much of it a barn card adds.</summary>
public sealed class InitProfitViewExt : BarnProfitViewExt
{
    [Authored] private LevelProfitView _view = null!;

    protected override void InitializeImpl()
    {
        _view.ShowFor(this, Profit.Profit);
        foreach (var ext in _view.Exts.Exts) (ext as ISpecValueViewExt)?.SetSpecKey(Profit.ProfitKey);
    }
}

/// <summary>
/// A switch that is on while a barn card's level is high enough for this bonus, also before the player has found the card.
/// </summary>
public sealed class OpenSwitcherBarnProfitViewExt : BarnProfitViewExt
{
    [Authored] private SwitchableUiElementBase _openSwitcher = null!;

    protected override void InitializeImpl() =>
        this.Follow(Profit.IsOpened, () => _openSwitcher.SwitchActivity(Profit.CurrentLevel >= Profit.TargetLevelReal));
}

/// <summary>Plays an animation when the card's profit begins while the player looks on.</summary>
public sealed class OpenAnimationBarnProfitViewExt : BarnProfitViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _openAnimation = new();

    protected override void CreateImpl() => _openAnimation.Create();

    protected override void InitializeImpl() => this.Hear(Profit.IsOpened, _openAnimation.ShowSilent);

    protected override void DisposeImpl() => _openAnimation.Close();
}

/// <summary>Writes a text about what a collected card earns.</summary>
public abstract class TextBarnProfitViewExt : BarnProfitViewExt
{
    [Authored] private TextUniversal _text = null!;

    protected void Write(string format, object first, object second) => _text.SetText(format, first, second);
}

/// <summary>Writes what the card adds now and what it will add at the next level.</summary>
public sealed class ProgressBarnProfitViewExt : TextBarnProfitViewExt
{
    [Authored(Text = true)] private string _textFormat = "{0} {1}";

    /// <summary>The text of a card's profit with one value: at the last level, and before the player has the card.</summary>
    [Authored(Text = true)] private string _maxTextFormat = "{0}";

    protected override void InitializeImpl()
    {
        this.Follow(Profit.CurrentProfitValue, Refresh);
        this.Hear(Profit.IsOpened, Refresh);
        this.Hear(Profit.Entity.SaveData.IsPurchased, Refresh);
    }

    private void Refresh() => Write(
        Profit.Entity.Progression.IsMax || !Profit.Entity.SaveData.IsPurchased.Value ? _maxTextFormat : _textFormat,
        Write(Profit.CurrentProfitValue.Value), Write(Profit.ValueForLevel(Profit.CurrentLevel + 1)));
}

/// <summary>Writes from which level on the card's profit counts, and differently once it does.</summary>
public sealed class TargetLevelWithNameProfitViewExt : TextBarnProfitViewExt
{
    /// <summary>The text of a bonus that is still closed: {0} is the level that opens it, {1} its name.</summary>
    [Authored(Text = true)] private string _openedTextFormat = "{0} {1}";

    [Authored(Text = true)] private string _closedTextFormat = "{0} {1}";

    protected override void InitializeImpl()
    {
        this.Follow(Profit.IsOpened, isOpened => Write(
            isOpened ? _openedTextFormat : _closedTextFormat, Profit.Info.TargetLevel, Profit.Info.Config.TextFormat));
    }
}

/// <summary>Writes how much the card's profit adds at first.</summary>
public sealed class StartValueWithNameProfitViewExt : TextBarnProfitViewExt
{
    /// <summary>The text of a bonus: {0} is its value at the start, {1} its name.</summary>
    [Authored(Text = true)] private string _textFormat = "{0} {1}";

    protected override void InitializeImpl() =>
        Write(_textFormat, Write(Profit.ValueByLevelCurve.Evaluate(0)), Profit.Info.Config.TextFormat);
}

/// <summary>Writes what the card adds at the last level.</summary>
public sealed class MaxValueWithNameProfitViewExt : TextBarnProfitViewExt
{
    /// <summary>The text of a bonus: {0} is its highest value, {1} its name.</summary>
    [Authored(Text = true)] private string _textFormat = "{0} {1}";

    protected override void InitializeImpl() =>
        Write(_textFormat, Write(Profit.ValueForLevel(Profit.Entity.Progression.MaxLevel)), Profit.Info.Config.TextFormat);
}
