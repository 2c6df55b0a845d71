/*
 * Checks the complaints that ContentChecker makes about levels and locations whose files would
 * load but play badly. Each test writes a small set of content files into a TestContent, with one
 * or two places left open for the case at hand, runs FindMistakes over it and compares the lines
 * with the one expected sentence, or with none. The first test is about stations and the ways
 * between them, the second about upgrades, goals, greetings and kitchens, the third about a
 * location's road and light. As whole lists are compared, a further complaint fails a case just as
 * a missing one does.
 */
namespace Farmstead.Game.Tests.Levels;

/// <summary>What whoever builds a level is told before anybody plays it.</summary>
[Collection(RunningGame.Name)]
public sealed class LevelCheckTests
{
    /// <summary>
    /// A station to be put into the level's list after the milk. "makes" and "growth" are knobs of
    /// the Stall below, which pass them on to the station's config and levelStationConfig. It
    /// stands at [0, 3], straight above the milk at the origin, so a straight way between the two
    /// leads through the milk stall, and a way by the node "beside" leads around it.
    /// </summary>
    private const string Eggs = """{ "name": "eggs", "use": "@Stall", "makes": "@Eggs", "growth": "@Growth", "at": [0, 3] }""";

    /// <summary>Guests take the eggs themselves; "cooks" work there for others.</summary>
    private const string EggsToTake = """
        { "name": "eggs", "use": "@Stall", "makes": "@Eggs", "growth": "@Growth", "at": [0, 3], "set": { "station.points[0].selfServePoint": "#tray" },
          "with": [ { "class": "CookZone", "workers": "#cooks", "customers": "#guests", "cookStations": [ "#eggs", "#milk" ] } ],
          "children": [ { "name": "tray", "with": [ "SelfServeStationPoint" ] }, { "name": "cooks", "with": [ "DefaultCustomerContainer" ] }, { "name": "guests", "with": [ "DefaultCustomerContainer" ] } ] }
        """;

    /// <summary>Who comes from the milk to the counter beside the eggs goes straight.</summary>
    private const string EggsAtCounter = """
        { "name": "eggs", "use": "@Stall", "makes": "@Eggs", "growth": "@Growth", "at": [0, 3], "children": [ { "name": "counter", "with": [
          { "class": "CustomerCounter", "datas": [ { "datas": [ { "targetMovePoint": [0, -1.5], "servePoint": [0, -2.1] } ] } ] } ] } ] }
        """;

    /// <summary>A greeting that asks something, and three upgrades, two of them at one price.</summary>
    private const string Question = """
        "level.setup.welcomeInfos": [ "LevelWelcomeQuestionInfo" ],
        "level.boostersController.boosterInfos": [
          { "id": "more", "price": 5, "config": "@MoreMilk", "implData": { "class": "AddStationIncomeUpgradeData", "value": 2 } },
          { "id": "again", "price": 5, "config": "@MoreMilk", "implData": { "class": "AddStationIncomeUpgradeData", "value": 3 } },
          { "id": "dear", "price": 6, "config": "@MoreMilk", "implData": { "class": "AddStationIncomeUpgradeData", "value": 4 } } ],
        """;

