using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Services;

namespace Farmstead.Cafe;

/// <summary>An animal that lives in a level and answers a tap.</summary>
public sealed class Animal : Component, IClickComponent
{
    /// <summary>The animal's name in saves and in the statistics.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored(Own = true)] public Animator? Animator { get; private set; }

    /// <summary>What the animal shows above its head.</summary>
    [Authored] public CharacterInfoController InfoController { get; private set; } = new();

    [Authored(Own = true)] public Skeleton? Skeleton { get; private set; }

    /// <summary>What the animal does, in this order.</summary>
    [Authored] private AnimalExtension[] _extensions = [];

    /// <summary>The level in which the animal lives; none before and after its life.</summary>
    public Level? Level { get; private set; }

    /// <summary>What is saved of the animal, in all levels together.</summary>
    public AnimalSaveData SaveData { get; set; } = null!;

    /// <summary>What is saved of the animal for this level only.</summary>
    public LevelAnimalSaveData LevelSaveData { get; set; } = null!;

    public E? GetExt<E>() where E : class => _extensions.GetTElement<E>();

    public bool TryGetExt<E>([NotNullWhen(true)] out E? ext) where E : class => _extensions.TryGetTElement(out ext);

    public void Initialize(Level level)
    {
        Level = level;
        InfoController.Initialize();
        foreach (var ext in _extensions) ext.Initialize(this);
        Refresh();
        // An animal's extension may have found that the animal is not to be in the level yet, and have taken it out again.
        for (var i = 0; i < _extensions.Length && Level is not null; i++) _extensions[i].PostInitialize();
    }

    /// <summary>Called every second while the animal lives in the level.</summary>
    public void Refresh()
    {
        for (var i = 0; i < _extensions.Length && Level is not null; i++) _extensions[i].Refresh();
    }

    public void ProcessInputClick()
    {
        Refresh();
        for (var i = 0; i < _extensions.Length && Level is not null; i++) _extensions[i].Click();
        Level?.QuestsController.AddProgress<FindAnimalQuestImpl>(1, AnalyticsName);
    }

    /// <summary>Called when the player has fed it, or used it in another way.</summary>
    public void Collect()
    {
        SaveData.LastActivatedDate = CommonDateManager.Instance.Now;
        LevelSaveData.CollectCount++;
        foreach (var ext in _extensions) ext.Collect();
        Refresh();
    }

    /// <summary>Ends what the animal does: taps on it do nothing any more.</summary>
    public void Dispose()
    {
        if (Level is null) return;
        Level = null;
        InfoController.Dispose();
        foreach (var ext in _extensions) ext.Dispose();
    }
}

/// <summary>Something that an animal does.</summary>
public abstract class AnimalExtension : ControllerBase<Animal>
{
    /// <summary>Called when all extensions are there.</summary>
    public virtual void PostInitialize() { }

    public virtual void Click() { }

    public virtual void Collect() { }

    /// <summary>Called every second, and before each tap.</summary>
    public virtual void Refresh() { }
}

/// <summary>
/// Shows over an animal only the bubbles that other parts of the game ask for, such as the one with the food that it wants.
/// </summary>
public sealed class AnimalInfoController : CharacterInfoImpl;
