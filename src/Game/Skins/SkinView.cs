using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows something to wear. What it shows of it is up to its extensions.</summary>
public sealed class SkinView : Component
{
    [Authored] private List<SkinViewExt> _exts = [];

    private ExtController<SkinViewExt>? _currentExts;

    /// <summary>Only while it is initialised, as is the screen.</summary>
    public SkinRewardEntity Entity { get; private set; } = null!;

    /// <summary>The screen or popup that it is part of.</summary>
    public ICanvasVisual VisualRoot { get; private set; } = null!;

    public void Initialize(SkinRewardEntity entity, ICanvasVisual visualRoot)
    {
        VisualRoot = visualRoot;
        if (_currentExts is null)
        {
            _currentExts = new ExtController<SkinViewExt>(ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
            _currentExts.AddExts(_exts);
            _currentExts.Create();
        }
        SetEntity(entity);
        _currentExts.Initialize();
    }

    /// <summary>Shows another piece from now on.</summary>
    public void SetEntity(SkinRewardEntity entity)
    {
        Entity = entity;
        foreach (var ext in _exts) ext.SetNewEntity(entity);
    }

    public void Dispose() => _currentExts?.Dispose();
}

/// <summary>Shows one side of something to wear.</summary>
public abstract class SkinViewExt : OwnedPart<SkinView>
{
    public SkinView SkinElement => Owner;

    public virtual void SetNewEntity(SkinRewardEntity entity) { }
}

/// <summary>Its picture.</summary>
public sealed class ImageSkinUiElementExt : SkinViewExt
{
    [Authored] private Image _skinImage = null!;

    /// <summary>Which of its pictures.</summary>
    [Authored] private string _infoTag = "";

    public override void SetNewEntity(SkinRewardEntity entity) => _skinImage.Sprite = entity.Reward.UiInfo(_infoTag).Sprite;
}
