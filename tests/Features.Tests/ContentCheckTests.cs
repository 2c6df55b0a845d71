/*
 * Feeds faulty content to the ContentChecker and expects a complaint for each mistake, told at the
 * file that holds it. A row of the table gives a file name, its text and the end of the expected
 * line. The first test to ask for the results builds one content from the helper entries and all
 * rows, and checks it once; the other tests read the same lines. Because everything is checked
 * together, a change to one row or helper can alter what is said about another.
 */
namespace Farmstead.Features.Tests;

/// <summary>Mistakes in content that would take something from players, or lead nowhere, and what `check` says to them.</summary>
[Collection(RunningGame.Name)]
public sealed class ContentCheckTests
{
    /// <summary>Each mistake has a file of its own. All are checked at once, so they may name each other and what is written below.</summary>
    public static TheoryData<string, string, string> Mistakes => new()
    {
        { "NewMoney", """{ "class": "NewMoneyConfig", "kinds": [ { "reward": "@Coins", "words": "Coins" } ] }""", "Nobody gets a first of Coins, which each place has from its start: its words need a \"least\"." },
        { "Race", """{ "class": "RegularCompetitionEntityConfig", "id": "race", "stateContainer": "@States", "popups": { "progress": "@Measured" }, "stageInfos": [ { "competition": { "id": "one", "currency": "@Gems" } } ] }""", "one: each race begins with none of its currency, and players would lose all Gems that they have." },
        { "Market", """{ "class": "MarathonEntityConfig", "id": "market", "levelCurrency": "@Gems" }""", "Each marathon begins with a new \"levelCurrency\", and players would lose all Gems that they have." },
        { "Seasons", """{ "class": "RegularBattlePassConfig", "pointsForMore": 0 }""", "\"pointsForMore\" is at least 1." },
        { "Pack", """{ "class": "CardPackReward", "unpackImpl": { "class": "SpecificCardPackRewardUnpackImpl", "reward": { "reward": "@Pack" } } }""", "Pack holds itself: whoever opens one would never come to an end." },
        { "Chest", """{ "class": "LocalChestReward", "extras": [ { "reward": { "reward": "@Pair" } } ] }""", "Chest holds itself: whoever opens one would never come to an end." },
        { "Pair", """{ "class": "GroupRewardSO", "rewards": [ { "reward": "@Gems" }, { "reward": "@Chest" } ] }""", "Pair holds itself: whoever opens one would never come to an end." },
        { "Level1", """{ "class": "CardPackReward", "unpackImpl": "UpgradablePackUnpackImpl" }""", "Level1 holds itself: whoever opens one would never come to an end." },
        { "Measured", """{ "with": [ { "class": "Level", "extensions": [ "AutoPlayLevelExt" ] } ] }""", "The AutoPlayLevelExt is for measuring: it plays in the player's place, and nothing is saved." },
        { "Goat", """{ "class": "FeedableAnimalConfig", "pot": "@Gems" }""", "\"feedSpendInfo\" names no food in its \"settings\": without it the game does not start." },
        { "Goose", """{ "class": "FeedableAnimalConfig", "pot": "@Gems" }""", "Goat has the pot \"Gems\", too: players would take them for one." },
        { "Basket", """{ "class": "ShopConfig", "offersSectionElements": [ { "class": "CycleRewardSectionInfo", "cycleRewardConfig": "@Cycle" } ] }""", "A gift of the shop needs an \"id\": all without one are taken together." },
        { "Hidden", """{ "class": "ShopConfig", "offersSectionElements": [ { "class": "CycleRewardSectionInfo", "id": "hidden", "cycleRewardConfig": "@Cycle" } ] }""", "Cycle needs a ViewInfoExt without \"tag\": nobody would see it in the shop." },
        { "Road", """{ "with": [ { "class": "CarCustomerContainer", "spawnDatas": [ { "spawnPrefab": "@Car" } ] } ] }""", "Car needs \"seatPoints\": nobody could come in it." },
        { "Clerk", """{ "with": [ { "class": "Skeleton", "rig": "@Body" }, { "class": "CharacterSkinController", "skinContainers": [ { "slots": [ "nose" ] } ] } ] }""", "The figure Body has no slot \"nose\"." },
        { "Volume", """{ "class": "CommonSettingsElementConfig", "ext": { "class": "AudioCommonSettingsExt", "audioGroup": "@Quiet" } }""", "The player cannot set the volume of Quiet: it has no channel in \"entitiesSetup\"." },
        { "Sound", """{ "class": "AudioManagerConfig", "mixer": "@Mixer", "masterMixerGroup": "@Loud" }""", "Knock would never be heard: its group Quiet is not in the mixer." },
        { "Settings", """{ "with": [ { "class": "CommonSettingsUiController", "container": "@Listed" } ] }""", "There is no area \"Custom3\" for Volume: players would not see it." },
        { "Party", """{ "class": "FestivalConfig", "festivals": [ "@Fair" ] }""", "Fair has no PurchaseConfigExt with an \"unlockInfo\": nobody could start it." },
        { "Unseen", """{ "class": "FestivalConfig", "festivals": [ "@Fair" ] }""", "Fair has no EntityViewConfigExt without \"tag\": nobody would see it among the others." },
        { "Talent", """{ "class": "PerkConfig", "id": "talent", "buySpendInfo": { "value": 20 } }""", "A price needs \"settings\" that say what it is paid with: nobody could pay it." },
        { "Presents", """{ "class": "UpgradableCardPackConfig", "progression": { "class": "ResultValueListConfigImpl", "values": [1] }, "upgrades": [ "@Level1" ], "gradeRewards": [ { "reward": "@Gems" } ] }""", "1 \"gradeRewards\" are too many: nobody leaves the last of 1 levels behind." },
        { "Best", """{ "class": "ChestRoomSettings", "unlockAttempts": 1 }""", "\"bestRewardAttemptIndexMin\" is 2, but the last attempt is 1: there would be no best prize." },
        { "Keys", """{ "class": "ChestRoomSettings", "startOpenSlotsCount": 2 }""", "A visit costs 3 keys, but opens only 2 boxes: the other keys would be lost." },
        { "Room", """{ "with": [ "ExampleChestRoomScreen" ] }""", "A visit opens up to 6 boxes, but there are 0: the player would be left with keys." },
        { "Steps", """{ "with": [ "BattlePassUiController", { "class": "LevelPassSection", "passUiController": "#" } ] }""", "Pass has 1 lines, but its window shows 0: nobody could take the other gifts." },
        { "Stall", """{ "class": "LevelStationConfig", "gradeGroups": [ { "grades": [ { "requiredLevel": 25 } ] }, { "grades": [ { "requiredLevel": 20 } ] } ] }""", "Grades follow each other, but 20 comes after 25." },
        { "Calendar", """{ "class": "DailyRewardsConfig", "barRewards": [ { "target": 5 }, { "target": 3 } ] }""", "\"barRewards\" stand in the order of their \"target\", but 3 comes after 5." },
        { "Gift", """{ "class": "ShopElementConfig", "exts": [ { "class": "RewardElementConfigExt", "rewardInfo": { "unlockInfo": "FreeMultiStateInfo" } } ] }""", "Who takes this gets nothing: it needs \"rewards\"." },
        { "Riddle", """{ "class": "OfferConfig", "id": "riddle", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 5 } ] } } }""", "This needs an \"unlockInfo\": nobody could read what it costs." },
        { "Shelf", """{ "class": "ShopElementConfig" }""", "What is for sale needs a RewardElementConfigExt, which says what it brings and costs." },
        { "Spring", """{ "class": "ShopElementConfig", "exts": [ { "class": "RewardElementConfigExt", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 500 } ] }, "unlockInfo": { "class": "SpendMultiStateInfo", "spendInfo": { "value": 20, "settings": "@Price" } } } } ] }""", "Who pays 20 gets 500 of the same back: nobody would ever lack it again." },
        { "Exchange", """{ "class": "CurrencyExchangeConfig", "spendInfo": { "settings": "@Price" } }""", "This is sold for nothing: its \"spendInfo\" needs a \"value\"." },
        { "Rare", """{ "class": "BarnCardRarity", "cardsCountProgression": { "class": "ResultValueListConfigImpl", "values": [0] }, "upgradeInfo": { "spendInfo": {} } }""", "The price in \"upgradeInfo\" needs \"settings\": nobody could upgrade such cards." },
        { "Season", """{ "class": "BattlePassConfig", "id": "season", "lines": [ { "elementConfigs": [ {} ] } ] }""", "CommonRewardsListInfo needs \"rewards\": a list with something in it." },
        { "Outside", """{ "class": "PluginProvidersConfig", "datas": [ "LocalAuthProviderData" ] }""", "The accounts need an AuthProviderData among their \"exts\": without it the game does not start." },
        { "Mission", """{ "class": "DailyMissionConfig", "id": "mission" }""", "Mission is missing among the \"allMissions\" of Week: it would never come." },
    };

