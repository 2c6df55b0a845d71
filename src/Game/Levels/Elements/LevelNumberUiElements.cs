using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Writes the number of a level.</summary>
public abstract class LevelNumberUiElementBase : Component, IScreenComponent
{
    /// <summary>Where the level's number is written; left out, the text on this same object.</summary>
    [Authored(Own = true)] private TextUniversal _levelText = null!;

    /// <summary>Added to the written level number: levels are counted from 0, players count from 1.</summary>
    [Authored(Signed = true)] private int _offset = 1;

    [Authored] private bool _useCustomFormat;

    /// <summary>
    /// The text around the level's number in place of the one that all screens share, with {0} for the number.
    /// </summary>
    [Authored(Text = true, Optional = true)] private string _customFormat = "";

    public ICanvasVisual VisualRoot { get; set; } = null!;

    protected abstract int Index { get; }

    public void Show() => _levelText.SetText(
        _useCustomFormat ? _customFormat : ConfigCacheManager.Instance.TextsSettings?.LevelFormat ?? "{0}", Index + _offset);
}

/// <summary>Writes the number of the level after all that the player has completed.</summary>
public sealed class CompletedLevelsNumberUiElement : LevelNumberUiElementBase
{
    protected override int Index => LevelsManager.Instance.Provider.Save.CompletedLevelsCount.Value;
}

/// <summary>Writes the number of the level that is played.</summary>
public sealed class LevelIndexUiElement : LevelNumberUiElementBase
{
    protected override int Index => LevelsManager.Instance.Provider.CurrentLevel?.LevelIndex ?? 0;
}
