namespace Farmstead.Rewards;

/// <summary>Follows what comes into a list and leaves it. Emptying the list as a whole is not told.</summary>
public abstract class CommonRewardsListExt
{
    public CommonRewardsList List { get; private set; } = null!;

    public bool IsInitialize { get; private set; }

    public bool IsFullInitialized { get; private set; }

    public void Create(CommonRewardsList list)
    {
        List = list;
        CreateImpl();
    }

    public void Initialize()
    {
        IsInitialize = true;
        InitializeImpl();
        IsFullInitialized = true;
    }

    public void Dispose()
    {
        IsInitialize = false;
        DisposeImpl();
        IsFullInitialized = false;
    }

    public virtual void AddReward(CommonRewardListEntity entity) { }

    public virtual void RemoveReward(CommonRewardListEntity entity) { }

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