    /// <summary>
    /// Filled by whichever row runs first and then shared, so the check is not repeated for each
    /// row. If building or checking throws, Lazy keeps the exception and throws it again at each
    /// later use: every row then fails for the same reason, which points to the content as a whole
    /// and not to the row that is named. The content is disposed when this function returns, so
    /// what leaves it has to be a finished list of lines.
    /// </summary>
    private static readonly Lazy<IReadOnlyList<string>> Found = new(static () =>
    {
        // These entries give the rows something to point at with "@", and many are bare on
        // purpose. Mixer holds only Loud while Knock plays through Quiet, which is what the row
        // Sound complains about. Pass has one line, so the row Steps, whose window shows 0, has a
        // gift out of reach. Week lists no missions, so Mission is missing there. Filling in such
        // a gap here would take away the complaint that a row waits for.
        using var content = new TestContent()
            .With("Coins", """{ "class": "LevelCurrencyReward" }""")
            .With("Gems", """{ "class": "PremiumCurrencyRewardSO" }""")
            .With("Price", """{ "class": "SpendPremiumValueSettings" }""")
            .With("States", """{ "class": "StateContainer" }""")
            .With("Cycle", """{ "class": "CycleRewardConfig", "id": "cycle" }""")
            .With("Car", """{ "with": [ { "class": "Character", "impl": "CarCharacterImpl" } ] }""")
            .With("Body", """{ "class": "Rig" }""")
            .With("Loud", """{ "class": "MixerGroup" }""")
            .With("Quiet", """{ "class": "MixerGroup" }""")
            .With("Mixer", """{ "class": "Mixer", "groups": [ "@Loud" ] }""")
            .With("Knock", """{ "class": "AudioSystemUnit", "mixerGroup": "@Quiet" }""")
            .With("Listed", """{ "class": "CommonSettingsContainer", "info": { "android": { "infos": [ { "config": "@Volume", "uiTag": "Custom3" } ] } } }""")
            .With("Fair", """{ "class": "FestivalEntityConfig", "id": "fair", "exts": [ "PurchaseConfigExt" ] }""")
            .With("Pass", """{ "class": "BattlePassConfig", "id": "pass", "lines": [ {} ] }""")
            .With("Village", """{ "class": "LevelPassConfig", "pass": "@Pass" }""")
            .With("Week", """{ "class": "DailyMissionsContainer" }""")
            .With("Growth", """{ "class": "UpgradableCardPackConfig", "upgrades": [ "@Level1" ] }""");
        // All rows have to be in before the checker runs, since some of them need each other:
        // Chest leads to Pair and Pair back to Chest, so each is a circle only while the other
        // exists, and Goose is wrong because Goat has the same pot. Removing or renaming one row
        // can therefore break another. With changes the content itself, so its result can be
        // dropped. The expected complaint is left out here, as it is of use only to the test.
        foreach (var (name, text, _) in Mistakes.Select(static row => row.Data)) content.With(name, text);
        // The complaints about all files come back in one list, without a link to the rows; the
        // test finds its own by the file name in the line.
        return new ContentChecker(content.Store).FindMistakes();
    });

    /// <summary>
    /// A row passes when some line names its file and ends with its complaint, letter for letter.
    /// For Stall, with the levels 25 and then 20, that is a line with "Stall.jsonc(" that ends in
    /// "20 comes after 25.". What stands between the two is not compared, and a file may have
    /// further complaints without failing. The complaint can be about another entry, as when Hidden
    /// is told what Cycle lacks: the file that uses it is the one that counts. On failure the
    /// message shows the row's text and all that was said about its file.
    /// </summary>
    [Theory, MemberData(nameof(Mistakes))]
    public void AMistakeIsNamed(string name, string text, string complaint) =>
        Assert.True(
            Found.Value.Any(line => line.Contains($"{name}.jsonc(") && line.EndsWith(complaint, StringComparison.Ordinal)),
            $"{text}\n{string.Join('\n', Found.Value.Where(line => line.Contains($"{name}.jsonc(")))}");
}
