using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A star in a station's popup.</summary>
public sealed class StationGradeUiElement : Component
{
    /// <summary>The picture of a star in the station's popup, which changes when the star is reached.</summary>
    [Authored(Own = true)] public SwitchableUiImageElement SwitchableUiImage { get; private set; } = null!;

    /// <summary>On once the grade is reached.</summary>
    [Authored(Own = true)] private SwitchableUiElementBase _switchable = null!;

    public void SetActive(bool isActive) => _switchable.SwitchActivity(isActive);
}
