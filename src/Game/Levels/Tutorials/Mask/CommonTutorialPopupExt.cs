using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Adds something to the popup of tutorials for as long as its hand points.</summary>
public abstract class CommonTutorialPopupExt : OwnedPart<CommonTutorialMaskPopup>
{
    public CommonTutorialMaskPopup Popup => Owner;

    /// <summary>Called in each frame with the step for which the hand points, since what it points to may move.</summary>
    public abstract void RefreshInfo(CommonTutorialUiInfo info);
}
