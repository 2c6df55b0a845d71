using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Start;

/// <summary>What the game would silently leave out is named before anybody plays it.</summary>
[Collection(RunningGame.Name)]
public sealed class GameCheckTests
{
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
    [InlineData("""{ "class": "DummyGameInitializeEntity", "awaitEntities": [ "@Early", "@Never" ] }""", "A waits for Never, which is in no list of what is started.")]
    [InlineData("""{ "class": "ProfitsContainer", "startMultMaxStationsLevel": 60, "incomeConfig": "@Income" }""", "Income multiplies or divides: it needs a \"defaultValue\" above 0, such as 1.")]
    public void WhatWouldNeverComeIsNamed(string text, string complaint)
    {
        using var content = new TestContent().With("A", text)
            .With("View", """{ "with": [ "OfferView", "LanguagesPopup" ] }""")
            .With("Picnic", """{ "class": "OfferConfig", "id": "picnic", "offerName": "Picnic", "configExts": [ { "class": "PopupOfferConfigExt", "popupPrefab": "@View" } ] }""")
            .With("Bare", """{ "class": "OfferConfig", "id": "bare", "offerName": "Bare", "configExts": [ { "class": "CustomViewConfigExt", "tag": "Button", "viewPrefab": "@View" } ] }""")
            .With("Robin", """{ "class": "Rig", "skins": { "Hat": {}, "Boots": {} } }""").With("Plain", """{ "class": "ItemRarityConfig", "text": "Plain", "info": { "class": "RaritySpecificUiInfoSetups", "baseInfo": { "expSettings": { "class": "CommonProgressionConfig", "impl": { "class": "ResultValueListConfigImpl", "values": [10] } } } } }""").With("Cell", """{ "with": [ "RewardView" ] }""").With("Piece", """{ "with": [ "SkinView" ] }""")
            .With("Income", """{ "class": "ItemProfitConfig", "defaultValue": 0 }""").With("Early", """{ "class": "DummyGameInitializeEntity" }""").With("Never", """{ "class": "DummyGameInitializeEntity" }""")
            .With("Start", """{ "class": "GameInitializeSettings", "initializeEntities": [ "@Early" ] }""");
        Assert.Equal([complaint], new ContentChecker(content.Store).FindMistakes().Select(static line => line[(line.IndexOf("error: ", StringComparison.Ordinal) + 7)..]));
    }

    public sealed class Link : DeepLinkImplementation
    {
        public override void Apply() { }
    }
}
