/*
 * Leads a player who owns no talent through three steps: opening the list, opening a free talent,
 * and pressing its spend button. CalculateStep derives the step afresh from the owned count and
 * the two popups, so closing a window moves the lesson back. RefreshTutorialInfoImpl aims at the
 * widget for that step, using the popups kept by SubscribeShowed and the list entry kept by
 * CalculateStep.
 */
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Perks;

/// <summary>Teaches the player to learn a talent, with one that costs nothing.</summary>
public sealed class PerksTutorialExt : LocalTutorialExt
{
    public const int OpenPerksStep = 0;
    public const int OpenEntityStep = 1;
    public const int BuyEntityStep = 2;

    private PerksPopup? _perksPopup;
    private PerkEntityPopup? _entityPopup;
    private PerkUiElement? _perkElement;

    private static PerksUiButton? Button => MainScreen?.Object.GetFirstBelow<PerksUiButton>();

    public override int StepsCount => BuyEntityStep + 1;

    protected override bool CanActivate => base.CanActivate && Button is not null && PerksManager.Instance.OwnedCount.Value == 0;

    protected override bool IsAtPlace => IsOpen(nameof(PerksPopup));

    protected override void ClearData()
    {
        base.ClearData();
        (_perksPopup, _entityPopup, _perkElement) = (null, null, null);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        (_perksPopup, _entityPopup) = (Watch<PerksPopup>(), Watch<PerkEntityPopup>());
        // A player who has learned one talent needs no lesson about it.
        this.Hear(PerksManager.Instance.OwnedCount, CompleteAndHide);
    }

    /// <summary>
    /// Needs SubscribeShowed to have run, since _perksPopup is read without a null test. An open
    /// talent is judged before the list is searched, so _perkElement is renewed only while no
    /// talent is open; when no entry costs 0, the lesson completes.
    /// </summary>
    protected override void CalculateStep()
    {
        if (PerksManager.Instance.OwnedCount.Value > 0) CompleteAndHide();
        else if (!_perksPopup!.IsActive) SetStep(OpenPerksStep);
        else if (_entityPopup is { IsActive: true, PerkEntity: { } perk })
        {
            if (IsFree(perk)) SetStep(BuyEntityStep);
            // The talent whose window is open costs something: the hand leads back to the list, to a free one.
            else _entityPopup.ClosePopup();
        }
        else if ((_perkElement = _perksPopup.UIElements.FirstOrDefault(IsFree)) is not null) SetStep(OpenEntityStep);
        else CompleteAndHide();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenPerksStep && Button is { } button) PointAtWidget(Step, button);
        if (Step == OpenEntityStep && _perkElement is not null) PointAtWidget(Step, _perkElement);
        // Visual is null when the popup has no picture for the talent's state, and then nothing is
        // pointed at.
        if (Step == BuyEntityStep && _entityPopup!.Visual is { } visual) PointAtWidget(Step, visual.SpendButton);
    }

    private static bool IsFree(PerkUiElement element) => IsFree(element.Entity);

    private static bool IsFree(PerkEntity perk) => MathUtils.IsEquals(perk.Config.BuySpendInfo.Value, 0);
}
