using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>An upgrade in the list of those that can be bought.</summary>
public sealed class UpgradeElementView : Component, IFollower
{
    /// <summary>Plays as the row appears and disappears.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHide = new();

    /// <summary>Plays when the upgrade is bought: what it brings takes the place of its price.</summary>
    [Authored] private DynamicUiElementsSequence _boughtAnimation = null!;

    [Authored] private TextUniversal _title = null!;
    [Authored] private TextUniversal _description = null!;

    /// <summary>The button that pays for the upgrade.</summary>
    [Authored] public MultiStateUiController MultiButton { get; private set; } = null!;

    [Authored] private Image? _icon;

    /// <summary>Shows the picture of a bargain.</summary>
    [Authored] private Image? _specialIcon;

    /// <summary>On where the row tells how much the upgrade adds.</summary>
    [Authored] private SwitchableUiElementBase? _valueSwitcher;

    [Authored] private TextUniversal? _valueText;

    /// <summary>Says by how much more the level earns with the upgrade.</summary>
    [Authored] private TextUniversal _gain = null!;

    /// <summary>Holds those words until the upgrade is bought.</summary>
    [Authored] private SceneObject _gainPlate = null!;

    /// <summary>Shows and hides the smaller parts together with the row.</summary>
    [Authored] private ScreenComponentCaller _screenComponentCaller = new();

    [Authored] private List<UpgradeElementViewExt> _exts1 = [];
    [Authored] private List<UpgradeElementViewExt> _exts2 = [];
    [Authored] private List<UpgradeElementViewExt> _exts3 = [];

    private ExtController<UpgradeElementViewExt>? _exts;

    /// <summary>Raised when the player has paid.</summary>
    public event Action<UpgradeElementView>? OnPurchase;

    /// <summary>The upgrade that the row shows; none while it shows nothing.</summary>
    public LevelBoosterInfo? Info { get; private set; }

    public LevelBoostersController? Controller => Info?.UpgradesController;

    public ResourceChangeInfo ChangeInfo => MultiButton.ChangeInfo;

    public void Initialize(LevelBoosterInfo info, ICanvasVisual popup)
    {
        _exts ??= CreateExts();
        Info = info;
        if (_icon is not null) _icon.Sprite = info.Config.Sprite;
        if (_specialIcon is not null) _specialIcon.Sprite = info.Config.SpecialSprite;
        _screenComponentCaller.ShowFor(this, Object, popup);
        info.Config.UpgradeImpl.SetTitle(_title, info);
        info.Config.UpgradeImpl.SetDescription(_description, info);
        _valueSwitcher?.SwitchActivity(info.Config.ShouldShowValueInUi);
        if (info.Config.ShouldShowValueInUi) _valueText?.SetText("+" + info.ImplData.UiValueText, false);
        this.Hear(MultiButton, OnSuccess);
        _exts.Initialize();
        _boughtAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        _gainPlate.Active = false;
        _showHide.Create();
        _showHide.Show();
    }

    /// <summary>Says what the upgrade will bring, unless its station is missing or nothing is sold yet.</summary>
    public void Promise()
    {
        Info!.RefreshGain(Controller!.Main);
        WriteGain();
        _gainPlate.Active = Info.MissingStation.Value is null && Controller.Main.Earnings.InMinuteNow > 0;
    }

    /// <summary>Adds to the description what helps to weigh this answer of a question against the others.</summary>
    public void Weigh() =>
        _description.SetText("{0} ({1})", _description.Text, Info!.Config.UpgradeImpl.FindWeight(Controller!.Main, Info.ImplData));

    /// <summary>Lets the player see that it is bought, and what it brings.</summary>
    public void ShowBought()
    {
        // What was promised stays: a minute later, it would be a little more or less.
        if (!_gainPlate.Active) WriteGain();
        _gainPlate.Active = false;
        _boughtAnimation.AnimateShow();
    }

    /// <summary>Clears the row and all that listens to it, so that it can show another upgrade.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        _exts!.Dispose();
        _showHide.Close();
        Info = null;
        OnPurchase = null;
    }

    /// <summary>Chooses how the upgrade is paid.</summary>
    public void SetupSpend(MultiButtonStateInfo stateInfo)
    {
        stateInfo.InitializeSelfState(MultiButton);
        stateInfo.ActivateSelfState(MultiButton);
    }

    private ExtController<UpgradeElementViewExt> CreateExts()
    {
        var exts = ExtController.Of<UpgradeElementViewExt, UpgradeElementView>(this);
        exts.AddExts(_exts1);
        exts.AddExts(_exts2);
        exts.AddExts(_exts3);
        exts.Create();
        return exts;
    }

    private void WriteGain()
    {
        if (Info!.Gain < UpgradeImpl.LeastGain) _gain.SetText("gain_little", true);
        else _gain.SetText("+{0}%", 5 * Math.Round(Info.Gain * 20));
    }

    private void OnSuccess() => OnPurchase?.Invoke(this);
}
