using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// The screen with the counters of the player's money, which screens and popups share. It lies above whichever of them wants
/// it.
/// </summary>
public sealed class CommonUniversalScreen : ScreenBase
{
    /// <summary>The counters and other things on the screen that lies above all others and is shared by them.</summary>
    [Authored] private List<CommonUniversalScreenExt> _universalExts = [];

    public ExtController<CommonUniversalScreenExt> UniversalExts { get; private set; } = null!;

    public override void Create()
    {
        base.Create();
        UniversalExts = ExtController.Of<CommonUniversalScreenExt, CommonUniversalScreen>(this);
        UniversalExts.AddExts(_universalExts);
        UniversalExts.Create();
    }

    protected override void ShowImpl() => UniversalExts.Initialize();

    protected override void HideImpl() => UniversalExts.Dispose();
}

public sealed class CommonUniversalScreenShowData : ScreenShowInfo;

/// <summary>
/// One thing on the shared screen above all others: initialised whenever that screen appears, disposed when it goes.
/// </summary>
public abstract class CommonUniversalScreenExt : OwnedPart<CommonUniversalScreen>
{
    public CommonUniversalScreen UniversalScreen => Owner;
}