    /// <summary>
    /// The nodes are milk [0, -0.5], beside [3, -0.5] and eggs [0, 2.5]. A link from milk straight
    /// to eggs runs up x = 0 through the milk stall. The counter's guests stand at [0, 3] plus [0,
    /// -1.5], so at [0, 1.5], and are stopped although the links lead around. The water starts at
    /// [2.5, -1] and is 1 by 1 in size: it covers x from 2.5 to 3.5 and lies across the link to
    /// "beside", which is met at [2.55, -0.5]. The second milk stall fails by its id, which comes
    /// from the shared config and not from its name.
    /// </summary>
    [Theory]
    [InlineData(Eggs, """["milk", "beside", "eggs"]""", null)]
    [InlineData(Eggs, """["milk", "eggs"]""", "Whoever goes from milk to eggs walks at [0, 0.18] through milk: \"walk\" needs a way around it.")]
    [InlineData(EggsToTake, """["milk", "eggs"]""", "Whoever goes from milk to eggs walks at [0, 0.18] through milk: \"walk\" needs a way around it.")]
    [InlineData(EggsAtCounter, """["milk", "beside", "eggs"]""", "Whoever goes from milk to the counter walks at [0, 0.12] through milk: \"walk\" needs a way around it.")]
    [InlineData("""{ "name": "more", "use": "@Stall", "makes": "@Milk", "growth": "@Growth", "at": [9, 0] }""", """["milk", "beside"]""", "The stations milk and more have the same id \"milk\".")]
    [InlineData(Eggs, """["milk", "beside", "eggs"]""", "Whoever goes from milk to eggs walks at [2.55, -0.5] through water: \"walk\" needs a way around it.", "[[2.5, -1], [1, 1]]")]
    public void StationsDifferAndNobodyWalksThroughThemNorThroughWater(string station, string way, string? complaint, string water = "")
    {
        using var content = new TestContent().With("Art/Jug.svg", """<svg viewBox="0 0 10 10"/>""").With("Art/Nest.svg", """<svg viewBox="0 0 10 10"/>""")
            .With("Milk", """{ "class": "StationConfig", "id": "milk", "name": "Milk", "goods": "Milk", "mainSprite": "@Art/Jug", "cardSprite": "@Art/Jug", "orderSprite": "@Art/Jug" }""").With("Eggs", """{ "class": "StationConfig", "id": "eggs", "name": "Eggs", "goods": "Eggs", "mainSprite": "@Art/Nest", "cardSprite": "@Art/Nest", "orderSprite": "@Art/Nest" }""")
            .With("Growth", """{ "class": "LevelStationConfig", "gradeGroups": [ { "grades": [ { "requiredLevel": 3, "shouldAddEntity": true } ] } ] }""")
            .With("Stall", """
                { "with": [ { "class": "StationContainer", "as": "station", "points": [ { "point": [0, 0], "cookPoint": [0, -0.4] } ] }, "BoxCollider" ],
                  "knobs": { "makes": "station.config", "growth": "station.levelStationConfig" } }
                """)
            .With("Base", """
                { "with": [ { "class": "Level", "as": "level", "stationsController": { "stations": [ "#stations/*" ] }, "pathController": { "path": "#walk" } } ],
                  "children": [ { "name": "stations" }, { "name": "walk", "with": [ "WalkGraph" ] } ] }
                """)
            .With("Level", $$"""
                { "use": "@Base", "set": { "level.setup.water": [ {{water}} ],
                "level.setup.upgradesPriceCf": 1,
                "stations": { "children": [ { "name": "milk", "use": "@Stall", "makes": "@Milk", "growth": "@Growth" }, {{station}} ] },
                "walk/WalkGraph": { "nodes": { "milk": [0, -0.5], "beside": [3, -0.5], "eggs": [0, 2.5] }, "links": [ {{way}} ] } } }
                """)
            .With("Later", """{ "use": "@Level" }""");
        // A mistake is told once for Later and once for Level, each under its own file and
        // position, and in this order. Cutting the line at "Resources" drops the folder in front,
        // which depends on where the test runs.
        Assert.Equal(complaint is null ? [] : [$"Resources/Later.jsonc(1,1): error: Later: {complaint}", $"Resources/Level.jsonc(2,1): error: Level: {complaint}"],
            new ContentChecker(content.Game.Host.Content).FindMistakes().Select(static line => line[line.IndexOf("Resources", StringComparison.Ordinal)..]));
    }

