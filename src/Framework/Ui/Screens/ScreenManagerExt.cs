using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Adds behaviour to the interface as a whole, for as long as it exists.</summary>
public abstract class ScreenManagerExt : OwnedPart<ScreensManager>
{
    public ScreensManager Manager => Owner;
}
