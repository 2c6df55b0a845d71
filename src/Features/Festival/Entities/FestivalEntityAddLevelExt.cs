using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>Does something in the level while the festival runs there.</summary>
public abstract class FestivalEntityAddLevelExt : FestivalEntityExt
{
    private bool _hasFestivalOnLevel;
    private LocalLevelExt? _ext;

    public Level? CurrentLevel { get; private set; }

    public ChangeableValue<bool> HasLevel { get; } = new();

    /// <summary>Whether the festival's part in the level is there.</summary>
    public ChangeableValue<bool> IsLevelExtActive { get; } = new();

    /// <summary>
    /// Whether the festival's part in the level may end with the festival; if not, it goes on beyond the end.
    /// </summary>
    public ChangeableValue<bool> CanRemoveActiveExt { get; } = new();

    protected override void InitializeImpl()
    {
        CanRemoveActiveExt.Value = true;
        this.Hear(Entity.ActivateExt.IsActive, RefreshLevelExt);
        this.Hear(HasLevel, RefreshLevelExt);
        this.Hear(CanRemoveActiveExt, RefreshLevelExt);
        this.Hear(IsLevelExtActive, IsLevelExtActiveOnValueChanged);
        var provider = LevelsManager.Instance.MainProvider;
        provider.OnLevelCreated += TakeLevel;
        provider.OnLevelDisposed += LeaveLevel;
        this.AtEnd(() =>
        {
            provider.OnLevelCreated -= TakeLevel;
            provider.OnLevelDisposed -= LeaveLevel;
        });
        if (provider.CurrentLevel is { } level) TakeLevel(level);
        RefreshLevelExt();
    }

    /// <summary>Makes the festival's part for a level.</summary>
    protected abstract LocalLevelExt CreateLevelExt();

    /// <summary>Adds the festival's own extension to the running level.</summary>
    protected virtual void InitializeLevelImpl() => CurrentLevel!.Exts.AddExt(_ext = CreateLevelExt());

    /// <summary>Takes the festival's part out of the level again.</summary>
    protected virtual void DisposeLevelImpl()
    {
        CurrentLevel!.Exts.RemoveExt(_ext);
        _ext = null;
    }

    /// <summary>
    /// Takes the festival along into the new level. Also called when no level was made: then the festival only leaves the old
    /// one.
    /// </summary>
    private void TakeLevel(CommonLevel? level)
    {
        if (level is null)
        {
            LeaveLevel(null);
            return;
        }
        CurrentLevel = level as Level;
        _hasFestivalOnLevel = level.Exts.Contains<FestivalLevelExt>();
        HasLevel.Value = true;
    }

    private void LeaveLevel(CommonLevel? level)
    {
        HasLevel.Value = false;
        CurrentLevel = null;
    }

    private void RefreshLevelExt()
    {
        var isActive = Entity.ActivateExt.IsActive.Value;
        IsLevelExtActive.Value = HasLevel.Value && _hasFestivalOnLevel
            && (isActive || (IsLevelExtActive.Value && !CanRemoveActiveExt.Value));
    }

    private void IsLevelExtActiveOnValueChanged(bool isActive)
    {
        if (CurrentLevel is null) return;
        if (isActive) InitializeLevelImpl();
        else DisposeLevelImpl();
    }
}
