/*
 * Builds a running game out of content that is written here as text. The field initialiser hands a
 * manager prefab, a family of windows and a toast configuration to a TestContent, which writes
 * them to files. The constructor then starts the game by reading Game for the Hand, and asks for
 * the ScreensManager once, so a test begins with both in place. The small classes at the end give
 * the windows types by which tests show and hide them. Dispose takes the game and its files away
 * together.
 */
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>
/// A game with two screens and some windows that fade in 0.2 and out in 0.1 seconds, each from its content file.
/// </summary>
internal sealed class ScreensWorld : IDisposable
{
    /// <summary>
    /// "#events" points at the child of that name further down, so the two have to be renamed
    /// together.
    /// </summary>
    private const string Manager = """
        {
          "with": [ "Canvas", "Raycaster", "CanvasGroup",
            { "class": "ScreensManager", "uiBlockerPrefab": "@Windows/UiBlocker", "screensAssets": ["@Windows/*"], "eventSystem": "#events",
              "exts": ["AndroidBack_ScreenManagerExt"] } ],
          "children": [ { "name": "events", "with": ["EventSystem", "CustomStandaloneInputModule"] } ],
        }
        """;

    /// <summary>
    /// Windows inherit through "use": FirstPopup builds on Fading, which builds on Area. Fading
    /// labels its component "popup", and each heir replaces the class under that label with "set";
    /// without the label the heirs would have nothing to address. NamelessPopup sets nothing and so
    /// keeps the class PopupBase.
    /// </summary>
    private const string Windows = """
        { "assets": {
            "Area": { "with": ["Canvas", "Raycaster", "Image"] },
            "UiBlocker": { "use": "@./Area",
              "with": [ { "class": "UiBlocker", "defaultSortingIndex": 9, "shouldChangeNesting": false, "isSkippable": false } ] },
            "HomeScreen": { "use": "@./Area", "with": ["HomeScreen"], "children": [ { "name": "ground", "with": ["Image", "Button"] } ] },
            "MarketScreen": { "use": "@./Area", "with": [ { "class": "MarketScreen", "defaultSortingIndex": 1 } ] },
            "SlowScreen": { "use": "@./Area",
              "with": [ "CanvasGroup", "DynamicUiElementsSequence",
                { "class": "DynamicUiElement", "animationsSettings": [ { "class": "FadeUiTweenSettings", "duration": 0.2 } ] },
                { "class": "SlowScreen", "showHideAnimation": { "showAnimation": "#" } } ] },
            "Fading": { "use": "@./Area",
              "with": [ "CanvasGroup", "DynamicUiElementsSequence",
                { "class": "DynamicUiElement", "animationsSettings": [ { "class": "FadeUiTweenSettings", "duration": 0.2, "hideDuration": 0.1 } ] },
                { "class": "PopupBase", "as": "popup", "panel": "#panel", "closeButtons": ["#close"], "showHideAnimation": { "showAnimation": "#" },
                  "canvasVisualExts": ["ClosePopup_CanvasVisualExt"] } ],
              "children": [ { "name": "panel", "rect": { "size": [400, 400] }, "with": ["CanvasGroup"] }, { "name": "close", "rect": { "size": [200, 200] }, "with": ["Image", "Button"] } ] },
            "FirstPopup": { "use": "@./Fading", "set": { "popup": { "class": "FirstPopup" } } },
            "SecondPopup": { "use": "@./Fading", "set": { "popup": { "class": "SecondPopup" } } },
            "ThirdPopup": { "use": "@./Fading", "set": { "popup": { "class": "ThirdPopup", "defaultSortingIndex": 1 } } },
            "QuietPopup": { "use": "@./Fading", "set": { "popup": { "class": "QuietPopup", "shouldChangeNesting": false } } },
            "GiftPopup": { "use": "@./Fading", "set": { "popup": { "class": "GiftPopup", "comesUnderHand": true } } },
            "NamelessPopup": { "use": "@./Fading" },
            "TransitionPopup": { "use": "@./Area",
              "with": [ "CanvasGroup", "DynamicUiElementsSequence",
                { "class": "DynamicUiElement", "animationsSettings": [ { "class": "FadeUiTweenSettings", "duration": 0.2 } ] },
                { "class": "TransitionPopup", "showHideAnimation": { "showAnimation": "#" } } ] },
            "TransitionPopupBlack": { "use": "@./Area", "with": ["TransitionPopupBlack"] },
            "ToastPopup": { "use": "@./Area", "with": [ { "class": "ToastPopup", "shouldChangeNesting": false, "uiElementPrefab": "@Toasts/Line" } ] },
        } }
        """;

    /// <summary>
    /// ToastPopup in Windows refers to "Line" by its path, and the configs catalog refers to
    /// "Config".
    /// </summary>
    private const string Toasts = """
        { "assets": {
            "Line": { "rect": "fill", "with": [ "Text", { "class": "ToastUiElement", "text": "#" } ] },
            "Config": { "class": "ToastConfig", "implementations": ["ToastPopupImplementation", "TextualToastImplementation"] },
        } }
        """;

    private readonly TestContent _content = new TestContent()
        .With("Prefabs/ScreensManager", Manager)
        .With("Prefabs/GameContainer", """{ "with": ["GameContainer"] }""")
        .With("Windows", Windows)
        .With("Toasts", Toasts)
        .With("_ConfigsCatalog", """{ "class": "GameConfigsCatalog", "configs": ["@Toasts/Config"] }""");

    public ScreensWorld()
    {
        // Reading Game starts the host. The files exist by then, because field initialisers run
        // before this body. The manager's content has an EventSystem of its own, so the Hand is
        // told not to bring one.
        Hand = new Hand(Game, bringsEvents: false);
        // The value is dropped; the read is there for what the getter does when it is first asked.
        _ = ScreensManager.Instance;
    }

    public TestHost Game => _content.Game;

    public Hand Hand { get; }

    public ScreensManager Screens => ScreensManager.Instance;

    public void Dispose() => _content.Dispose();
}

internal sealed class HomeScreen : ScreenBase;

/// <summary>
/// Sorts at 1 in its content, where HomeScreen sets no index.
/// </summary>
internal sealed class MarketScreen : ScreenBase;

/// <summary>
/// Fades in over 0.2 seconds, so a test has to step the game before it is fully shown.
/// </summary>
internal sealed class SlowScreen : ScreenBase;

internal sealed class FirstPopup : PopupBase;

internal sealed class SecondPopup : PopupBase;

internal sealed class ThirdPopup : PopupBase;

/// <summary>
/// Leaves the nesting as it is when it opens, which tells conditions on nesting apart from
/// conditions on open popups.
/// </summary>
internal sealed class QuietPopup : PopupBase;

internal sealed class GiftPopup : PopupBase;

/// <summary>A popup whose content file forgets to name its class.</summary>
internal sealed class NamelessPopup : PopupBase;
