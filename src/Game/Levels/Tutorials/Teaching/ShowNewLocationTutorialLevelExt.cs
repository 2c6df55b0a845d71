using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows where the way to a new location begins.</summary>
public sealed class ShowNewLocationTutorialLevelExt : LocalTutorialExt
{
    private ButtonBase? _locationButton;

    protected override void ClearData()
    {
        base.ClearData();
        _locationButton = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _locationButton = MainScreen?.GetExt<LocationButtonLevelScreenExt>()?.LocationButton;
        if (_locationButton is not { } button) return;
        button.OnClickedEvent += CompleteAndHide;
        this.AtEnd(() => button.OnClickedEvent -= CompleteAndHide);
    }

    protected override void CalculateStep()
    {
        base.CalculateStep();
        SetStep(0);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        base.RefreshTutorialInfoImpl();
        if (_locationButton is not null) PointAtWidget(0, _locationButton);
    }
}
