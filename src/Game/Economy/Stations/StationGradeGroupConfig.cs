namespace Farmstead.Economy;

/// <summary>How the stars of a station look: the first kind for its first group of grades, and so on.</summary>
public sealed class StationGradeGroupConfig : ConfigAsset
{
    [Authored] public List<StationGradeUiElement> StartElements { get; private set; } = [];
}
