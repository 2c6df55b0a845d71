using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>Watches one side of the level, such as its staff, and tells the level's goals how far it has come.</summary>
[Authored]
public abstract class QuestControllerInfo : ControllerBase<LevelQuestsController>
{
    public LevelQuestsController Controller => Main;
}

/// <summary>Tells the goals how many people of a group work in the level, and how often they became faster.</summary>
public sealed class EmployeeQuestControllerInfo : QuestControllerInfo
{
    [Authored] public LevelCharactersContainer Container { get; private set; } = null!;

    /// <summary>
    /// The key of the goals that are told: All, Waiters or Chefs. Without one, all goals about the staff are told.
    /// </summary>
    [Authored] public string QuestKey { get; private set; } = QuestsCharacterKeys.Empty;

    public int BoosterSpeedUpCount { get; private set; }

    protected override void InitializeImpl()
    {
        this.Hear(Container.OnSpawnCharacter, OnSpawned);
        this.Hear(Container.OnSpeedAdded, OnSpeedAdded);
        foreach (var staff in Container.ContainersEnumerable<EmployeeContainer>()) this.Hear(staff.BoxController, OnBoxCountChanged);
    }

    private void OnSpawned(Character character) => Controller.SetProgress<HireNEmployeeQuestImpl>(Container.Count, QuestKey);

    private void OnBoxCountChanged() =>
        Controller.SetBox(
            Container.ContainersEnumerable<EmployeeContainer>().SelectMany(static staff => staff.BoxController.Boxes).FirstOrDefault(),
            QuestKey);

    private void OnSpeedAdded(LevelCharactersContainer container) =>
        Controller.SetProgress<EmployeeSpeedUpQuestImpl>(++BoosterSpeedUpCount, QuestKey);
}
