namespace Farmstead.Levels;

/// <summary>What the place of the hand is measured from.</summary>
public enum CommonTutorialPositionType
{
    /// <summary>The hand stays where it is.</summary>
    None = 0,

    /// <summary>The hand's place is measured from the lower left corner of the screen.</summary>
    Global = 1,

    /// <summary>The hand's place is measured by its own anchors.</summary>
    Anchored = 2,

    /// <summary>The hand's place is measured from the middle of the popup.</summary>
    Local = 3,
}

/// <summary>
/// One step of a tutorial: where the hand is, and what of the screen stays bright. Whatever is left out is as in the template of
/// the hand or of the popup.
/// </summary>
[Authored]
public sealed class CommonTutorialUiInfo
{
    /// <summary>Points nowhere and covers nothing.</summary>
    public static CommonTutorialUiInfo Empty => new() { IsActive = false };

    /// <summary>The step's name in the statistics.</summary>
    public string AnalyticsName { get; set; } = "";

    public CommonTutorialPositionType PositionType { get; set; } = CommonTutorialPositionType.Global;

    /// <summary>Where the hand points. Most tutorials write it themselves.</summary>
    public Vector3 Position { get; set; }

    /// <summary>How far beside a thing the hand points when it means that thing.</summary>
    public Vector3 PositionOffset { get; set; }

    /// <summary>How far the hand is turned, in degrees.</summary>
    public Vector3? UiElementRotation { get; set; }

    /// <summary>How far the hand itself is held away from the place to which it points.</summary>
    public Vector3? UiElementPosition { get; set; }

    public Vector2? AnchorMin { get; set; }

    public Vector2? AnchorMax { get; set; }

    /// <summary>The popup's place in the drawing order.</summary>
    [Authored(Signed = true)] public int? SortingOrder { get; set; }

    /// <summary>The popup's order among others of the same place: 0 lies behind all, a large number in front.</summary>
    [Authored(Signed = true)] public int? SiblingIndex { get; set; }

    /// <summary>
    /// Whether the step darkens the screen but for the place that the hand points to, which is also all that can be pressed.
    /// </summary>
    public bool? HasMask { get; set; }

    /// <summary>How much stays bright around something in the level.</summary>
    public Vector2? MaskSize { get; set; }

    /// <summary>The shape of what stays bright.</summary>
    public Sprite? MaskSprite { get; set; }

    /// <summary>Whether anything is to be seen at this step.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>The step's own extensions, in place of those that the popup has for all steps.</summary>
    public List<CommonTutorialUiInfoExt> Exts { get; set; } = [];

    /// <summary>Puts the hand and the popup as the step wants them.</summary>
    /// <param name="template">Tells how the hand is where the step says nothing.</param>
    public void Apply(CommonTutorialUiElement element, CommonTutorialUiElement template, CommonTutorialMaskPopup popup)
    {
        var usual = popup.DefaultUiInfo;
        element.Rect.AnchorMin = AnchorMin ?? template.Rect.AnchorMin;
        element.Rect.AnchorMax = AnchorMax ?? template.Rect.AnchorMax;
        Place(element.Rect);
        popup.RefreshMaskPosition();
        element.Content.LocalAngles = UiElementRotation ?? template.Content.LocalAngles;
        element.Content.LocalPosition = UiElementPosition ?? template.Content.LocalPosition;
        popup.SortingOrder = SortingOrder ?? usual.SortingOrder ?? popup.SortingOrder;
        popup.SwitchContent(IsActive);
        if (SiblingIndex is { } place) popup.SetSibling(place);
        var hasMask = HasMask ?? usual.HasMask ?? false;
        popup.SwitchMask(hasMask);
        popup.ShapeMask((hasMask ? MaskSize : null) ?? usual.MaskSize!.Value, (hasMask ? MaskSprite : null) ?? usual.MaskSprite!);
        foreach (var ext in usual.Exts) (Exts.Find(own => own.GetType() == ext.GetType()) ?? ext).Apply(popup);
    }

    private void Place(Rectangle hand)
    {
        var place = Position + PositionOffset;
        switch (PositionType)
        {
            case CommonTutorialPositionType.Global: hand.Position = place; break;
            case CommonTutorialPositionType.Anchored: hand.AnchoredPosition = new Vector2(place.X, place.Y); break;
            case CommonTutorialPositionType.Local: hand.LocalPosition = place; break;
        }
    }
}

/// <summary>A change that one step makes to the popup.</summary>
public abstract class CommonTutorialUiInfoExt
{
    public abstract void Apply(CommonTutorialMaskPopup popup);
}

/// <summary>Gives the dark cover another colour.</summary>
public sealed class MaskColorTutorialUiInfoExt : CommonTutorialUiInfoExt
{
    [Authored] private Color _maskColor;

    public override void Apply(CommonTutorialMaskPopup popup) => popup.MaskBGImage.Color = _maskColor;
}
