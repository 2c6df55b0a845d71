using Farmstead.Services;

namespace Farmstead.Cards;

/// <summary>Keeps the player's barn cards. There are none yet.</summary>
public sealed class BarnCardsManager : Singleton<BarnCardsManager>;
