namespace Farmstead.DebugMenu;

/// <summary>The kinds of rows in the debug menu.</summary>
public enum FeatureType
{
    None = 0,
    Toggle = 1,
    IntField = 2,
    FloatField = 3,
    StringField = 4,
    Enum = 5,
    Button = 6,
    DoubleField = 7,
    Label = 8,
    Skin = 9,
    Currency = 10,
    DateTime = 11,
    Performance = 12,
    Location = 13,
}

/// <summary>What the rows of the debug menu look like.</summary>
public sealed class UiElementsContainer : ConfigAsset
{
    [Authored] private Dictionary<FeatureType, UiElementBase> _elementInfos = [];

    public UiElementBase? ElementByType(FeatureType type) => _elementInfos.GetValueOrDefault(type);
}
