using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A view of a number of the economy that can be told which value to show.</summary>
public interface ISetValueProfitView
{
    void SetValue(float value);
}

/// <summary>Writes a value of a number of the economy, formatted as that number is.</summary>
public class SetValueProfitViewExt : LevelProfitViewExt, ISetValueProfitView
{
    /// <summary>How the profit is written: {0} is its value, {1} its name.</summary>
    [Authored(Text = true)] private string _valueFormat = "{0}";

    [Authored] private TextUniversal _valueText = null!;

    public void SetValue(float value) => Write(Profit.Config.ValueConvert.GetUiValue(value));

    protected void Write(string amount) => _valueText.SetText(Profit.Config.Tell(_valueFormat, amount), false);
}

/// <summary>A view that looks again whenever its number of the economy changes.</summary>
public abstract class FollowingProfitViewExt : SetValueProfitViewExt
{
    protected override void InitializeImpl() => this.Follow(Profit.OnVoidRefreshed, Refresh);

    protected abstract void Refresh();
}

/// <summary>Writes what all features together add to a number of the economy.</summary>
public sealed class AdditionalValueProfitViewExt : FollowingProfitViewExt
{
    protected override void Refresh() => SetValue(Profit.AdditionalValue);
}

/// <summary>Writes what one kind of feature adds to a number of the economy.</summary>
public sealed class GroupValueProfitViewExt : FollowingProfitViewExt
{
    /// <summary>
    /// The kind of feature whose additions to a number of the economy are shown, by the name that it adds them under.
    /// </summary>
    [Authored] private string _groupId = "";

    protected override void Refresh()
    {
        Profit.TryGetGroup(_groupId, out var keys);
        SetValue(Profit.ValueForIds(keys));
    }
}

/// <summary>
/// Writes how much of a number of the economy comes of clothes that belong together, and nothing while that is nothing.
/// </summary>
public sealed class KitValueProfitViewExt : FollowingProfitViewExt
{
    [Authored] private SceneObject _place = null!;

    protected override void Refresh()
    {
        _place.Active = Profit.KitValue > 0;
        SetValue(Profit.KitValue);
    }
}

/// <summary>Writes how high a number of the economy is, such as the income, with everything that adds to it.</summary>
public sealed class ResultValueProfitViewExt : FollowingProfitViewExt
{
    protected override void Refresh() => SetValue(Profit.Value);
}

/// <summary>Switches an element on while a bonus adds to the number of the economy that is shown, such as the income.</summary>
public sealed class AdditionalValueSwitcherProfitViewExt : LevelProfitViewExt
{
    [Authored] private SwitchableUiElementBase _hasAdditionalValueSwitcher = null!;

    /// <summary>A bonus up to this size is not shown at all: some are too little to be worth a word.</summary>
    [Authored] private double _negligible;

    protected override void InitializeImpl() => this.Follow(Profit.OnVoidRefreshed, Refresh);

    private void Refresh() => _hasAdditionalValueSwitcher.SwitchActivity(Profit.AdditionalValue > _negligible);
}
