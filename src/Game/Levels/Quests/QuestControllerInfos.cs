using Farmstead.Cafe;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Watches one side of the level, such as its staff, and tells the level's goals how far it has come.</summary>
[Authored]
public abstract class QuestControllerInfo : ControllerBase<LevelQuestsController>
{
    public LevelQuestsController Controller => Main;
}

/// <summary>
/// Tells the goals how many people of a group, such as the waiters, work in the level, and how often they became faster.
/// </summary>
public sealed class EmployeeQuestControllerInfo : QuestControllerInfo
{
    [Authored] private LevelCharactersContainer _container = null!;

    /// <summary>
    /// The key of the goals that are told: All, Waiters or Chefs. Without one, all goals about the staff are told.
    /// </summary>
    [Authored] private string _questKey = QuestsCharacterKeys.Empty;

    public LevelCharactersContainer Container => _container;

    public string QuestKey => _questKey;

    public int BoosterSpeedUpCount { get; private set; }

    protected override void InitializeImpl()
    {
        this.Hear(_container.OnSpawnCharacter, OnSpawned);
        this.Hear(_container.OnSpeedAdded, OnSpeedAdded);
        if (_container is EmployeeContainer staff)
        {
            staff.BoxController.OnBoxCountChanged += OnBoxCountChanged;
            this.AtEnd(() => staff.BoxController.OnBoxCountChanged -= OnBoxCountChanged);
        }
    }

    private void OnSpawned(Character character) => Controller.SetProgress<HireNEmployeeQuestImpl>(_container.Count, _questKey);

    private void OnBoxCountChanged() =>
        Controller.SetBox(((EmployeeContainer)_container).BoxController.Boxes.FirstOrDefault(), _questKey);

    private void OnSpeedAdded(LevelCharactersContainer container) =>
        Controller.SetProgress<EmployeeSpeedUpQuestImpl>(++BoosterSpeedUpCount, _questKey);
}
