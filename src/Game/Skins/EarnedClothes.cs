using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Tasks;

namespace Farmstead.Skins;

/// <summary>Gives clothes to a player who has done often enough the deeds that they are a reward for.</summary>
public sealed class EarnedClothes : Singleton<EarnedClothes>, ITasksManager
{
    private EarnedPiece[] _pieces = [];

    public IReadOnlyList<ITaskEntity> GetTasks => _pieces;

    public override void Initialize()
    {
        _pieces = [.. LocalSkinsHandler.Instance.Handlers.SelectMany(static store => store.AvailableSkinsRewards.Values)
            .Select(static reward => (Reward: reward, Way: reward.SkinConfigExts.GetTElement<FilledProgressSkinConfigExt>()))
            .Where(static piece => piece.Way is not null).Select(static piece => new EarnedPiece(piece.Reward, piece.Way!))];
        TasksManager.Instance.TryAdd(this);
    }
}
