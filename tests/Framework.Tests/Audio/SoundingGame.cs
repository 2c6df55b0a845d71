/*
 * Gives the audio tests a small game whose sounds, groups and effects are written out as JSON
 * assets. The constructor registers the assets and starts the game. The tests then fetch assets by
 * name through Unit, Effect and Group, act on Manager, and let time pass with Wait. Whoever
 * creates one has to end it, by Dispose or, if the saves matter for a later start, by Close.
 */
using Farmstead.Audio;
using Farmstead.Life;

namespace Farmstead.Framework.Tests.Audio;

/// <summary>A game with a mixer, two volume channels and a few sounds. Frames take 0.1 s, and every sound lasts 1 s.</summary>
internal sealed class SoundingGame : IDisposable
{
    /// <summary>
    /// The catalog is how the game comes to the audio configuration, which lies as Config inside
    /// the Sounds assets.
    /// </summary>
    private const string Catalog = """{ "class": "GameConfigsCatalog", "configs": ["@Sounds/Config"] }""";

    /// <summary>
    /// The tests rely on these numbers and links. Interface lies below Effects, and Music and
    /// Effects below Master, so silencing a group reaches those under it. Music adds up two
    /// parameters: MusicVolume belongs to its channel and MusicFade is left to the effects. Beep
    /// lasts 1 s and gives the other sounds their length. Tune and Horn have a disabledPlayType and
    /// wait on a silenced group, while Tap has none and is left out. Near acts at once, Nearer and
    /// Hush take 1 s. The collider of Dog is 8 wide, which lets it be heard 4 units away.
    /// </summary>
    private const string Sounds = """
        {
          "assets": {
            "Config": { "class": "AudioManagerConfig", "mixer": "@./Mixer", "masterMixerGroup": "@./Master",
              "defaultGroupCreateInfo": { "audioSourceTemplate": "@./Source" },
              "entitiesSetup": [
                { "analyticsName": "music", "mixerGroup": "@./Music", "oldSaveType": "MusicAudioSaveData",
                  "volumeInfo": { "mixer": "@./Mixer", "parameterName": "MusicVolume" } },
                { "analyticsName": "effects", "mixerGroup": "@./Effects",
                  "volumeInfo": { "mixer": "@./Mixer", "parameterName": "EffectsVolume", "value": -6 } } ] },
            "Source": { "with": ["AudioSystemSource"] },
            "Mixer": { "class": "Mixer", "groups": ["@./Interface", "@./Music", "@./Master", "@./Effects"],
              "parameters": { "MusicVolume": 0, "EffectsVolume": 0, "MusicFade": 0 } },
            "Master": { "class": "MixerGroup" },
            "Music": { "class": "MixerGroup", "parent": "@./Master", "volumes": ["MusicVolume", "MusicFade"] },
            "Effects": { "class": "MixerGroup", "parent": "@./Master", "volumes": ["EffectsVolume"] },
            "Interface": { "class": "MixerGroup", "parent": "@./Effects" },
            "Dog": { "with": [{ "class": "Sound3dSfxSource", "sound": "@./Bark" }, { "class": "BoxCollider", "size": [8, 1] }] },
            "Bark": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Effects" },
            "Beep": { "class": "Sound", "tones": [{ "length": 1 }] },
            "Tune": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Music", "isLoop": true,
              "disabledPlayType": "Default" },
            "Wave": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Music", "isLoop": true,
              "isSaveStop": true, "stopDuration": 0.5 },
            "Noon": { "use": "@./Beep" }, "Owl": { "use": "@./Beep" }, "Walk": { "use": "@./Beep" }, "Rest": { "use": "@./Beep" },
            "Day": { "class": "AudioSystemUnit", "clips": ["@./Noon", "@./Owl", "@./Walk", "@./Rest"], "mixerGroup": "@./Music",
              "exts": [{ "class": "AudioProgrammeExt", "hours": { "@./Noon": [6, 20], "@./Owl": [20, 6] } }] },
            "Horn": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Effects",
              "disabledPlayType": "Default" },
            "Tap": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Interface", "volume": 0.5 },
            "Coin": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Effects",
              "hasPitch": true, "pitchStartValue": 1 },
            "Till": { "class": "AudioSystemUnit", "clips": ["@./Beep"], "mixerGroup": "@./Effects", "exts": ["AudioRowExt"] },
            "Near": { "class": "AudioEffectsConfig", "effects": [
              { "class": "VolumeAudioEffectExt", "volumeInfo": {
                "parameter": { "mixer": "@./Mixer", "parameterName": "MusicFade", "value": -20, "range": [-80, 0] } } }] },
            "Nearer": { "class": "AudioEffectsConfig", "effects": [
              { "class": "VolumeAudioEffectExt", "volumeInfo": { "applyInfo": { "duration": 1 },
                "parameter": { "mixer": "@./Mixer", "parameterName": "MusicFade", "value": -20, "range": [-80, 0] } } }] },
            "Hush": { "class": "AudioEffectsConfig", "effects": [
              { "class": "SwitchActiveGroupAudioEffectExt", "mixerGroup": "@./Music", "volumeInfo": {
                "applyInfo": { "duration": 1 }, "resetInfo": { "duration": 1 },
                "parameter": { "mixer": "@./Mixer", "parameterName": "MusicFade", "range": [-80, 0] } } }] },
            "Lull": { "class": "AudioEffectsConfig", "effects": [
              { "class": "Unit_VolumeEffectExt", "unit": "@./Tune", "finalSwitchType": "Temporary",
                "applyData": { "value": 0, "playSetup": { "duration": 1 } }, "resetData": { "value": 1 } }] },
          },
        }
        """;

