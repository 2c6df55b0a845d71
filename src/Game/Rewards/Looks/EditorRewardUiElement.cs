using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Shows one reward as it looks in some place of the interface, and what its file is called.</summary>
public sealed class EditorRewardUiElement : Component
{
    /// <summary>Gives the view of the reward its room: larger views are made smaller to fit.</summary>
    [Authored] private SceneObject _room = null!;

    [Authored] private TextUniversal _nameText = null!;

    /// <param name="place">The tag of the place in which the reward is shown; without one, the general look.</param>
    public void Show(RewardSO reward, string place)
    {
        _nameText.SetText($"{reward.FileName}\n{place}", false);
        var look = reward.UiInfo(place);
        if (look.UIElement is null || ScreensManager.Instance.CurrentScreen.Value is not { } screen) return;
        var view = PoolUtils.GetFromPool(look.UIElement, _room);
        view.Initialize(new CommonRewardEntity(reward, reward.DefaultValue), screen, look);
        var fit = _room.Rectangle!.Size / view.Root.Size;
        view.Root.AnchoredPosition = Vector2.Zero;
        view.Transform.LocalScale = new Vector3(Math.Min(1, Math.Min(fit.X, fit.Y)));
    }
}
