using System.Collections;
using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Lets guests come, one after the other, until there are as many as the level can have.</summary>
public sealed class CustomerDirector : LevelCharactersDirector
{
    public const string ControllerKey = "Controller";

    /// <summary>Seconds from one guest to the next.</summary>
    [Authored] private float _delayBetweenSpawn = 1;

    /// <summary>
    /// Seconds for which the place of a guest stays free until the next one comes. Below zero the next guest sets out at once.
    /// </summary>
    [Authored] private MinMaxFloat _pause;

    /// <summary>Whether guests come together: the next ones when all before them have what they want.</summary>
    [Authored] private bool _isGroup;

    /// <summary>Guests of the last group who may still be there when the next group comes.</summary>
    [Authored] private int _stragglers;

    /// <summary>The ferry that brings the guests: it is told "Come", and they get off when it has landed.</summary>
    [Authored] private Animator? _ferry;

    /// <summary>Seconds from the word "Come" until the ferry has landed.</summary>
    [Authored] private float _landing = 6;

    /// <summary>How many guests may come in addition to those that the groups of guests ask for.</summary>
    [Authored] public int StartMaxCount { get; private set; }

    /// <summary>Whether more guests count for the goal to invite some.</summary>
    [Authored] public bool IsInInviteQuest { get; private set; }

    private readonly IntValuesList _currentMaxCount = new();
    private Routine? _spawnCoroutine;

    public event Action? OnMaxChanged;

    /// <summary>The number of guests who may be in the level at once.</summary>
    public int CurrentMaxCount => _currentMaxCount.Sum;

    /// <summary>How many more guests there may be than when the level was new.</summary>
    public int InvitedCount =>
        CurrentMaxCount - StartMaxCount - CustomerContainers.Sum(static container => container.StartTargetCount);

    private IEnumerable<CustomerContainer> CustomerContainers => Container.ContainersEnumerable<CustomerContainer>();

    public void AddMaxCustomer(int count) => _currentMaxCount.AddValue(ControllerKey, count);

    /// <summary>Lets guests come if some are missing.</summary>
    public void TrySpawn()
    {
        if (_isGroup && Container.Count > _stragglers) return;
        // The routine that brings guests takes its first step inside the call and may be over when it returns.
        if (_spawnCoroutine is not { IsDone: false }) _spawnCoroutine = StartRoutine(SpawnRoutine());
    }

    protected override void PreInitializeImpl() => _currentMaxCount.SetValue(ControllerKey, StartMaxCount);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var container in CustomerContainers)
        {
            container.OnTargetValueChanged += OnTargetChanged;
            this.AtEnd(() => container.OnTargetValueChanged -= OnTargetChanged);
            OnTargetChanged(container, container.TargetCount);
        }
        this.Follow(_currentMaxCount, OnMaxRefreshed);
    }

    protected override void DisposeImpl()
    {
        _spawnCoroutine?.Stop();
        _spawnCoroutine = null;
    }

    protected override void ContainerOnOnPostInitCharacter(Character character)
    {
        if (character.Impl is CustomerImpl customer) customer.OnFinishOrder += TrySpawn;
    }

    protected override void ContainerOnOnDisposeCharacter(Character character)
    {
        if (character.Impl is CustomerImpl customer) customer.OnFinishOrder -= TrySpawn;
    }

    private IEnumerator SpawnRoutine()
    {
        // The ferry brings new guests only: those who are brought back from a save come without it.
        if (_ferry is not null && CustomerContainers.All(static container => container.IsSpawnWithDelay))
        {
            _ferry.SetTrigger("Come");
            yield return Wait.Seconds(_landing);
        }
        while (Container.Count < CurrentMaxCount || CustomerContainers.Any(static container => !container.IsSpawnWithDelay))
        {
            if (_pause.Max > 0 && _pause.RandomValue is > 0 and var pause) yield return Wait.Seconds(pause);
            var container = CharactersContainerUtils.GetFreeCustomerContainer(Container);
            container?.CreateCharacter(new ContainerCreateInfo(container.SpawnPoint));
            if (container is not { IsSpawnWithDelay: false }) yield return Wait.Seconds(_delayBetweenSpawn);
        }
    }

    private void OnTargetChanged(CustomerContainer container, int count) => _currentMaxCount.SetValue(container.Id, count);

    private void OnMaxRefreshed()
    {
        TrySpawn();
        OnMaxChanged?.Invoke();
    }
}
