using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows one festival. What it shows of it is up to its extensions.</summary>
public sealed class FestivalEntityView : Component
{
    [Authored] private List<FestivalEntityViewExt> _exts1 = [];
    [Authored] private List<FestivalEntityViewExt> _exts2 = [];
    [Authored] private List<FestivalEntityViewExt> _exts3 = [];

    private ExtController<FestivalEntityViewExt>? _exts;

    /// <summary>What it shows; none while it is disposed.</summary>
    public FestivalEntity Entity { get; private set; } = null!;

    /// <summary>The screen or popup around it.</summary>
    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    public void Initialize(FestivalEntity entity, ICanvasVisual canvasVisual)
    {
        (Entity, CanvasVisual) = (entity, canvasVisual);
        (_exts ??= CreateExts()).Initialize();
    }

    public void Dispose()
    {
        _exts?.Dispose();
        (Entity, CanvasVisual) = (null!, null!);
    }

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => (_exts ??= CreateExts()).TryGetExt(out ext);

    private ExtController<FestivalEntityViewExt> CreateExts()
    {
        var exts = new ExtController<FestivalEntityViewExt>(ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        exts.AddExts(_exts1);
        exts.AddExts(_exts2);
        exts.AddExts(_exts3);
        exts.Create();
        return exts;
    }
}

/// <summary>Shows one side of a festival.</summary>
public abstract class FestivalEntityViewExt : OwnedPart<FestivalEntityView>
{
    public FestivalEntityView View => Owner;

    protected FestivalEntity Entity => View.Entity;
}
