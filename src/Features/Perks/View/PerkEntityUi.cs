using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Perks;

/// <summary>The parts of a talent that are seen wherever it is shown.</summary>
[Authored]
public sealed class PerkEntityUi : IFollower
{
    [Authored] private Image? _image;

    /// <summary>The cloth below the talent's picture.</summary>
    [Authored] private Image? _cloth;

    [Authored] private PerkCloth _cut;

    /// <summary>Whether the talent's picture is shown so large that it needs finer lines.</summary>
    [Authored] private bool _isLarge;

    [Authored] private TextUniversal? _perkName;
    [Authored] private TextUniversal? _levelText;

    /// <summary>The text of the talent's level, with {0} for this level, and {1} for the next one.</summary>
    [Authored(Text = true)] private string _levelTextFormat = "{0}";

    /// <summary>The text of the talent at its last level; left out, the text is the same as on other levels.</summary>
    [Authored(Text = true, Optional = true)] private string? _maxLevelTextFormat;

    /// <summary>What is shown when there is nothing left to practise of the talent.</summary>
    [Authored] private SwitchableUiElementBase? _maxSwitcher;

    /// <summary>One mark for each level that a talent can have; those that Robin has reached are on.</summary>
    [Authored] private List<SwitchableUiElementBase> _marks = [];

    /// <summary>Raised when the talent has changed.</summary>
    public event Action<PerkEntity>? OnRefreshed;

    /// <summary>The talent that is shown; none while the view is empty.</summary>
    public PerkEntity? Entity { get; private set; }

    public void Initialize(PerkEntity perk)
    {
        Entity = perk;
        if (_image is not null) _image.Sprite = _isLarge ? perk.Config.LargeSprite : perk.Config.Sprite;
        if (_cloth is not null) _cloth.Sprite = perk.Config.FindCloth(_cut);
        _perkName?.SetText(perk.Config.Name, true);
        this.Follow(perk.CurrentLevel, RefreshLevel);
        this.Hear(perk.IsMax, RefreshMax);
        this.Follow(perk.State, RefreshMax);
    }

    public void Dispose()
    {
        this.StopFollowing();
        Entity = null;
    }

    private void RefreshLevel(int level)
    {
        var perk = Entity!;
        _levelText?.SetText(perk.IsMax.Value ? _maxLevelTextFormat ?? _levelTextFormat : _levelTextFormat, level + 1, level + 2);
        for (var i = 0; i < _marks.Count; i++)
        {
            _marks[i].Object.Active = i <= perk.MaxLvl;
            _marks[i].SwitchActivity(perk.IsOwned && i <= level);
        }
        OnRefreshed?.Invoke(perk);
    }

    private void RefreshMax() => _maxSwitcher?.SwitchActivity(Entity!.IsOwned && Entity.IsMax.Value);
}