    /// <summary>
    /// Owns the game and all its content, so disposing of it ends both.
    /// </summary>
    private readonly TestContent _content;

    /// <param name="disk">Holds what the player has set before.</param>
    public SoundingGame(IDisk? disk = null)
    {
        // All content has to be registered before Game is read for the first time. The prefab
        // names the View class below in its text, so renaming that class means changing the text
        // too.
        _content = new TestContent(disk).With("Sounds", Sounds).With("_ConfigsCatalog", Catalog)
            .With("Prefabs/GameContainer", """{ "with": ["SoundingGame.View"] }""");
        // Reading Game starts it, which is why the value is thrown away here. With a disk the
        // saves are loaded as well, so that volumes set in an earlier game are found.
        if (disk is null) _ = Game;
        else Game.LoadSaves();
    }

    private TestHost Game => _content.Game;

    /// <summary>
    /// This goes to a static instance and not to a field, so two SoundingGames in one test see the
    /// same manager at any one time.
    /// </summary>
    public AudioSystemManager Manager => AudioSystemManager.Instance;

    /// <summary>
    /// The name is a key under "assets" above. A misspelt one is not noticed here but where the
    /// result is used.
    /// </summary>
    public static AudioSystemUnit Unit(string name) => Content.Load<AudioSystemUnit>($"Sounds/{name}")!;

    public static AudioEffectsConfig Effect(string name) => Content.Load<AudioEffectsConfig>($"Sounds/{name}")!;

    public static MixerGroup Group(string name) => Content.Load<MixerGroup>($"Sounds/{name}")!;

    /// <summary>
    /// A frame is 0.1 s, so 0.5 s are 5 frames. Rounding keeps a product such as 4.9999 from losing
    /// a frame in the cast. Times finer than a tenth do not come out exactly: 0.25 s are 2 frames.
    /// </summary>
    public void Wait(double seconds) => Game.Step((int)Math.Round(seconds * 10));

    /// <summary>Closes the game as its window does.</summary>
    public void Close()
    {
        // Quitting has to come first, while the game and its content are still there. Dispose
        // alone does not quit the application from here.
        Game.Host.Application.Quit();
        Dispose();
    }

    public void Dispose() => _content.Dispose();

    /// <summary>A view of the level that looks at its own place.</summary>
    private sealed class View : GameContainer
    {
        /// <summary>
        /// The game asks its container for the centre of play, and with no real level around, the
        /// place of the view itself has to do.
        /// </summary>
        public override Transform PlayableGameCenterPoint => Transform;
    }
}
