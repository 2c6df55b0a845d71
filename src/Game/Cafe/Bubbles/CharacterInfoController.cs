using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Shows one bubble at a time above a figure.</summary>
public class CharacterInfoController
{
    /// <summary>The object below which the bubbles over a figure's head appear.</summary>
    [Authored] public SceneObject? InfoRoot { get; private set; }

    /// <summary>Which bubbles the figure has, and when.</summary>
    [Authored] public CharacterInfoImpl Impl { get; private set; } = new DummyCharacterInfoController();

    private CharacterInfoBase? _mainCurrentInfo;

    public CharacterInfoBase? CurrentInfo
    {
        get => _mainCurrentInfo;
        private set
        {
            _mainCurrentInfo = value;
            if (value is null) InfoCleared();
        }
    }

    public void Initialize()
    {
        _mainCurrentInfo = null;
        Impl.Create(this);
        Impl.Initialize();
    }

    public void Dispose()
    {
        Impl.Dispose();
        HideCurrentForce();
    }

    /// <summary>
    /// Shows a bubble at the figure in place of the current one: a copy of a template, or one of the figure's own.
    /// </summary>
    public T ShowInfo<T>(T template) where T : CharacterInfoBase
    {
        var info = template;
        if (template.IsPoolable)
        {
            info = PoolUtils.GetFromPool(template, InfoRoot);
            info.Transform.LocalScale = Vector3.One;
        }
        // The present bubble above the figure is replaced, not cleared first: nobody may put another one in between.
        var old = _mainCurrentInfo;
        _mainCurrentInfo = info;
        old?.Hide(old.Dispose, isForce: true);
        info.SwitchActivity(true);
        info.Initialize();
        return info;
    }

    /// <param name="callback">Runs when no bubble is shown above the figure any more; at once when none was.</param>
    public void HideCurrentInfo(bool isForce, Action? callback)
    {
        if (CurrentInfo is not { } info)
        {
            callback?.Invoke();
            return;
        }
        HideInfo(info, isForce, () =>
        {
            info.Dispose();
            // Another bubble may have taken the place of this one meanwhile.
            if (CurrentInfo == info) CurrentInfo = null;
            callback?.Invoke();
        });
    }

    public void HideCurrentForce() => HideCurrentInfo(true, null);

    public void HideCurrentAnimated(Action? callback) => HideCurrentInfo(false, callback);

    public void HideCurrentAnimatedSilent() => HideCurrentInfo(false, null);

    public void HideInfo(CharacterInfoBase? info, bool isForce, Action? callback)
    {
        if (info is null) callback?.Invoke();
        else info.Hide(callback, isForce);
    }

    protected virtual void InfoCleared() => Impl.InfoCleared();
}

/// <summary>Decides which bubbles a figure of one kind shows.</summary>
public abstract class CharacterInfoImpl : OwnedPart<CharacterInfoController>
{
    public CharacterInfoController Controller => Owner;

    /// <summary>Called when no bubble is shown any more.</summary>
    public virtual void InfoCleared() { }
}

/// <summary>Stands in for the speech bubbles of figures that have none.</summary>
public sealed class DummyCharacterInfoController : CharacterInfoImpl;
