using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Can be told which value of its number to show.</summary>
public interface ISetValueProfitView
{
    void SetValue(float value);
}

/// <summary>Writes a value as the number's own are written.</summary>
public class SetValueProfitViewExt : LevelProfitViewExt, ISetValueProfitView
{
    /// <summary>The text of a bonus: {0} is its value, {1} the name of the number that it changes.</summary>
    [Authored(Text = true)] private string _valueFormat = "{0}";

    [Authored] private TextUniversal _valueText = null!;

    public void SetValue(float value) => Write(Profit.Config.ValueConvert.GetUiValue(value));

    protected void Write(string amount) => _valueText.SetText(Profit.Config.Tell(_valueFormat, amount), false);
}

/// <summary>Looks again whenever the number changes.</summary>
public abstract class FollowingProfitViewExt : SetValueProfitViewExt
{
    protected override void InitializeImpl() => this.Follow(Profit.OnVoidRefreshed, Refresh);

    protected abstract void Refresh();
}

/// <summary>Writes what all features together add to the number.</summary>
public sealed class AdditionalValueProfitViewExt : FollowingProfitViewExt
{
    protected override void Refresh() => SetValue(Profit.AdditionalValue);
}

/// <summary>Writes what one kind of feature adds to the number.</summary>
public sealed class GroupValueProfitViewExt : FollowingProfitViewExt
{
    /// <summary>The name under which one kind of feature adds to the number.</summary>
    [Authored] private string _groupId = "";

    protected override void Refresh()
    {
        Profit.TryGetGroup(_groupId, out var keys);
        SetValue(Profit.ValueForIds(keys));
    }
}

/// <summary>Writes how much comes of clothes that belong together, and nothing while that is nothing.</summary>
public sealed class KitValueProfitViewExt : FollowingProfitViewExt
{
    [Authored] private SceneObject _place = null!;

    protected override void Refresh()
    {
        _place.Active = Profit.KitValue > 0;
        SetValue(Profit.KitValue);
    }
}

/// <summary>Writes how high the number is, with everything that adds to it.</summary>
public sealed class ResultValueProfitViewExt : FollowingProfitViewExt
{
    protected override void Refresh() => SetValue(Profit.Value);
}

/// <summary>Switches an element on while a bonus adds to the number.</summary>
public sealed class AdditionalValueSwitcherProfitViewExt : LevelProfitViewExt
{
    [Authored] private SwitchableUiElementBase _hasAdditionalValueSwitcher = null!;

    /// <summary>A bonus up to this size is not shown at all: some are too little to be worth a word.</summary>
    [Authored] private double _negligible;

    protected override void InitializeImpl() => this.Follow(Profit.OnVoidRefreshed, Refresh);

    private void Refresh() => _hasAdditionalValueSwitcher.SwitchActivity(Profit.AdditionalValue > _negligible);
}
