/*
 * Starts the game with the values of an old save and checks that today's managers have taken them
 * over. The constructor puts the values behind ILegacySaves through OldGame and starts the game;
 * the test then only reads what came of them.
 */
using Farmstead.Audio;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Skins;
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

/// <summary>A player who has played the first versions, which kept everything in one file.</summary>
[Collection(RunningGame.Name)]
public sealed class OldGameTests : IDisposable
{
    private readonly StartedGame _game;

    public OldGameTests()
    {
        // Each value must have exactly the type the game asks for: Load unboxes it with a cast, so
        // an int in place of 5400f would throw when a float is wanted.
        var saved = new Dictionary<string, object>
        {
            ["IngameTimeSeconds"] = 5400f,
            ["player_name"] = "Hazel",
            ["common_levels_progress"] = new Dictionary<string, CommonLevelSaveInfo> { ["Meadow1"] = CommonLevelSaveInfo.CompletedDefault },
            ["completed_levels_count"] = 1,
            ["current_location_level_index"] = 1,
            ["last_started_level_info"] = new LastCommonLevelSavedProgressInfo(20, 30, 0.5f),
            ["is_audio_enabled"] = false,
            ["RateShowsCount"] = 3,
            ["is_game_rated"] = true,
            ["is_ads_disabled"] = true,
            ["_purchased_skins_key"] = new List<string> { "TopHat", "Tailcoat" },
            ["_used_skins_key"] = "TopHat",
        };
        // The old saves have to be there before the game loads, so they are set in the callback
        // given to StartedGame and not after it.
        _game = new StartedGame(() => OutsideServices.Current.LegacySaves = new OldGame(saved));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void WhatWasReachedIsTakenOver()
    {
        Assert.Equal("Hazel", StatisticsManager.Instance.SaveData.PlayerName.Value);
        // 5400 seconds are 90 minutes; the extra minute leaves room for the time that passes since
        // the start.
        Assert.InRange(SessionManager.Instance.AllTimeMinutes, 90, 91);
        Assert.Equal((true, false), (AdvertisementManager.Instance.IsAdsDisabled, RateManager.Instance.CanShow));
        // One level was completed and the saved index was 1, which makes the player's level number
        // 2.
        Assert.Equal(2, Player.Level.LevelInfo!.Number);
        // One list held all clothes, and one name what was worn.
        Assert.Equal("TopHat", HeadSkinHandler.Instance.UsedSkinEntity!.Reward.OldSkinId);
        Assert.Contains("Tailcoat", BodySkinHandler.Instance.PurchasedSkinEntities.Values.Select(static pieces => pieces[0].Reward.OldSkinId));
        // The levels keep their progress themselves now.
        Assert.Null(StatisticsManager.Instance.SaveData.LevelsProgress);
        // Only the switch was known, and a channel follows its volume.
        Assert.All(AudioSystemManager.Instance.Entities, channel => Assert.Equal(1, channel.Volume.Value));
    }

    /// <summary>
    /// Answers for the common file alone; for another file or an unknown key the caller gets its
    /// own default back, as a player without that value would.
    /// </summary>
    private sealed class OldGame(Dictionary<string, object> saved) : ILegacySaves
    {
        public T Load<T>(string key, string file, T defaultValue) =>
            file == ILegacySaves.CommonFile && saved.TryGetValue(key, out var value) ? (T)value : defaultValue;
    }
}
