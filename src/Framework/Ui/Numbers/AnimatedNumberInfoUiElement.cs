using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// A number that rises and fades where something was earned or lost. It comes from a pool and goes back by itself.
/// </summary>
public class AnimatedNumberInfoUiElement : Component
{
    [Authored(Own = true)] public TextUniversal Text { get; private set; } = null!;
    [Authored] private string _textFormat = "-{0}";

    /// <summary>Lets a number on the screen rise and fade.</summary>
    [Authored(Own = true)] private DynamicUiElement _dynamicUiElement = null!;

    /// <summary>The pool to which the number goes back when it has faded.</summary>
    [Authored] private PoolType _poolType;

    private Action? _callback;

    /// <summary>Shows a text in the way of an earned or lost number, and lets it rise.</summary>
    /// <param name="callback">Called when the number has faded.</param>
    public void Initialize(string text, Color color, Action? callback = null)
    {
        SetText(text, color);
        Initialize(callback);
    }

    public void Initialize(Action? callback)
    {
        _callback = callback;
        _dynamicUiElement.StartAnimation(AnimationTargetValueType.Start, AnimationTargetValueType.Target, OnFaded);
        InitializeImpl();
    }

    public void SetText(string text) => Text.SetText(_textFormat, text);

    public void SetText(string text, Color color)
    {
        Text.Color = color;
        SetText(text);
    }

    /// <summary>Writes a text in the number's place as it is, without the number's format.</summary>
    public void SetResultText(string text) => Text.SetText(text, true);

    /// <summary>Sets how a rising number is written, from its next text on.</summary>
    public void SetTextFormat(string textFormat) => _textFormat = textFormat;

    /// <summary>Puts the number of what was earned or lost at the place of an object, upright and in its own size.</summary>
    public void SetupForTransform(Transform root)
    {
        Transform.LocalScale = Vector3.One;
        Transform.LocalRotation = Quaternion.Identity;
        Transform.Position = root.Position;
    }

    /// <summary>Takes a rising number away from the screen at once; its callback does not run.</summary>
    public virtual void Dispose()
    {
        _dynamicUiElement.StopAnimating(false);
        _callback = null;
        PoolUtils.ReturnObject(this, _poolType);
    }

    protected override void OnCreated() => _dynamicUiElement.Setup();

    protected virtual void InitializeImpl() { }

    private void OnFaded()
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
        Dispose();
    }
}
