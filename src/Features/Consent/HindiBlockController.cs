using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>
/// The question in Hindi for a font of the old kind, whose code has no Latin letters: the company's name stands in a text of its
/// own, among the words or, when it is long, in a line between them.
/// </summary>
public sealed class HindiBlockController : Component
{
    private const int LongName = 12;

    [Authored] private SceneObject _shortCompanyNameBlock = null!;
    [Authored] private SceneObject _longCompanyNameBlock = null!;
    [Authored] private TextUniversal _shortCompanyNameTextView = null!;
    [Authored] private TextUniversal _longCompanyNameTextView = null!;

    public void SetCompanyName(string companyName)
    {
        var isLong = companyName.Length >= LongName;
        (_shortCompanyNameBlock.Active, _longCompanyNameBlock.Active) = (!isLong, isLong);
        (isLong ? _longCompanyNameTextView : _shortCompanyNameTextView).SetText(companyName, false);
    }
}

/// <summary>Puts a text that is written in Hindi into the code of the publisher's old font.</summary>
public sealed class HindiGlyph : Component
{
    [Authored(Own = true)] private TextUniversal _hindiText = null!;

    protected override void OnStarted() => _hindiText.SetForeignText(
        UnicodeToKruti.Convert(_hindiText.Text), "hi", UserConsentManager.Instance.Localization.Current.OldFont);
}
