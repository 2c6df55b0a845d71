using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>The stars of the current group of grades.</summary>
[Authored]
public sealed class StationGradesUiController
{
    /// <summary>What the stars are put below.</summary>
    [Authored] private SceneObject _spawnRoot = null!;

    private readonly List<StationGradeUiElement> _gradesUi = [];

    /// <summary>A star that is reached.</summary>
    public Sprite? GradeSprite { get; private set; }

    /// <summary>Puts up as many stars as the group has grades.</summary>
    public void Rebuild(StationGrade grade)
    {
        Clear();
        if (grade.GradeUiElement is not { } template) return;
        GradeSprite = template.SwitchableUiImage.EnabledSprite;
        for (var i = 0; i < grade.MaxStarsAmount; i++) _gradesUi.Add(PoolUtils.GetFromPool(template, _spawnRoot));
        Refresh(grade);
    }

    public void Refresh(StationGrade grade)
    {
        for (var i = 0; i < _gradesUi.Count; i++) _gradesUi[i].SetActive(i < grade.GroupIndex);
    }

    public void Clear()
    {
        foreach (var star in _gradesUi) PoolUtils.ReturnObject(star);
        _gradesUi.Clear();
    }
}
