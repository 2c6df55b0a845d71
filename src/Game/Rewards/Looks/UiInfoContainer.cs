using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>
/// Keeps every look that was put together, by the id of the thing that looks like this and the place where it is shown.
/// </summary>
public abstract class UiInfoContainer<T, TSelf> : Singleton<TSelf>
    where T : class, IUiInfo, new()
    where TSelf : UiInfoContainer<T, TSelf>, new()
{
    private readonly Dictionary<(string Id, string Tag), T> _infos = [];

    /// <summary>Finds the look of a thing by its id and a place's tag: always the same object.</summary>
    public T GetInfo(string id, string? tag, UiInfoSetups? setups)
    {
        tag ??= "";
        if (_infos.TryGetValue((id, tag), out var info)) return info;
        info = new T();
        setups?.Setup(info, tag);
        return _infos[(id, tag)] = info;
    }
}

public sealed class RewardUiInfoContainer : UiInfoContainer<RewardUiInfo, RewardUiInfoContainer>;
