namespace Farmstead.Ui;

/// <summary>Takes every press while the interface is blocked.</summary>
public sealed class UiBlocker : PopupBase;
