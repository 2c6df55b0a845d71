using Farmstead.Ui;

namespace Farmstead.Tasks;

public sealed class TaskInfoShowInfo : PopupShowInfo
{
    /// <summary>The key of the text in which a popup says how something is done.</summary>
    public required string Info { get; init; }

    /// <summary>Numbers and names that are filled into the words of the popup.</summary>
    public object[] Values { get; init; } = [];
}

/// <summary>A popup that says how something is done, and goes by itself.</summary>
public sealed class TaskInfoPopup : PopupBase
{
    [Authored] private TextUniversal _infoText = null!;

    /// <summary>Lasts as long as the popup's words stay.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _animation = new();

    /// <summary>
    /// Tells the player in a popup how something is done, in place of the words that another popup still says.
    /// </summary>
    /// <param name="values">Are filled into the words.</param>
    public static PopupBase? Tell(string info, params object[] values)
    {
        FallSilent();
        return ScreensManager.Instance.ShowPopup<TaskInfoPopup>(new TaskInfoShowInfo { Info = info, Values = values });
    }

    /// <summary>Closes the popup with words about a task at once, even if the player has not heard them to their end.</summary>
    public static void FallSilent()
    {
        if (ScreensManager.Instance.GetExistedScreen(nameof(TaskInfoPopup)) is TaskInfoPopup popup)
            ScreensManager.Instance.HidePopup(popup, ScreenBaseHideInfo.Force);
    }

    /// <summary>Closes the popup with words about a task if it still says these.</summary>
    public static void FallSilent(string info)
    {
        if (ScreensManager.Instance.GetExistedScreen(nameof(TaskInfoPopup)) is { ShowData: TaskInfoShowInfo said } && said.Info == info)
            FallSilent();
    }

    public override void Create()
    {
        base.Create();
        _animation.Create();
    }

    protected override void ShowImpl()
    {
        if (ShowData is not TaskInfoShowInfo info) return;
        _infoText.SetText(info.Info, info.Values);
        _animation.Show(ClosePopup);
    }

    protected override void HideImpl() => _animation.Close();
}
