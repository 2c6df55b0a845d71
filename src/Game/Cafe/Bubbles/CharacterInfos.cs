using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A bar that fills with a figure's work.</summary>
public sealed class CharacterProgressInfo : CharacterInfoBase
{
    /// <summary>The part of a figure's progress bar that is moved when the bar is to be elsewhere.</summary>
    [Authored(Own = true)] public Rectangle Root { get; private set; } = null!;

    /// <summary>The image whose fill shows how far the figure's work is done.</summary>
    [Authored] private Image _progressImage = null!;

    protected override void SetIdleProgress(float value) => _progressImage.Amount = value;
}

/// <summary>A bubble with the figure's mood.</summary>
public sealed class ReactionCharacterInfo : CharacterInfoBase
{
    [Authored] private Image _reactionImage = null!;

    public void Setup(CharacterReactionConfig config) => _reactionImage.Sprite = config.GetReaction;
}

/// <summary>What a figure shows when it is pleased, or has waited too long.</summary>
public sealed class CharacterReactionConfig : ConfigAsset
{
    /// <summary>The pictures for a figure's reaction to something, one of which is shown.</summary>
    [Authored] public List<Sprite> Reactions { get; private set; } = [];

    [Authored] public ReactionCharacterInfo InfoPrefab { get; private set; } = null!;

    /// <summary>Seconds for which a figure's reaction is shown in its bubble.</summary>
    [Authored(Needed = true)] public float Duration { get; private set; } = 2;

    /// <summary>Seconds before a waiting figure shows the reaction for the first time.</summary>
    [Authored] public MinMaxFloat StartDelay { get; private set; }

    /// <summary>Seconds between two reactions that a figure shows above its head, after the first one.</summary>
    [Authored] public MinMaxFloat Delay { get; private set; }

    public Sprite? GetReaction => Reactions.GetRandomElement();
}

/// <summary>A bubble for a guest who visits a building, which shows that it is busy there.</summary>
public sealed class CustomerBuildingProgressInfo : CharacterInfoBase
{
    [Authored] private DynamicShowHideUiElementsSequence _buildingAnimation = new();

    /// <param name="callback">Runs at the end of the animation in the bubble of a guest who visits a building.</param>
    public void Setup(Action callback) => _buildingAnimation.Show(callback);

    protected override void OnCreated()
    {
        base.OnCreated();
        _buildingAnimation.Create();
    }

    protected override void DisposeImpl() => _buildingAnimation.Close();
}
