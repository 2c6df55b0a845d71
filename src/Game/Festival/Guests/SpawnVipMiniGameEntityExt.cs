using Farmstead.Core;

namespace Farmstead.Festival;

public sealed class SpawnVipMiniGameSaveData
{
    /// <summary>The first guest of this festival has been waited for.</summary>
    public bool HasFirstSpawnDelayRolled { get; set; }
}

/// <summary>Lets guests of honour come while the festival runs. Whoever has been called is served to the end.</summary>
public sealed class SpawnVipMiniGameEntityExt(SpawnVipMiniGameConfigExt configExt) : FestivalEntityAddLevelExt
{
    private SpawnVipMiniGameLevelExt? _ext;

    public SpawnVipMiniGameConfigExt ConfigExt => configExt;

    public SpawnVipMiniGameSaveData SaveData { get; private set; } = null!;

    protected override void CreateImpl()
    {
        base.CreateImpl();
        SaveData = Entity.Manager.SaveData.SpawnVipMiniGameSaves.ExtractValue(Entity.Id);
    }

    protected override void InitializeImpl()
    {
        // First: the part in the level begins with it.
        this.Hear(Entity.ActivateExt.IsActive, BeginAnew);
        base.InitializeImpl();
    }

    protected override void InitializeLevelImpl()
    {
        _ext = new SpawnVipMiniGameLevelExt(this);
        _ext.CanFinish.OnValueChangedEvent += KeepUntilServed;
        CurrentLevel!.Exts.AddExt(_ext);
        KeepUntilServed(_ext.CanFinish.Value);
    }

    protected override void DisposeLevelImpl()
    {
        if (_ext is null) return;
        _ext.CanFinish.OnValueChangedEvent -= KeepUntilServed;
        CurrentLevel!.Exts.RemoveExt(_ext);
        _ext = null;
    }

    private void BeginAnew() => SaveData.HasFirstSpawnDelayRolled = false;

    private void KeepUntilServed(bool canFinish) => CanRemoveActiveExt.Value = canFinish;
}
