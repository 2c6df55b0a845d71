/*
 * Feeds the content checker small sets of content with one mistake each and compares the complaint
 * word for word. A row's text is stored under the name "A" beside a fixed cast of entries that the
 * rows refer to with "@", such as a shop element, a tutorial or a round of states. The checker
 * reads the whole store, so the cast has to be free of complaints of its own, apart from those
 * about View. No game is started here: the content is only read.
 */
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Start;

/// <summary>What the game would silently leave out is named before anybody plays it.</summary>
[Collection(RunningGame.Name)]
public sealed class GameCheckTests
{
    /// <summary>
    /// Numbers in the complaints follow from the row and the cast. Few sells 3 gems for 4, so 6
    /// gems cost 8 there, and a "sourcePrice" of 9 is too high. The one chance of 3 is 3 of 3, thus
    /// 100 % and not 7. An income of 2 is below 5, half of the cheaper station's 10. A
    /// "stationIndex" of 1 asks for 2 stations, as counting begins at 0. A level of at least 2 and,
    /// reverted, below 1 cannot hold together. A new row must break one rule and keep the others,
    /// since a second complaint fails it too.
    /// </summary>
    [Theory]
    [InlineData("""{ "class": "OfferConfig", "id": "picnic", "offerName": "Picnic" }""", "A has the id \"picnic\", too: the game would take them for one.")]
    [InlineData("""{ "class": "CheatsConfig", "cheatPopup": "@View" }""", "View is no CheatInputPopup.")]
    [InlineData("""{ "class": "ShopConfig", "offersSectionElements": [ { "class": "OfferSectionEntityInfo", "config": "@Picnic" } ] }""", "The offer Picnic has no look for \"Section\".")]
    [InlineData(
        """{ "with": [ { "class": "OfferViewContainer", "exts1": [ { "class": "SpecificSpawnExt", "viewTag": "Button", "spawnRoot": "#", "offerConfig": "@Bare" } ] } ] }""",
        "The offer Bare has no window: it needs a PopupOfferConfigExt.")]
    [InlineData(
        """{ "class": "DeepLinksConfig", "implementations": [ { "class": "GameCheckTests.Link", "key": "fair" }, { "class": "GameCheckTests.Link", "key": "fair" } ] }""",
        "Another entry of this list has the key \"fair\", too: the game would take them for one.")]
    [InlineData(
        """{ "class": "HeadSkinReward", "rewardId": "hat", "skinName": "Hat", "skinInfo": { "itemSkinName": "Hatt", "overrideRarity": "@Plain" }, "uiInfoSetups": { "class": "SkinSpecificUiInfoSetups", "baseInfo": { "uiElement": "@Piece" } }, "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Hat", "uiElement": "@Cell" } } }""",
        "No figure has a skin \"Hatt\". The nearest is \"Hat\".")]
    [InlineData(
        """
        { "class": "HeadSkinReward", "rewardId": "hat", "skinName": "Hat", "skinInfo": { "overrideRarity": "@Plain" }, "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Hat", "uiElement": "@Cell" } },
          "uiInfoSetups": { "class": "SkinAdditionalUiInfoSetups", "additional": [ { "tag": "InventoryItem", "uiElement": "@Piece" }, { "tag": "WornItem", "uiElement": "@Piece" }, { "tag": "Blueprint_Popup", "uiElement": "@Piece" }, { "tag": "Blueprint_Create_Popup", "uiElement": "@Piece" }, { "tag": "Blueprint_Create_Popup_Main", "uiElement": "@Piece" } ] } }
        """,
        "Something to wear needs a \"uiElement\" in its looks for \"Upgrade_Item_Popup\".")]
    [InlineData(
        """{ "class": "OfferConfig", "id": "sale", "offerName": "Sale", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 3 } ] }, "unlockInfo": { "class": "SpendMultiStateInfo", "spendInfo": { "value": 5, "settings": "@Price" } } }, "configExts": [ { "class": "SaleOfferConfigExt", "sourcePrice": 4 } ] }""",
        "The offer costs 5, no less than the \"sourcePrice\" of 4 that it strikes out.")]
    [InlineData(
        """{ "class": "OfferConfig", "id": "sale", "offerName": "Sale", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 6 } ] }, "unlockInfo": { "class": "SpendMultiStateInfo", "spendInfo": { "value": 7, "settings": "@Price" } } }, "configExts": [ { "class": "SaleOfferConfigExt", "sourcePrice": 9 } ] }""",
        "The \"sourcePrice\" is 9, but the shop sells the same things for 8.")]
    [InlineData(
        """{ "class": "LevelBalanceConfig", "exts": [ { "class": "StationPriceBalanceConfigExt", "prices": [ [5, 1], [50, 1] ] }, { "class": "StationIncomeBalanceConfigExt", "incomes": [ 10, 2 ] } ] }""",
        "The station in row 2 brings 2, less than half of what a cheaper one does.")]
    [InlineData(
        """{ "class": "OfferConfig", "id": "sale", "offerName": "Sale", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 3 } ] }, "unlockInfo": "SpendMultiStateInfo" } }""",
        "This is sold for nothing: its \"spendInfo\" needs a \"value\".")]
    [InlineData(
        """{ "class": "OfferConfig", "id": "late", "offerName": "Late", "mainConditions": [ { "class": "CompletedLevelsCondition", "config": "@Road", "minValue": 2 }, { "class": "CompletedLevelsCondition", "config": "@Road", "minValue": 1, "isRevert": true } ] }""",
        "The conditions begin to hold at level 2 and end at 1: they never all hold.")]
    [InlineData(
        """{ "class": "ShopElementConfig", "uiPrefab": "@View", "exts": [ { "class": "RewardElementConfigExt", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 2 } ] }, "unlockInfo": { "class": "SpendMultiStateInfo", "spendInfo": { "value": 9, "settings": "@Price" } } } } ] }""",
        "This costs 9 and brings 2, but Few brings 3 for 4.")]
    [InlineData(
        """{ "class": "LocalChestReward", "rewardId": "chest", "uiChestPrefab": "@View", "shopElement": "@Few", "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Chest", "uiElement": "@Cell" } }, "impl": { "class": "ConfigurableChestConfigImpl", "rewards": [ "@Gems" ] } }""",
        "Few sells something else than this chest.")]
    [InlineData(
        """{ "class": "LocalChestReward", "rewardId": "chest", "uiChestPrefab": "@View", "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Chest", "uiElement": "@Cell" } }, "impl": { "class": "RandomRarityChestConfigImpl", "amount": 2, "infoUiPrefab": "@View", "random": { "infos": [ { "chance": 3, "chancePercent": 7, "rarityConfig": "@Plain" } ] } } }""",
        "100 % of what lies in the chest is Plain, but players read 7% in \"chancePercent\".")]
    [InlineData("""{ "with": [ { "class": "CommonTutorialController", "exts": [ { "class": "ShopTutorialLevelExt", "tutorial": "@Lesson" } ] } ] }""", "Lesson has 1 steps in \"uiInfos\", but ShopTutorialLevelExt teaches 2.")]
    [InlineData("""{ "class": "CycleRewardConfig", "id": "basket", "stateContainer": { "class": "StateContainer", "states": [ "@Lost" ] } }""", "Lost would never come again: no other state leads to it.")]
    [InlineData("""{ "class": "CycleRewardConfig", "id": "basket", "stateContainer": { "class": "StateContainer", "states": [ "@Nap", "@Nod", "@Lost" ] } }""", "No state leads to Lost: what happens there never would.")]
    [InlineData("""{ "class": "CycleRewardConfig", "id": "basket", "stateContainer": { "class": "StateContainer", "states": [ "@Free", "@Again" ] } }""", "Free waits for Nap, which is not in this round.")]
    [InlineData("""{ "class": "CommonLocationsSettings", "providerKey": "fair", "locationInfos": [ { "levelInfos": [ { "levelPrefabAsset": "@Place" } ] } ] }""", "The farm's levels need the \"providerCreator\" LocalLevelProviderCreateImpl: without it the game does not start.")]
    [InlineData("""{ "with": [ { "class": "RewardView", "exts": [ { "class": "SpawnRewardUiExt", "rewardSpawner": { "class": "SpecificRewardSpawner", "rewardView": "#", "overrideInfo": { "uiElement": "@Cell" } } } ] } ] }""", "The look of its own in \"overrideInfo\" needs an \"infoId\".")]
    [InlineData("""{ "class": "CycleRewardConfig", "id": "basket", "stateContainer": { "class": "StateContainer", "states": [ "@Nod", "@Nap" ] } }""", "Nap needs \"canEntryInCompleted\": else the round is stuck there after the next start of the game.")]
    [InlineData(
        """{ "class": "HeadSkinReward", "rewardId": "hat", "skinName": "Hat", "configExts": [ "ForSaleSkinConfigExt" ], "skinInfo": { "overrideRarity": "@Plain" }, "uiInfoSetups": { "class": "SkinSpecificUiInfoSetups", "baseInfo": { "uiElement": "@Piece" } }, "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Hat", "uiElement": "@Cell" } } }""",
        "What is for sale needs a \"value\" in its \"purchaseSpendInfo\".")]
    [InlineData("""{ "class": "LevelStationConfig", "gradeGroups": [ { "grades": [ { "requiredLevel": 3, "shouldAddEntity": true, "gradeRewards": [ { "reward": "@Gems", "value": 0 } ] } ] } ] }""", "0 Gems is no gift.")]
    [InlineData("""{ "assets": { "Jam": { "class": "StationConfig", "id": "jam", "name": "Jam", "goods": "Jam", "mainSprite": "@Art/Jar", "cardSprite": "@Art/Jar", "orderSprite": "@Art/Jar" }, "Speed": { "class": "UpgradeConfig", "sprite": "@Art/Jar", "upgradeImpl": { "class": "ReduceStationCookingTimeUpgradeImpl", "applyStations": [ "@Eggs" ] } } } }""", "This upgrade of jam is for eggs.")]
    [InlineData("""{ "class": "DummyGameInitializeEntity", "awaitEntities": [ "@Early", "@Never" ] }""", "A waits for Never, which is in no list of what is started.")]
    [InlineData("""{ "class": "ProfitsContainer", "startMultMaxStationsLevel": 60, "incomeConfig": "@Income" }""", "Income multiplies or divides: it needs a \"defaultValue\" above 0, such as 1.")]
    [InlineData("""{ "class": "FeatureDoor", "where": "Later", "conditions": [ { "class": "StationWorksCondition", "specificLevelIndex": 0, "stationIndex": 1 } ] }""", "The condition asks for 2 stations, but Place has 0.")]
    [InlineData("""{ "class": "OfferConfig", "id": "echo", "offerName": "Echo", "configExts": [ { "class": "AdditionalOfferConfigExt", "additionalOffer": "@A" } ] }""", "The offer stands beside itself: players would see it twice.")]
    [InlineData("""{ "with": [ { "class": "AnimationKeysEventHandler", "messages": { "rnig": "bell" } }, { "class": "Animator", "controller": "@Moves" } ] }""", "No animation of Moves tells \"rnig\".")]
    [InlineData("""{ "class": "FeatureDoor", "where": "Later", "conditions": [ { "class": "CompleteTutorialCondition", "config": "@Lesson" } ] }""", "Nobody teaches Lesson: what waits for it would never come.")]
    [InlineData("""{ "with": [ "ShopOffersSection" ] }""", "The tab has no place \"Bottom\" among its \"roots\": tickets would not be for sale.")]
    [InlineData("""{ "class": "LevelQuestConfig", "name": "Sell eggs", "uiElementPrefab": "@View", "mainSprite": "@Art/Nest", "impl": { "class": "SellOrderQuestImpl", "station": "@Milk" } }""", "The goal shows what Eggs sells, but it is about Milk.")]
    [InlineData(
        """
        { "each": { "rarity": "@Many", "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Food", "uiElement": "@Cell" } } }, "assets": {
          "Jam": { "class": "BarnCardsReward", "rewardId": "jam", "description": "Sweet", "profitInfos": [ { "config": "@Income", "valuesProgression": { "class": "ResultValueListConfigImpl", "values": [1] } } ] },
          "Cake": { "use": "@./Jam", "rewardId": "cake", "description": "Soft", "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Cake", "sprite": "@Art/Jar", "uiElement": "@Cell" } } },
          "JamRecipe": { "class": "BarnBlueprintReward", "rewardId": "jam_recipe", "reward": "@./Jam", "merges": [ [1, "@./Cake"] ] },
          "CakeRecipe": { "class": "BarnBlueprintReward", "rewardId": "cake_recipe", "reward": "@./Cake", "merges": [ [1, "@./Jam"] ] } } }
        """,
        "A recipe cannot take the card that it makes, nor one that is made of it.")]
    public void WhatWouldNeverComeIsNamed(string text, string complaint)
    {
        // Much of the cast is shaped for a certain row, so a change here can silence a complaint
        // or add one to all rows. Start lists Early but not Never, and Teacher teaches no Lesson.
        // Nap lacks the "canEntryInCompleted" that Nod has, and nothing leads to Lost. Income has
        // a "defaultValue" of 0, which matters once something multiplies by it. Eggs and Milk have
        // different pictures, so a goal with the nest that is about Milk can be caught, while the
        // jar belongs to neither and is free for other rows.
        using var content = new TestContent().With("A", text)
            .With("View", """{ "with": [ "OfferView", "LanguagesPopup", "ShopUiElement", "RewardChestUiController", "ChestInfoRarityUiElement", "CommonTutorialUiElement", "LevelQuestUiElement", "SectionListElementsViewContainer" ] }""").With("Place", """{ "with": [ "Level" ] }""")
            .With("Picnic", """{ "class": "OfferConfig", "id": "picnic", "offerName": "Picnic", "configExts": [ { "class": "PopupOfferConfigExt", "popupPrefab": "@View" } ] }""")
            .With("Bare", """{ "class": "OfferConfig", "id": "bare", "offerName": "Bare", "configExts": [ { "class": "CustomViewConfigExt", "tag": "Button", "viewPrefab": "@View" } ] }""")
            .With("Robin", """{ "class": "Rig", "skins": { "Hat": {}, "Boots": {} } }""").With("Plain", """{ "class": "ItemRarityConfig", "text": "Plain", "info": { "class": "RaritySpecificUiInfoSetups", "baseInfo": { "expSettings": { "class": "CommonProgressionConfig", "impl": { "class": "ResultValueListConfigImpl", "values": [10] } } } } }""").With("Cell", """{ "with": [ "RewardView" ] }""").With("Piece", """{ "with": [ "SkinView" ] }""")
            .With("Art/Nest.svg", """<svg viewBox="0 0 10 10"/>""").With("Art/Jug.svg", """<svg viewBox="0 0 10 10"/>""").With("Art/Jar.svg", """<svg viewBox="0 0 10 10"/>""").With("Eggs", """{ "class": "StationConfig", "id": "eggs", "name": "Eggs", "goods": "Eggs", "mainSprite": "@Art/Nest", "cardSprite": "@Art/Nest", "orderSprite": "@Art/Nest" }""").With("Milk", """{ "class": "StationConfig", "id": "milk", "name": "Milk", "goods": "Milk", "mainSprite": "@Art/Jug", "cardSprite": "@Art/Jug", "orderSprite": "@Art/Jug" }""")
            .With("Income", """{ "class": "ItemProfitConfig", "defaultValue": 0, "textFormat": "More" }""").With("Early", """{ "class": "DummyGameInitializeEntity" }""").With("Never", """{ "class": "DummyGameInitializeEntity" }""")
            .With("Many", """{ "class": "BarnCardRarity", "analyticsName": "many", "upgradeInfo": { "spendInfo": { "settings": "@Price" } }, "info": "BarnRaritySpecificInfoSetup", "cardsCountProgression": { "class": "ResultValueListConfigImpl", "values": [0] }, "upgradeValueProgression": { "class": "ResultValueListConfigImpl", "values": [1] } }""")
            .With("Gems", """{ "class": "PremiumCurrencyRewardSO", "rewardId": "gems", "rewardInfoSetups": { "class": "RewardSpecificUiInfoSetups", "baseInfo": { "name": "Gems", "uiElement": "@Cell" } } }""")
            .With("Few", """{ "class": "ShopElementConfig", "uiPrefab": "@View", "exts": [ { "class": "RewardElementConfigExt", "rewardInfo": { "rewards": { "rewards": [ { "reward": "@Gems", "value": 3 } ] }, "unlockInfo": { "class": "SpendMultiStateInfo", "spendInfo": { "value": 4, "settings": "@Price" } } } } ] }""")
            .With("Lesson", """{ "class": "CommonTutorialConfig", "key": "shop", "prefab": "@View", "uiInfos": [ { "analyticsName": "open_shop" } ] }""")
            .With("Road", """{ "class": "CommonLocationsSettings", "providerCreator": "LocalLevelProviderCreateImpl", "locationInfos": [ { "levelInfos": [ { "levelPrefabAsset": "@Place" }, {} ] } ] }""")
            .With("Nap", """{ "class": "CooldownStateData", "cooldown": "1h", "stateInfo": "LockedMultiStateInfo", "defaultTransitions": [ "@Nod" ] }""")
            .With("Nod", """{ "class": "CooldownStateData", "cooldown": "1h", "stateInfo": "LockedMultiStateInfo", "canEntryInCompleted": true, "defaultTransitions": [ "@Nap" ] }""").With("Lost", "{ \"class\": \"ResetStateData\" }")
            .With("Free", """{ "class": "FreeStateData", "stateInfo": "FreeMultiStateInfo", "cooldownState": "@Nap", "defaultTransitions": [ "@Again" ] }""").With("Again", """{ "class": "ResetStateData", "awaitStates": [ "@Free" ], "defaultTransitions": [ "@Free" ] }""")
            .With("Meta", """{ "class": "LocalMetaConfig", "levelTutorials": "@Teacher" }""").With("Teacher", """{ "with": [ "CommonTutorialController" ] }""")
            .With("Shop", """{ "class": "ShopConfig", "offersSectionElements": [ { "class": "ListElementsSectionInfo", "analyticsName": "tickets", "elements": [ "@Few" ], "viewContainer": "@View", "viewPlacement": "Bottom" } ] }""")
            .With("Moves", """{ "class": "AnimatorController", "states": { "ring": { "length": 1, "events": [[0, "ring"]] } } }""")
            .With("Price", """{ "class": "SpendPremiumValueSettings" }""").With("Start", """{ "class": "GameInitializeSettings", "initializeEntities": [ "@Early" ] }""");
        // The view stands for any: it lacks what it would take to be shown.
        Assert.Equal([complaint], new ContentChecker(content.Store).FindMistakes().Where(static line => !line.Contains("View.jsonc")).Select(static line => line[(line.IndexOf("error: ", StringComparison.Ordinal) + 7)..]));
    }

    /// <summary>
    /// Named as "GameCheckTests.Link" in the row with the two "fair" entries, so renaming or moving
    /// this class means changing that text as well. It gives the checker a kind of link that can
    /// stand in a list twice with the same key.
    /// </summary>
    public sealed class Link : DeepLinkImplementation
    {
        /// <summary>
        /// Does nothing, since that row is about the keys: the content is checked without any link
        /// being followed.
        /// </summary>
        public override void Apply() { }
    }
}
