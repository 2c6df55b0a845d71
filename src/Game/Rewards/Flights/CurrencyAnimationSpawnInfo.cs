namespace Farmstead.Rewards;

/// <summary>Places of the screen where rewards that fly to a counter are made.</summary>
public enum CurrencyAnimationSpawnType
{
    Default = 0,
    AnchoredCenter = 1,
    AnchoredBottomLeft = 2,
    AnchoredTopRight = 3,
}

/// <summary>A request to let a reward fly to its counter. It is copied wherever it is handed on.</summary>
public record struct CurrencyAnimationSpawnInfo
{
    public static readonly CurrencyAnimationSpawnInfo Default = new(Vector3.Zero, null);

    public CurrencyAnimationSpawnInfo(Vector3 spawnPosition, CommonRewardEntity? rewardEntity)
    {
        SpawnPosition = spawnPosition;
        RewardEntity = rewardEntity;
    }

    /// <summary>
    /// The point where the reward's flight starts: a place of the interface's world, unless one of the flags says otherwise.
    /// </summary>
    public Vector3 SpawnPosition { get; set; }

    /// <summary>The reward that flies, and how much of it.</summary>
    public CommonRewardEntity? RewardEntity { get; set; }

    /// <summary>
    /// The object in which the pieces of a flying reward are made, unless the <see cref="SpawnType"/> names another one.
    /// </summary>
    public SceneObject? SpawnRoot { get; set; }

    public CurrencyAnimationSpawnType SpawnType { get; set; }

    /// <summary>Called for every piece that lands.</summary>
    public Action<CurrencyAnimationUiElement>? CollideCallback { get; set; }

    /// <summary>Called once, when the last piece has landed.</summary>
    public Action? AnimationCallback { get; set; }

    /// <summary>Called once, when the first piece lands.</summary>
    public Action? FirstCollideCallback { get; set; }

    /// <summary>Which of the counter's animations lets the reward fly; left out, the usual one.</summary>
    public string ControllerKey { get; set; } = "";

    /// <summary>
    /// Whether the start of the reward's flight is counted from the anchors of the flying piece, not from the screen.
    /// </summary>
    public bool IsAnchoredPosition { get; set; }

    /// <summary>Whether the start of the reward's flight is a place of the level.</summary>
    public bool IsGamePosition { get; set; }

    /// <summary>Whether the number of flying pieces comes from the request, or, when that is 0, from the amount.</summary>
    public bool ShouldOverrideSpawnCount { get; set; } = true;

    public int OverridenSpawnCount { get; set; }

    public bool ShouldOverrideTargetPosition { get; set; }

    public Vector3 OverridenTargetPosition { get; set; }

    /// <summary>
    /// Whether the player cannot press anything until all pieces of a flying reward have landed at the counter.
    /// </summary>
    public bool ShouldBlockUi { get; set; }

    public bool ShouldUseSpawnZPosition { get; set; }

    public void SetPosition(Vector3 position) => SpawnPosition = position;

    /// <summary>Puts a flying piece where the reward's flight starts.</summary>
    public readonly void Place(Transform flying)
    {
        if (IsAnchoredPosition && flying is Rectangle rectangle)
            rectangle.AnchoredPosition = new Vector2(SpawnPosition.X, SpawnPosition.Y);
        else flying.Position = SpawnPosition;
        if (!ShouldUseSpawnZPosition) flying.LocalPosition = flying.LocalPosition with { Z = 0 };
    }

    public void InvokeFirstCollideCallback()
    {
        var callback = FirstCollideCallback;
        FirstCollideCallback = null;
        callback?.Invoke();
    }

    public void InvokeAnimationCallback()
    {
        var callback = AnimationCallback;
        AnimationCallback = null;
        callback?.Invoke();
    }

    /// <summary>Calls back as if all pieces of the flying reward had landed.</summary>
    public void InvokeFullCallback()
    {
        InvokeFirstCollideCallback();
        InvokeAnimationCallback();
    }
}
