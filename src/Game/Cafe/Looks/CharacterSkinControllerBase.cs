namespace Farmstead.Cafe;

/// <summary>Dresses a figure in one way, and leaves alone clothes that it does not understand.</summary>
public class CharacterSkinControllerBase : Component
{
    /// <summary>The part that does more with every change of the figure's clothes.</summary>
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

    public virtual void SwitchAllActivity(bool isActive) { }
}

/// <summary>What else a figure does when it is dressed.</summary>
public abstract class CharacterSkinControllerImplementationBase : Component
{
    public CharacterSkinControllerBase SkinController { get; internal set; } = null!;

    public virtual void Initialize() { }

    public virtual void Dispose() { }

    public virtual void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther) { }

    public virtual void ClearSkin() { }
}
