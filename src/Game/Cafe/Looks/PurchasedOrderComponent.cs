using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>Goods in somebody's hand.</summary>
public sealed class PurchasedOrderComponent : Component, ICreatingSkinObject
{
    /// <summary>Plays when the goods that a guest has bought appear on the guest.</summary>
    [Authored] private DynamicUiElementsSequence? _animation;

    public void Initialize() => _animation?.AnimateShow();

    public void Dispose() => _animation?.Close();
}