    /// <summary>A level with a milk stall, and what its file adds that the player would pay for, or wait for, in vain.</summary>
    [Theory]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "more", "price": 5, "config": "@MoreMilk", "implData": { "class": "AddStationIncomeUpgradeData", "value": 2 } } ],
        "level.questsController.infos": [ { "id": "raise", "questConfig": "@RaiseMilk", "target": 3, "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, null)]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "more", "price": 5, "config": "@MoreEggs", "implData": "AddStationIncomeUpgradeData" } ]
        """, "The upgrade \"more\" does nothing: the level has no station eggs.")]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "more", "price": 5, "config": "@MoreMilk", "implData": "AddStationIncomeUpgradeData" } ]
        """, "The upgrade \"more\" does nothing: it multiplies by 1.")]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "cook_2", "price": 5, "config": "@MoreMilk", "implData": { "class": "AddStationIncomeUpgradeData", "value": 2 } } ]
        """, "\"cook_2\" sounds like Cook, but it is MoreMilk: what is new gets a new id.")]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "more", "config": "@MoreMilk", "implData": "AddStationIncomeUpgradeData" } ]
        """, "The upgrade \"more\" costs nothing: it needs a \"price\".")]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "cook", "price": 5, "config": "@Cook", "implData": "AddEmployeeUpgradeData" } ]
        """, "The upgrade \"cook\" does nothing: it needs a \"container\", the people whom it is about.")]
    [InlineData("""
        "level.boostersController.boosterInfos": [
          { "id": "cook", "price": 5, "config": "@Cook", "implData": { "class": "AddEmployeeUpgradeData", "container": "#cooks" } },
          { "id": "another", "price": 5, "config": "@Cook", "implData": { "class": "AddEmployeeUpgradeData", "container": "#waiters" } } ]
        """, "The upgrade \"another\" hires waiters, but \"cook\" of the same kind hires cooks.")]
    [InlineData("""
        "level.boostersController.boosterInfos": [ { "id": "guests", "price": 5, "config": "@Guests", "implData": { "class": "AddCustomerUpgradeData", "container": "#cooks" } } ]
        """, "The upgrade \"guests\" does nothing: cooks are not the people whom it is about.")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "raise", "questConfig": "@RaiseMilk", "target": 4, "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"raise\" asks for 4, and the level has 3: nobody could ever reach it.")]
    [InlineData("""
        "stations/milk/StationContainer.levelStationConfig": "@Grown",
        "level.questsController.infos": [ { "id": "raise", "questConfig": "@RaiseMilk", "target": 2, "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"raise\" is reached when the station is built: that begins on level 2 or higher.")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "raise", "questConfig": "@RaiseMilk", "target": 3, "reward": "@Gems" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The \"rewardAmount\" of the goal \"raise\": 0 Gems is no gift.")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "raise", "questConfig": "@RaiseMilk", "target": 3 }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"raise\" brings nothing: it needs a \"reward\".")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "sell", "questConfig": "@SellJugs", "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"sell\" asks for 1, but its title is about several: \"Sell {0} jugs\".")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "find", "questConfig": "@FindDog", "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"find\" asks for 1, and the level has 0: nobody could ever reach it.")]
    [InlineData(""" "walk": { "with": [ { "class": "CustomerCounter", "datas": [ { "datas": [ { "targetMovePoint": [0, -4], "servePoint": [0, 2] } ] } ] } ] } """, "A guest is served from 6 units away: \"servePoint\" has to lie across the counter from \"targetMovePoint\".")]
    [InlineData(""" "level.setup.welcomeInfos": [ { "class": "LevelWelcomeStationsInfo", "stations": [ "@Milk", "@Eggs" ] } ] """, "The level greets players with Eggs, which it does not have.")]
    [InlineData(Question + """ "level.boostersController.questions": [ { "text": "Which?", "answers": ["more", "again"] } ] """, null)]
    [InlineData(Question + """ "level.boostersController.questions": [ { "text": "Which?", "answers": ["more", "agian"] } ] """, "The answer \"agian\" is no upgrade of the level.")]
    [InlineData(Question + """ "level.boostersController.questions": [ { "text": "Which?", "answers": ["more", "dear"] } ] """, "The answers \"more\" and \"dear\" do not cost the same: their prices would answer the question.")]
    [InlineData(Question + """ "level.setup.showRateBuildStationIndex": 1 """, "The level greets players with a question, but \"boostersController\" has no \"questions\" with their answers.")]
    [InlineData("""
        "stations": { "children": [ { "name": "eggs", "active": false, "with": [ { "class": "StationContainer", "config": "@Eggs", "levelStationConfig": "@Growth" }, "BoxCollider" ] } ] },
        "kitchen": { "with": [ { "class": "CookZone", "cookStations": [ "#milk" ] }, { "class": "CookZone", "cookStations": [ "#eggs" ] } ] }
        """, "None of a kitchen's \"cookStations\" is active: its guests would have nothing to order.")]
    [InlineData(""" "kitchen": { "with": [ "CookZone" ] } """, "The station milk stands in no kitchen's \"cookStations\": nobody would ever order there.")]
    [InlineData(""" "walk": { "with": [ "CustomerCounter" ] } """, "The counter has no places in its \"datas\": no guest would ever come.")]
    [InlineData(""" "level.extensions": [ "LevelBalanceExt" ] """, "The level has no \"balance\": guests would pay nothing.")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "feed", "questConfig": "@Feed", "target": 2, "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"feed\" asks for 2, and the level has 0: nobody could ever reach it.")]
    [InlineData("""
        "level.questsController.infos": [ { "id": "hire", "questConfig": "@Hire", "target": 2, "reward": "@Coins" }, { "id": "on", "questConfig": "@MoveOn" } ]
        """, "The goal \"hire\" asks for 2, and the level has 0: nobody could ever reach it.")]
    [InlineData(""" "kitchen": { "with": [ { "class": "AnswerEventHandler", "message": "bel", "trigger": "Click" }, "Animator" ] } """, "kitchen answers \"bel\", which nothing in the level tells.")]
    [InlineData("""
        "kitchen": { "with": [ "CommonClickableGameElement", "UniversalInfoBubble", { "class": "Animal", "analyticsName": "owlets", "extensions": [ { "class": "AwaitedAnimalExt", "spot": "#", "sign": "#", "bubble": "#", "hint": "Wait", "question": "Pay?" } ] } ] }
        """, "The level waits for \"owlets\", but no upgrade has that id: it could not even start.")]
    [InlineData(""" "kitchen": { "at": [1, 1], "with": [ "CommonClickableGameElement", "BoxCollider" ] } """, "kitchen, at [1, 1], lies behind milk: nobody could see or press what is there.")]
    [InlineData(""" "cooks/ChefsContainer.spawnPoints": [ [0.2, 2] ] """, "The place where cooks rest, at [0.2, 2], lies behind milk: nobody could see or press what is there.")]
    [InlineData("""
        "stations/milk/StationContainer.levelStationConfig": "@Last",
        "stations": { "children": [ { "name": "eggs", "at": [9, 0],
          "with": [ { "class": "StationContainer", "config": "@Eggs", "levelStationConfig": "@Last", "points": [ { "point": [0, 0], "cookPoint": [0, -0.4] } ] }, "BoxCollider" ] } ] }
        """, "milk and eggs come with the gift of the last station: only that one grows by \"Last…\", the others by \"To…\".")]
    [InlineData(""" "stations/milk/StationContainer.points": [] """, "The station milk grows to 1 workplaces, but has 0 \"points\" for them.")]
    public void WhatALevelOffersFitsItsStations(string more, string? complaint)
    {
        // The milk stands at the origin, which is why things at [1, 1] or [0.2, 2] are hidden
        // behind it. Growth ends with a grade at level 3, so a goal of 3 can be reached and one of
        // 4 cannot; Grown starts at level 2, so a goal of 2 is met by building. Eggs exist as a
        // config but not as a station of Base, which gives upgrades and greetings something to
        // miss. Cooks and waiters both have their containers, so "#cooks" and "#waiters" are found
        // and the complaint is about the wrong people, not about a name that leads nowhere.
        using var content = new TestContent().With("Art/Jug.svg", """<svg viewBox="0 0 10 10"/>""").With("Art/Nest.svg", """<svg viewBox="0 0 10 10"/>""")
            .With("Milk", """{ "class": "StationConfig", "id": "milk", "name": "Milk", "goods": "Milk", "mainSprite": "@Art/Jug", "cardSprite": "@Art/Jug", "orderSprite": "@Art/Jug" }""").With("Eggs", """{ "class": "StationConfig", "id": "eggs", "name": "Eggs", "goods": "Eggs", "mainSprite": "@Art/Nest", "cardSprite": "@Art/Nest", "orderSprite": "@Art/Nest" }""")
            .With("Growth", """{ "class": "LevelStationConfig", "gradeGroups": [ { "grades": [ { "requiredLevel": 3, "shouldAddEntity": true } ] } ] }""")
            .With("Last", """{ "use": "@Growth", "exts": [ "PopupSuccessOpenConfigExt" ] }""")
            .With("Grown", """{ "use": "@Growth", "firstLevel": 2 }""")
            .With("MoreMilk", """{ "class": "UpgradeConfig", "upgradeImpl": { "class": "AddStationIncomeUpgradeImpl", "applyStations": [ "@Milk" ] } }""")
            .With("MoreEggs", """{ "class": "UpgradeConfig", "upgradeImpl": { "class": "AddStationIncomeUpgradeImpl", "applyStations": [ "@Eggs" ] } }""")
            .With("Cook", """{ "class": "UpgradeConfig", "upgradeImpl": "AddDefaultEmployeeUpgradeImpl" }""")
            .With("Guests", """{ "class": "UpgradeConfig", "upgradeImpl": "AddCustomerUpgradeImpl" }""")
            .With("RaiseMilk", """{ "class": "LevelQuestConfig", "name": "Raise", "impl": { "class": "StationReachLevelQuestImpl", "station": "@Milk" } }""")
            .With("Feed", """{ "class": "LevelQuestConfig", "name": "Feed", "impl": "FeedAnimalsQuestImpl" }""").With("Hire", """{ "class": "LevelQuestConfig", "name": "Hire", "impl": { "class": "HireNEmployeeQuestImpl", "type": "All" } }""")
            .With("SellJugs", """{ "class": "LevelQuestConfig", "name": "Sell {0} jugs", "formatType": "Target" }""")
            .With("FindDog", """{ "class": "LevelQuestConfig", "name": "Find", "impl": { "class": "FindAnimalQuestImpl", "animal": "dog" } }""")
            .With("Gems", """{ "class": "PremiumCurrencyRewardSO", "rewardId": "gems" }""").With("Coins", """{ "class": "LevelCurrencyReward" }""")
            .With("MoveOn", """{ "class": "LevelQuestConfig", "name": "On", "action": "OpenTravelQuestAction" }""")
            .With("Base", """
                { "with": [ { "class": "Level", "as": "level", "stationsController": { "stations": [ "#stations/*" ] }, "pathController": { "path": "#walk" } } ],
                  "children": [ { "name": "kitchen" }, { "name": "walk", "with": [ "WalkGraph" ] },
                    { "name": "cooks", "with": [ { "class": "ChefsContainer", "spawnPoints": [ [0, -0.4] ] } ] }, { "name": "waiters", "with": [ { "class": "WaitersContainer", "spawnPoints": [ [0, -0.4] ] } ] },
                    { "name": "stations", "children": [ { "name": "milk",
                        "with": [ { "class": "StationContainer", "config": "@Milk", "levelStationConfig": "@Growth", "points": [ { "point": [0, 0], "cookPoint": [0, -0.4] } ] }, "BoxCollider" ] } ] } ] }
                """)
            .With("Level", $$"""{ "use": "@Base", "set": { "level.setup.goNextLocationPrice": 9, {{more}} } }""");
        // Keeps the lines about Level.jsonc and cuts each down to its sentence: the 7 skips
        // "error: " itself, and Replace takes away the "Level: " that follows. So
        // "…Level.jsonc(…): error: Level: The counter has no places…" becomes "The counter has no
        // places…", and a case need not know where in the file the mistake is reported. Mistakes
        // told about other files, such as a config, are left out here and would not fail a case.
        var complaints = new ContentChecker(content.Game.Host.Content).FindMistakes().Where(static line => line.Contains("Level.jsonc"))
            .Select(static line => line[(line.IndexOf("error: ", StringComparison.Ordinal) + 7)..].Replace("Level: ", ""));
        // Exactly one complaint, or none, may be left. The shared files above therefore have to be
        // free of mistakes in themselves, which the cases without a complaint show. A new check in
        // ContentChecker that finds something in them would fail nearly all cases at once; then
        // the shared files need the change, not each case. The same goes for what a case adds: it
        // may break one rule only. An example is the guest at [0, -4] who is served from [0, 2]: 6
        // units apart, and nothing else wrong.
        Assert.Equal(complaint is null ? [] : [complaint], complaints);
    }

    /// <summary>
    /// A road piece joins two neighbouring levels, so a location needs one piece fewer than it has
    /// levels: three levels need two, two need one. Too few and too many are both mistakes. The
    /// last case has the right number of pieces, so that the complaint about "environmentColor"
    /// stands alone.
    /// </summary>
    [Theory]
    [InlineData(1, "{}, {}, {}", "3 levels need 2 pieces of road, but Map has 1.")]
    [InlineData(1, "{}, {}", null)]
    [InlineData(2, "{}, {}", "2 levels need 1 pieces of road, but Map has 2.")]
    [InlineData(1, "{}, {}", "\"environmentColor\" changes nothing that is seen: drawn places bring their light with them. A LevelHour gives a level other light.", "\"environmentColor\": \"#FF0000\",")]
    public void ALocationsRoadLeadsToItsLastLevelAndItsLightIsDrawn(int pieces, string levels, string? complaint, string light = "")
    {
        // Lays the pieces end to end along x: piece 0 runs from [0, 0] to [1, 0], piece 1 from [1,
        // 0] to [2, 0]. The inner two of the four points coincide with the ends, so each curve is
        // a straight line. The map thus has no gap in it, and the number of pieces is all that
        // differs between the cases.
        var road = Enumerable.Range(0, pieces).Select(static i => $$"""{ "curves": [ [[{{i}}, 0], [{{i}}, 0], [{{i + 1}}, 0], [{{i + 1}}, 0]] ] }""");
        // The map gets as many textures as road pieces, each null, so these two lists agree and
        // the count is compared with the levels alone. The light text is put in front of
        // "locationImpl" and brings its own comma, which keeps the file readable as JSON. A case
        // that passes another setting this way has to end with a comma too.
        using var content = new TestContent()
            .With("Road", """{ "with": [ "MapRoad" ] }""").With("Ground", """{ "rect": {}, "with": [ { "class": "LocationMapBackground", "splinesRoot": "#" } ] }""")
            .With("Map", $$"""
                { "class": "LocationMapConfig", "splinePrefab": "@Road", "background": "@Ground", "splines": [ {{string.Join(", ", road)}} ], "textures": [ {{string.Join(", ", Enumerable.Repeat("null", pieces))}} ] }
                """)
            .With("Levels", $$"""
                { "class": "CommonLocationsSettings",
                "locationInfos": [ { {{light}} "locationImpl": { "class": "LocalLocationInfoImpl", "mapConfig": "@Map" }, "levelInfos": [ {{levels}} ] } ] }
                """);
        // The place (2,20) is the opening brace of the location, in the second line of Levels. The
        // light is put in after that brace and so does not shift it, but a change to the text
        // before the brace would, and the numbers here would have to follow.
        Assert.Equal(complaint is null ? [] : [$"Levels.jsonc(2,20): error: {complaint}"],
            new ContentChecker(content.Game.Host.Content).FindMistakes().Select(static line => line[line.IndexOf("Levels.jsonc", StringComparison.Ordinal)..]));
    }
}
