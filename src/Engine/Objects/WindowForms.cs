namespace Farmstead.Engine;

/// <summary>
/// Gives an object and its components other values while the window is wide. The reader of templates adds it where a template
/// says so. What is open when the window changes its shape takes the other values at once.
/// </summary>
internal sealed class WindowForms : Component
{
    /// <summary>The key that switches a component on or off, which no field stands for.</summary>
    public const string EnabledKey = "enabled";

    [Authored] private ObjectForm _narrow;
    [Authored] private ObjectForm _wide;
    [Authored] private List<FieldForms> _fields = [];

    /// <summary>Sets how the object itself lies in narrow and in wide windows.</summary>
    public void Place(in ObjectForm narrow, in ObjectForm wide) => (_narrow, _wide) = (narrow, wide);

    public void Add(Component component, string key, object? narrow, object? wide) =>
        _fields.Add(new FieldForms(component, key, narrow, wide));

    /// <summary>Gives everything below some objects the values that fit the window.</summary>
    /// <param name="areNew">The objects have not begun to live, so that nobody hears of the change.</param>
    public static void Fit(IEnumerable<SceneObject> roots, bool areNew)
    {
        var all = new List<WindowForms>();
        foreach (var root in roots) root.GetBelow(all, includeInactive: true);
        foreach (var forms in all) forms.Fit(areNew);
        // Whoever is told finds everything else changed, too.
        foreach (var forms in all)
            foreach (var component in forms.FindChanged())
                if (component.State != LifecycleState.None) Lifecycle.Guard(component, static changed => changed.OnFormChanged());
    }

    /// <summary>Gives the object the values that fit the window.</summary>
    /// <param name="isNew">The object has not begun to live: nobody is told that it is switched on or off.</param>
    public void Fit(bool isNew)
    {
        var isWide = Screen.IsWide;
        if (isWide) _wide.ApplyTo(Object, _narrow, isNew);
        else _narrow.ApplyTo(Object, _wide, isNew);
        for (var i = 0; i < _fields.Count; i++)
        {
            var (component, key, narrow, wide) = _fields[i];
            if (key != EnabledKey)
            {
                _fields[i] = _fields[i].Fit(isWide, isNew);
                continue;
            }
            var isOn = (bool)(isWide ? wide : narrow)!;
            if (isNew) component.SetEnabledSilently(isOn);
            else
            {
                component.Enabled = isOn;
                if (component is ISelfSizing fitter && !component.Enabled) TakeBackSize(fitter, isWide ? _wide : _narrow);
            }
        }
        foreach (var component in FindChanged()) (component as ILoaded)?.OnLoaded();
    }

    /// <summary>What has fitted the object to its content only in the other form leaves it in that size.</summary>
    private void TakeBackSize(ISelfSizing fitter, in ObjectForm own)
    {
        var size = Object.Rectangle!.SizeDelta;
        for (var axis = 0; axis < 2; axis++)
            if (fitter.GetOwnSize(axis) >= 0) size[axis] = own.SizeDelta[axis];
        Object.Rectangle.SizeDelta = size;
    }

    private IEnumerable<Component> FindChanged() => _fields.Select(static field => field.Component).Distinct();
}

/// <summary>A field of a component with its values in narrow and in wide windows.</summary>
[Authored]
internal record struct FieldForms(Component Component, string Key, object? Narrow, object? Wide)
{
    /// <summary>Gives the field the value that fits the window.</summary>
    /// <returns>The two values as they are kept for the next change.</returns>
    public readonly FieldForms Fit(bool isWide, bool isNew)
    {
        var field = AuthoredType.Of(Component.GetType()).Find(Key)!;
        var (before, after) = isWide ? (Narrow, Wide) : (Wide, Narrow);
        var now = field.Get(Component);
        // Until the first change the component has one of the two values itself, and takes it along into the other form.
        if (!isNew && ReferenceEquals(now, before)) before = Copier.CopyValues(before);
        field.Set(Component, isNew ? after : FormChange.Apply(now, before, after));
        return isWide ? this with { Narrow = before } : this with { Wide = before };
    }
}

/// <summary>How an object lies in windows of one form.</summary>
/// <param name="Active">Whether the object is there until somebody switches it; none where no form says that for itself.</param>
[Authored]
internal record struct ObjectForm(
    bool? Active, Vector3 Position, Vector3 Scale, Quaternion Rotation, Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot,
    Vector2 SizeDelta)
{
    /// <param name="hasOwnActivity">Whether the files say for one form alone whether the object is there.</param>
    public static ObjectForm Of(SceneObject made, bool hasOwnActivity)
    {
        bool? isActive = hasOwnActivity ? made.Active : null;
        var place = made.Transform;
        return made.Rectangle is not { } area
            ? new ObjectForm(isActive, place.LocalPosition, place.LocalScale, place.LocalRotation, default, default, default, default)
            : new ObjectForm(
                isActive, new Vector3(area.AnchoredPosition, 0), area.LocalScale, area.LocalRotation,
                area.AnchorMin, area.AnchorMax, area.Pivot, area.SizeDelta);
    }

    /// <summary>
    /// Switches the object as the form says. Of how it lies, it only changes what differs in the two forms: all else belongs to
    /// whoever moves the object in play.
    /// </summary>
    public readonly void ApplyTo(SceneObject target, in ObjectForm other, bool isNew)
    {
        // Also where both forms say the same: a switch may work in one of them alone, and would leave the object behind as it was.
        if (Active is { } isActive)
        {
            if (isNew) target.SetActiveSilently(isActive);
            else target.Active = isActive;
        }
        if (Scale != other.Scale) target.Transform.LocalScale = Scale;
        if (Rotation != other.Rotation) target.Transform.LocalRotation = Rotation;
        if (target.Rectangle is { } area)
        {
            if ((AnchorMin, AnchorMax, Pivot, SizeDelta, Position)
                == (other.AnchorMin, other.AnchorMax, other.Pivot, other.SizeDelta, other.Position)) return;
            (area.AnchorMin, area.AnchorMax, area.Pivot) = (AnchorMin, AnchorMax, Pivot);
            area.SizeDelta = SizeDelta;
            area.AnchoredPosition = new Vector2(Position.X, Position.Y);
        }
        else if (Position != other.Position) target.Transform.LocalPosition = Position;
    }
}
