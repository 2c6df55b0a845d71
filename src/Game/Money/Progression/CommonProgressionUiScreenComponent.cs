using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>What a window is opened with when it shall show a bar of experience.</summary>
public interface IProgressionScreenShowInfo
{
    CommonProgressionController ProgressionController { get; }
}

/// <summary>A bar that shows whatever experience its window was opened for.</summary>
public sealed class CommonProgressionUiScreenComponent : CommonProgressionUiControllerBase, IScreenComponent
{
    public void Show()
    {
        if (VisualRoot.ShowData is IProgressionScreenShowInfo info) Initialize(info.ProgressionController, VisualRoot);
    }

    public void Hide() => Dispose();
}
