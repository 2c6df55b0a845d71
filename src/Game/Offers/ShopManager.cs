using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>Knows what the shop sells. It is not open yet.</summary>
public sealed class ShopManager : Singleton<ShopManager>;
