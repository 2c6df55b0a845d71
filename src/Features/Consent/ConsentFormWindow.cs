using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>The window that asks for each purpose whether the player's data may serve it.</summary>
public sealed class ConsentFormWindow : ConsentWindow
{
    /// <summary>The names of the purposes, in the order that all services share which ask for consent.</summary>
    [Authored(Text = true)] private List<string> _purposes = [];

    [Authored] private ConsentPurposeRow _rowTemplate = null!;
    [Authored] private SceneObject _rowsRoot = null!;

    /// <summary>The button that agrees to all purposes.</summary>
    [Authored] private Button _allButton = null!;

    /// <summary>The button that agrees to the purposes that are switched on.</summary>
    [Authored] private Button _chosenButton = null!;

    /// <summary>For whoever only wanted to read their earlier answers.</summary>
    [Authored] private Button _closeButton = null!;

    private readonly List<ConsentPurposeRow> _rows = [];

    /// <summary>The player's earlier answers, which stay when the window is closed; none where it must be answered.</summary>
    private string? _earlier;

    /// <summary>A 1 for each purpose that the player agrees to, else a 0.</summary>
    public string Purposes => string.Concat(_rows.Select(static row => row.IsOn ? '1' : '0'));

    /// <param name="purposes">The earlier answers.</param>
    public Task Ask(string purposes)
    {
        for (var i = 0; i < _purposes.Count; i++)
        {
            var row = _rowTemplate.Instantiate(_rowsRoot);
            row.Fill(_purposes[i], i < purposes.Length && purposes[i] == '1');
            _rows.Add(row);
        }
        if (purposes.Length > 0 && ScreensManager.Instance.IsPopupShowed<CommonSettingsPopup>()) _earlier = purposes;
        _closeButton.Object.Active = _earlier is not null;
        return Ask();
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        this.Hear(_allButton, AgreeToAll);
        this.Hear(_chosenButton, Answer);
        this.Hear(_closeButton, KeepEarlier);
    }

    /// <summary>The settings take no back key while they wait for the answers.</summary>
    protected override void OnUpdate()
    {
        if (Input.WentDown(Key.Back)) KeepEarlier();
    }

    private void KeepEarlier()
    {
        if (_earlier is null) return;
        for (var i = 0; i < _rows.Count; i++) _rows[i].Switch(i < _earlier.Length && _earlier[i] == '1');
        _earlier = null;
        Answer();
    }

    private void AgreeToAll()
    {
        foreach (var row in _rows) row.Switch(true);
        Answer();
    }
}

/// <summary>One purpose for which the player's data may serve, with its switch.</summary>
public sealed class ConsentPurposeRow : Component, IScreenComponent, IFollower
{
    [Authored] private TextUniversal _name = null!;
    [Authored] private Button _button = null!;
    [Authored] private SwitchableUiElementBase _switch = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public bool IsOn { get; private set; }

    public void Show() => this.Hear(_button, () => Switch(!IsOn));

    public void Hide() => this.StopFollowing();

    public void Fill(string name, bool isOn)
    {
        _name.SetText(name, true);
        Switch(isOn);
    }

    public void Switch(bool isOn)
    {
        IsOn = isOn;
        _switch.SwitchActivity(isOn);
    }
}

/// <summary>
/// The game's own form for the player's consent, for publishers without a service that asks players. The answers stay on this
/// machine.
/// </summary>
public sealed class OwnConsentForms(ResourceAssetLink template) : IConsentForms
{
    private const string PurposesKey = "IABTCF_PurposeConsents";

    public ConsentStatus Status => Purposes.Length > 0 ? ConsentStatus.Obtained : ConsentStatus.Required;

    public ConsentStatus PrivacyOptions => Purposes.Length > 0 ? ConsentStatus.Required : ConsentStatus.NotRequired;

    public string Purposes => Preferences.GetText(PurposesKey);

    public Task Update() => Task.CompletedTask;

    public Task Load() => Task.CompletedTask;

    public async Task Show()
    {
        var window = template.GetLoadedAssetAs<ConsentFormWindow>()!.Instantiate();
        await window.Ask(Purposes);
        Preferences.Set(PurposesKey, window.Purposes);
    }

    public void Reset() => Preferences.Delete(PurposesKey);
}
