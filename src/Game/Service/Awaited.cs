using Farmstead.Levels;

namespace Farmstead.Service;

// Levels already hold these. Whoever writes one of them takes it out of this file.

public sealed class LevelOrdersController : LevelController;

public sealed class LevelPathController : LevelController;

public sealed class LevelAnimalsController : LevelController;

public sealed class LevelAnimalsSaveData;

public sealed class GroupCharactersContainer : LevelControllerMB;

public sealed class EmployeeContainer : LevelControllerMB;

public sealed class CustomerDirector : LevelControllerMB;

public sealed class CookZone : LevelControllerMB;

public sealed class InvestorDirector : LevelControllerMB;

public sealed class VipDirector : LevelControllerMB;

public sealed class SuperEmployeeDirector : LevelControllerMB;

public sealed class TipElement : Component;

public record struct EmployeeSaveData;

public record struct CustomerSaveData;

public record struct CarSaveData;
