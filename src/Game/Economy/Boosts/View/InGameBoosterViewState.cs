using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>The button of one way to add time to the boost. It is there while that way is open.</summary>
public sealed class InGameBoosterViewState : Component
{
    [Authored] public EntityType EntityType { get; private set; }

    /// <summary>On while this way to have the boost is open.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    /// <summary>What the boost's button shows in this state, and what a press does.</summary>
    [Authored] private List<InGameViewStateExt> _exts = [];

    public ExtController<InGameViewStateExt> Exts { get; private set; } = null!;

    public InGameBoosterView Button { get; private set; } = null!;

    /// <summary>The way that the button offers; none while it is in another state.</summary>
    public InGameBoosterEntity? Entity { get; private set; }

    public void Create(InGameBoosterView view)
    {
        Button = view;
        Exts = ExtController.Of<InGameViewStateExt, InGameBoosterViewState>(this);
        Exts.AddExts(_exts);
        Exts.Create();
        _switcher.SwitchActivity(false);
    }

    public void Initialize(InGameBoosterEntity entity)
    {
        _switcher.SwitchActivity(true);
        Entity = entity;
        Exts.Initialize();
    }

    public void Dispose()
    {
        Exts.Dispose();
        Entity = null;
        _switcher.SwitchActivity(false);
    }
}
