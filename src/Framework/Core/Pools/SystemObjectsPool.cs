using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Keeps ready objects that belong to no scene, to be used again; the one that came back last is used first.</summary>
public sealed class SystemObjectsPool<T> : Singleton<SystemObjectsPool<T>> where T : IPoolEntity, new()
{
    private readonly Stack<T> _objectPool = [];

    /// <summary>How many objects the pool had to make anew, because none waited there to be used again.</summary>
    public int Created { get; private set; }

    public T GetObject()
    {
        if (!_objectPool.TryPop(out var item))
        {
            item = new T();
            Created++;
        }
        item.SwitchPoolObjectActivity(true);
        return item;
    }

    public void ReturnObject(T item)
    {
        item.SwitchPoolObjectActivity(false);
        _objectPool.Push(item);
    }
}
