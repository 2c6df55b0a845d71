using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Leads from a button of the main screen to the first gift in the window that it opens.</summary>
public abstract class FirstGiftTutorialExt<TButton, [FoundByName("Popups")] TPopup> : LocalTutorialExt
    where TButton : ButtonBase
    where TPopup : PopupBase
{
    public const int OpenPopupStep = 0;
    public const int CollectStep = 1;

    private TPopup? _popup;

    public override int StepsCount => CollectStep + 1;

    protected override bool CanActivate => base.CanActivate && HasGift && Button is not null;

    protected override bool IsAtPlace => IsOpen(typeof(TPopup).Name);

    /// <summary>Whether the window has a free gift for the player.</summary>
    protected abstract bool HasGift { get; }

    private static TButton? Button => MainScreen?.Object.GetFirstBelow<TButton>();

    protected override void ClearData()
    {
        base.ClearData();
        _popup = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _popup = Watch(FindPopup());
    }

    protected override void CalculateStep()
    {
        if (HasGift) SetStep(_popup!.IsActive ? CollectStep : OpenPopupStep);
        else CompleteAndHide();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenPopupStep && Button is { } button) PointAtWidget(Step, button);
        if (Step == CollectStep && FindGift(_popup!) is { } gift) PointAtWidget(Step, gift);
    }

    /// <summary>The window with the gift.</summary>
    protected virtual TPopup FindPopup() => ScreensManager.Instance.GetScreen<TPopup>()!;

    /// <summary>The widget in the window that the player has to press to get the lesson's gift.</summary>
    protected abstract Component? FindGift(TPopup popup);

    /// <summary>Ends the tutorial once the player has the gift and sees the farm again.</summary>
    protected void Finish()
    {
        var popup = _popup;
        CompleteAndHide();
        popup?.ClosePopup();
    }
}
