namespace Farmstead.Cafe;

/// <summary>Puts clothes of one kind on a figure, and leaves alone those of other kinds.</summary>
public class CharacterSkinControllerBase : Component
{
    /// <summary>Does something more whenever the clothes change.</summary>
    [Authored] private CharacterSkinControllerImplementationBase? _implementation;

    public virtual void Initialize()
    {
        if (_implementation is null) return;
        _implementation.SkinController = this;
        _implementation.Initialize();
    }

    public virtual void Dispose() => _implementation?.Dispose();

    public virtual void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther) =>
        _implementation?.SetSkin(skinInfo, shouldDisableOther);

    public virtual void ClearSkin() => _implementation?.ClearSkin();

    /// <summary>Hides all parts of the figure that the clothes can change, or lets them be seen again.</summary>
    public virtual void SwitchAllActivity(bool isActive) { }
}

/// <summary>Something more that happens when a figure is dressed.</summary>
public abstract class CharacterSkinControllerImplementationBase : Component
{
    public CharacterSkinControllerBase SkinController { get; internal set; } = null!;

    public virtual void Initialize() { }

    public virtual void Dispose() { }

    public virtual void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther) { }

    public virtual void ClearSkin() { }
}
