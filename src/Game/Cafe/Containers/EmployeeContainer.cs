using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Tasks;

namespace Farmstead.Cafe;

/// <summary>What is saved of a person who works in the level.</summary>
public record struct EmployeeSaveData(Vector3Save Position);

/// <summary>What comes of hiring somebody: a box on the ground, or the person at once.</summary>
public readonly record struct CreateEmployeeResult(ContentBox? Box, Character? Employee);

/// <summary>Holds staff of one kind. Whoever is hired while the level runs comes in a box that the player opens.</summary>
public class EmployeeContainer : SpecificCharactersContainer<EmployeeImpl>
{
    [Authored] private EmployeeSpawnData _defaultSpawnData = new();

    /// <summary>How many of the staff work here without having been hired.</summary>
    [Authored] public int DefaultCount { get; private set; }

    /// <summary>
    /// The people who give this staff all their work: before one of those is there, nobody comes; left out, there always is
    /// some.
    /// </summary>
    [Authored] private LevelCharactersContainer? _worksFor;

    /// <summary>
    /// Whether this staff waits for work only at its own places as long as one is free, and nobody else does there: for levels in
    /// which it never helps its colleagues, such as on the other bank of a stream.
    /// </summary>
    [Authored] public bool RestsApart { get; private set; }

    /// <summary>Whether opening the box of a new employee counts for the tasks of the day.</summary>
    [Authored] private bool _isOpenBoxInDailyMissions;

    private readonly ContentBoxController _boxController = new();
    private List<EmployeeSaveData>? _saveData;

    /// <summary>
    /// What is saved of people who come in a parcel once more, because it was still closed when the player left.
    /// </summary>
    private PackedStaffSave _packed;

    private bool _hasBegun;

    public event Action<ContentBox>? OnBoxCreated;

    public ContentBoxController BoxController => _boxController;

    public override ContainerSpawnData? DefaultSpawnData => _defaultSpawnData;

    public override bool CanSpawn => base.CanSpawn && NextPlace < SpawnPoints.Count;

    /// <summary>The first place for new staff that nobody stands on or has a box on; the last one when all are taken.</summary>
    public Vector3 EmployeeSpawnPoint =>
        SpawnPoints.Count == 0 ? Transform.Position : SpawnPoints.GetElementSafeByIndex(NextPlace, takeNearest: true).Position;

    /// <summary>How many of the staff can wait for work without standing in each other.</summary>
    public int PlacesCount => SpawnPoints.Count;

    protected override float DefaultSpeed => Level.Setup.StartEmployeeSpeed;

    private int NextPlace => Count + _boxController.Count;

    /// <summary>Finds the look of the next person to be hired after so many others; none where nobody can tell.</summary>
    public string? FindComingSkin(int others) =>
        GetExt<SkinCharacterContainerExt>()?.FindComing(_boxController.Count + others, Level);

    /// <summary>Lets the next person to be hired be the one who would come after so many others.</summary>
    public void BringForward(int others) =>
        GetExt<SkinCharacterContainerExt>()?.BringForward(_boxController.Count, others, Level);

    public CreateEmployeeResult CreateEmployee() => CreateEmployee(_defaultSpawnData);

    public CreateEmployeeResult CreateEmployee(ContainerSpawnData? spawnData) =>
        CreateEmployee(new ContainerCreateInfo(EmployeeSpawnPoint, spawnData));

    public CreateEmployeeResult CreateEmployee(ContainerCreateInfo info)
    {
        if (info.SpawnData is not EmployeeSpawnData spawnData) return default;
        var isPacked = Level.IsInitialized || (Count >= _packed.AtWork && _boxController.Count < _packed.Count);
        if (!isPacked || spawnData.Box is null) return new CreateEmployeeResult(null, CreateCharacter(info));
        var place = Level.DeliveryMat?.Transform.Position ?? info.Position;
        var box = _boxController.CreateBox(spawnData.Box, place, Level.SpawnObjectsRoot, () =>
        {
            BoxOpened();
            CreateCharacter(info)?.MovingController.LeapFrom(place);
        });
        OnBoxCreated?.Invoke(box);
        return new CreateEmployeeResult(box, null);
    }

    /// <summary>
    /// Opens the parcels of hired people before the player travels on: until then, goals and missions do not count them.
    /// </summary>
    public void OpenParcels()
    {
        while (_isOpenBoxInDailyMissions && _boxController.Count > 0) _boxController.Boxes[0].Open();
    }

    protected virtual void BoxOpened()
    {
        if (_isOpenBoxInDailyMissions) TasksManager.Instance.AddProgress<HireEmployeeTaskImpl>(1);
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _packed = Level.SaveData.StateSave.Packed.GetValueOrDefault(SaveId);
        this.Hear(_boxController, RememberPacked);
        _hasBegun = false;
        if (_worksFor is { Count: 0 } others) this.Hear(others.OnPreInitCharacter, _ => Begin());
        else Begin();
    }

    protected override void PostInitializeCharacter(Character character, EmployeeImpl? impl)
    {
        if (LevelSaveUtils.TryPop(_saveData, out var save))
            character.MovingController.CurrentPosition = save.Position.ToVector3();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _boxController.Dispose();
    }

    /// <summary>The employees who were not hired come, without a box.</summary>
    private void Begin()
    {
        if (_hasBegun) return;
        _hasBegun = true;
        for (var i = 0; i < DefaultCount; i++) CreateCharacter(new ContainerCreateInfo(EmployeeSpawnPoint, _defaultSpawnData));
    }

    /// <summary>Boxes with new staff that lie in the level when it begins are remembered already.</summary>
    private void RememberPacked()
    {
        if (Level.IsInitialized) Level.SaveData.StateSave.Packed[SaveId] = new PackedStaffSave(Count, _boxController.Count);
    }

    protected override void TryLoadSaveImpl(LevelStateSave save, string id) =>
        _saveData = LevelSaveUtils.Load(save.Employees, id);

    protected override void FillSaveDataImpl(LevelStateSave save, string id)
    {
        var places = CharactersEnumerable.Select(static character => new Vector3Save(character.MovingController.CurrentPosition));
        save.Employees[id] = new ContainerSaveData<EmployeeSaveData>
        {
            Saves = [.. places.Select(static place => new EmployeeSaveData(place))],
        };
    }
}

public sealed class ChefsContainer : EmployeeContainer;

public sealed class WaitersContainer : EmployeeContainer;

/// <summary>Brings the player's own figure into the level.</summary>
public sealed class PlayerController : LevelControllerMB
{
    [Authored] private EmployeeSpawnData _spawnData = new();

    /// <summary>The group of staff that the player's own figure belongs to.</summary>
    [Authored] private EmployeeContainer _playerContainer = null!;

    protected override void InitializeImpl() => _playerContainer.CreateEmployee(_spawnData);
}
