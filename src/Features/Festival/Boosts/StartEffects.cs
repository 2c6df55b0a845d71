using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Festival;

// The things that happen once, when a festival starts.

/// <summary>Announces the festival as soon as the player looks at the level.</summary>
public sealed class AnnouncerEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    [Authored, ResourceLink(typeof(EntityPopup))] public ResourceAssetLink AnnouncerPopup { get; private set; } = new();

    public FestivalEntityExt CreateEntityExt => new AnnouncerEntityExt(this);
}

public sealed class AnnouncerEntityExt(AnnouncerEntityConfigExt configExt) : FestivalEntityExt
{
    protected override void InitializeImpl()
    {
        this.Hear(Entity.ActivateExt.IsActive, isActive =>
        {
            if (isActive) LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(ShowPopup));
        });
    }

    /// <summary>The announcement may have waited for longer than the festival lasts.</summary>
    private PopupBase? ShowPopup() => !Entity.ActivateExt.IsActive.Value ? null
        : ScreensManager.Instance.ShowPopup<PopupBase>(configExt.AnnouncerPopup, new EntityPopupShowInfo { Entity = Entity });
}

/// <summary>A festival that makes all others longer that run already.</summary>
public sealed class BonusDurationConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    [Authored(Needed = true)] public TimeInfo BonusDuration { get; private set; }

    public FestivalEntityExt CreateEntityExt => new BonusDurationEntityExt(this);
}

public sealed class BonusDurationEntityExt(BonusDurationConfigExt configExt) : FestivalEntityExt
{
    protected override void InitializeImpl()
    {
        this.Hear(Entity.ActivateExt.IsActive, isActive =>
        {
            if (isActive) ProlongOthers();
        });
    }

    private void ProlongOthers()
    {
        foreach (var other in Entity.Manager.Entities)
            if (other != Entity && other.ActivateExt.IsActive.Value) other.ActivateExt.AddTime(configExt.BonusDuration.Time);
    }
}

/// <summary>Marks the greatest of all festivals.</summary>
public sealed class MegaFestConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    public FestivalEntityExt CreateEntityExt => new MegaFestEntityExt();
}

public sealed class MegaFestEntityExt : FestivalEntityExt;
