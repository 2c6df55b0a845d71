using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>The stars of the station's current group of grades.</summary>
[Authored]
public sealed class StationGradesUiController
{
    /// <summary>The object below which the stars of the station's grades are put.</summary>
    [Authored] private SceneObject _spawnRoot = null!;

    private readonly List<StationGradeUiElement> _gradesUi = [];
    private (StationGradeUiElement? Template, int Count) _shown;

    /// <summary>The picture of a star that is reached.</summary>
    public Sprite? GradeSprite { get; private set; }

    /// <summary>Shows a star for each grade in the group of the station's grade, the reached ones switched on.</summary>
    public void Show(StationGrade grade)
    {
        if (_shown != (grade.GradeUiElement, grade.MaxStarsAmount)) Rebuild(grade);
        for (var i = 0; i < _gradesUi.Count; i++) _gradesUi[i].SetActive(i < grade.GroupIndex);
    }

    public void Clear()
    {
        _shown = default;
        PoolUtils.ReturnAll(_gradesUi);
    }

    private void Rebuild(StationGrade grade)
    {
        Clear();
        _shown = (grade.GradeUiElement, grade.MaxStarsAmount);
        if (grade.GradeUiElement is not { } template) return;
        GradeSprite = template.SwitchableUiImage.EnabledSprite;
        for (var i = 0; i < grade.MaxStarsAmount; i++) _gradesUi.Add(PoolUtils.GetFromPool(template, _spawnRoot));
    }
}
