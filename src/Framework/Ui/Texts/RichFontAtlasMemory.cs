using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>
/// Keeps little memory busy with letters: the shapes of other scripts, which can be many, are forgotten whenever the game
/// rests, memory is low, or the player has settled on another language. Texts make again what they still show.
/// </summary>
public sealed class RichFontAtlasMemory : Singleton<RichFontAtlasMemory>
{
    public const float LanguageChangeDebounceSeconds = 1.5f;

    private string _previousLanguageCode = "";
    private Routine? _languageCheck;

    public override void Initialize()
    {
        _previousLanguageCode = Texts.Language;
        Texts.LanguageChanged += OnLanguageChanged;
        Application.MemoryIsLow += ClearHeavyFallbacks;
        MainGameBehaviour.Instance.ApplicationPauseEvent += OnApplicationPause;
    }

    protected override void DestroyImpl()
    {
        Texts.LanguageChanged -= OnLanguageChanged;
        Application.MemoryIsLow -= ClearHeavyFallbacks;
        MainGameBehaviour.Instance.ApplicationPauseEvent -= OnApplicationPause;
        _languageCheck?.Stop();
    }

    private static void ClearHeavyFallbacks()
    {
        foreach (var font in Font.Main.Fallbacks) font.ForgetGlyphs();
    }

    private static void OnApplicationPause(bool isPaused)
    {
        if (isPaused) ClearHeavyFallbacks();
    }

    /// <summary>
    /// After a change of language, waits before the letters of the old one are forgotten: a player who tries out several
    /// languages has not settled yet.
    /// </summary>
    private void OnLanguageChanged()
    {
        _languageCheck?.Stop();
        _languageCheck = DelayManager.Instance.ExecuteInTimeUnscaled(LanguageChangeDebounceSeconds, CheckLanguage);
    }

    private void CheckLanguage()
    {
        if (_previousLanguageCode == Texts.Language) return;
        _previousLanguageCode = Texts.Language;
        ClearHeavyFallbacks();
    }
}
