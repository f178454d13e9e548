/*
 * Checks how a buddy team turns its raw record into chapters, bets and energy, and what follows
 * from it for logins, chests and battles. ladder() and buddy() build the record as Json, and
 * read() turns it into objects; the login test sends it through `answer` and logIn() instead.
 * BuddyTeam::team is static, so the login test follows it across several logins, and the chest
 * test sets it before it asks for packages.
 */
#include "data/buddy/BuddyTeam.h"
#include "data/buddy/Buddy.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "modules/ModuleAppendices.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "starpak/utils/RaraMap.h"
#include "tests/client/pm/ModelFixture.h"
#include "ui/minigame/buddy/BattleBonusMiniGameTask.h"

using testing::ElementsAre;

namespace {
struct Team : Models {
    // The name also serves as the id and the package url, so a test can recognise a buddy by one
    // short text in any of these places.
    static Json buddy(const char* name, int level = 0, const char* type = "Leader", double power = 0)
    {
        return wire("fpZ9",
            {{"id", name}, {"programName", name}, {"unlockOrDiscoverLevel", level}, {"buddyType", type},
                {"attackPower", power}, {"animationPakUrl", name}});
    }
    // The levels 0 to 4 have the leaders A, A, B, B, A, which gives three chapters: 0 to 1, 2 to
    // 3, and 4. `level` is the one that the player has reached.
    static Json ladder(int level)
    {
        Json team = wire("Nn9d",
            {{"id", "t"}, {"energy", 10}, {"challengeLevel", level}, {"properties", {{"lucky-cards-v2", ""}}},
                {"mirtaz", {buddy("late", 2), buddy("second", 0, "Companion"), buddy("A"), buddy("B", 1)}}});
        for (int number = 0; auto [leader, bet] : {std::pair{"A", 100}, {"A", 100}, {"B", 200}, {"B", 500}, {"A", 200}})
            team["challenges"].push_back(
                wire("yOUm", {{"levelNumber", number++}, {"leader", leader}, {"maxBet", bet}}));
        return team;
    }
};
} // namespace

TEST_F(Team, ItsLadderGivesChaptersAndBets)
{
    auto team = read<BuddyTeam>(ladder(2));
    std::vector<Text> order;
    for (auto each : team->mirtaz)
        order.push_back(each->programName);
    // Sorted by unlock level. "A" and "second" both have level 0, and there the Leader comes
    // before the Companion, although the record lists them the other way round.
    EXPECT_THAT(order, ElementsAre("A", "second", "B", "late"));
    EXPECT_THAT(team->challengeBetList->items(), ElementsAre(100, 200, 500));
    // Level 2 has a maxBet of 200, so the 500 of level 3 is not offered yet.
    EXPECT_THAT(team->totalBetList()->items(), ElementsAre(100, 200));
    // The map counts levels from 1, so level 2 is stored as 3.
    EXPECT_EQ(RaraMap::map()->getValue("mirtaz_current_level_number"), 3);
    EXPECT_TRUE(team->isLuckyCardsV2());

    // A level outside the ladder gets the nearest chapter: -1 gives the first and 9 the last.
    for (auto [level, chapter] : {std::pair{-1, 0}, {1, 0}, {3, 1}, {4, 2}, {9, 2}})
        EXPECT_EQ(team->findChapterIndexForChallengeLevel(level), chapter) << level;
    EXPECT_EQ(team->currentChapter()->buddy->programName, "B");
    // A leads again from level 4. That is a chapter of its own, because a chapter is a run of
    // levels with one leader and not everything that a buddy leads.
    EXPECT_EQ(team->nextChapter()->minChallengeLevel, 4);
    EXPECT_TRUE(team->isChapterFirstLevel(2));
    EXPECT_FALSE(team->isChapterFirstLevel(3));
}

TEST_F(Team, ABetBlastAddsHigherBetsForALimitedTime)
{
    Json json = ladder(0);
    json["energy"] = 2000;
    // A blast bet needs energy for minimumSpins spins. With 2000 energy and 2 spins, 1000 fits and
    // 5000 does not. The blast also opens the ladder's 200 and 500, which level 0 would not allow.
    json["betBlast"] = wire("0lnZ",
        {{"endTime", clock->now() + 1000},
            {"definition", wire("QIY2", {{"bets", {1000, 5000}}, {"minimumSpins", 2}})}});
    auto team = read<BuddyTeam>(json);
    EXPECT_THAT(team->totalBetList()->items(), ElementsAre(100, 200, 500, 1000));
    EXPECT_EQ(team->maxBet(), 1000);
    // This passes the endTime, so the limit falls back to the 100 of level 0.
    clock->advance(1500);
    EXPECT_EQ(team->maxBet(), 100);
}

TEST_F(Team, InvalidDataAreIgnored)
{
    // An empty record, and levels on both sides of the valid range 0 to 4. Unlike the chapter
    // lookup, these getters do not move to the nearest level but give zero, an empty list or null.
    for (Json json : {wire("Nn9d"), ladder(7), ladder(-1)}) {
        auto team = read<BuddyTeam>(json);
        EXPECT_EQ(team->maxBet(), 0);
        EXPECT_EQ(team->seniorityCoinFactor(), 0);
        EXPECT_TRUE(team->totalBetList()->isEmpty());
        EXPECT_FALSE(team->leadingBuddy());
    }
    EXPECT_FALSE(read<BuddyTeam>(wire("Nn9d"))->currentChapter());
}

TEST_F(Team, EnergyIsWholeAndNeverBelowZero)
{
    auto team = read<BuddyTeam>(ladder(0));
    std::vector<int> told;
    // The listener reads the energy itself, so the new value must be set before the signal is
    // sent. 10 - 2.5 is reported as 7, and taking 50 more stops at 0.
    team->energyUpdated->add(user, [&] { told.push_back(team->energy); });
    team->deductEnergy(2.5);
    team->deductEnergy(50);
    EXPECT_THAT(told, ElementsAre(7, 0));
}

TEST_F(Team, ALaterLoginKeepsTheListeners)
{
    ModuleAppendices::install();
    auto model = make<BuddyTeamPm>();
    model->init();
    answer["buddyTeams"] = {ladder(1), ladder(4)};
    logIn();
    // Level 1 is stored as 2, so the first of the two teams is the one in use.
    EXPECT_EQ(RaraMap::map()->getValue("mirtaz_current_level_number"), 2);
    std::string told;
    BuddyTeam::team->energyUpdated->add(user, [&] { told += "energy "; });
    BuddyTeam::team->gemsUpdated->add(user, [&] { told += "gems "; });

    // The login reports energy and gems once each, and addToGems() reports gems again. The
    // listeners were added before this login and must still be called.
    logIn(false);
    BuddyTeam::team->addToGems(1);
    EXPECT_EQ(told, "energy gems gems ");
    EXPECT_EQ(model->getBuddyTeamByBuddyId("B"), BuddyTeam::team);
    EXPECT_FALSE(model->getBuddyTeamByProgramName("t"));

    // An answer without teams clears BuddyTeam::team, and the listeners hear nothing of it.
    answer.erase("buddyTeams");
    logIn(false);
    EXPECT_FALSE(BuddyTeam::team);
    EXPECT_EQ(told, "energy gems gems ");
    model->destroy();
}

TEST_F(Team, AChestNeedsItsPackagesAndThoseOfUnlockedBuddies)
{
    answer["dynamicAssets"].push_back(
        wire("406", {{"programName", "Loot_Box_Main"}, {"assetType", "GenericPopup"}, {"url", "main"}}));
    logIn();
    BuddyTeam::team = read<BuddyTeam>(ladder(0));
    Json boosters = Json::array();
    // A is in the team but its award unlocks nothing, and "unknown" is in no team, so only B adds
    // a package.
    for (auto [name, unlocks] : {std::pair{"A", false}, {"B", true}, {"unknown", true}})
        boosters.push_back(wire("LSvl", {{"programName", name}, {"buddyUnlocked", unlocks}}));
    auto urlsOf = [&](const char* pak) {
        return read<MiniGameData>(wire("UB1q", {{"pakUrl", pak}, {"boosterAwards", boosters}}))->pakUrls()->items();
    };
    // The part "-skin-" in the url brings in the package of Loot_Box_Main. Without the second
    // hyphen it is left out.
    EXPECT_THAT(urlsOf("a-skin-b"), ElementsAre("a-skin-b", "main", "B"));
    EXPECT_THAT(urlsOf("a-skinb"), ElementsAre("a-skinb", "B"));
}

TEST_F(Team, ABattleLooksAsItEnds)
{
    const struct {
        double player, opponent, consolation, shown;
        bool wins;
    } cases[] = {
        {120, 100, 0, 100, true}, {100, 120, 0, 120, false}, {101, 101, 0, 95, false}, {101, 101, 50, 107, false}};
    for (auto& each : cases) {
        auto battle = make<BattleBonusMiniGameTask>();
        battle->setMiniGameData(read<MiniGameData>(wire("MY9L",
            {{"playerBuddy", buddy("A", 0, "Leader", each.player)},
                {"opponentBuddy", buddy("B", 0, "Leader", each.opponent)}, {"consolationCoins", each.consolation}})));
        EXPECT_EQ(battle->getOpponentAttackPower(), each.shown);
        // The indices may differ from draw to draw, so ranges are checked many times: the winner
        // ends at 6 to 9 and the loser one or two lower, at 4 to 8.
        for (int draw = 0; draw < 50; ++draw) {
            auto [player, opponent] = battle->calculateLastBrickIndices();
            int winner = each.wins ? player : opponent, loser = each.wins ? opponent : player;
            EXPECT_THAT(winner, testing::AnyOf(6, 7, 8, 9));
            EXPECT_THAT(winner - loser, testing::AnyOf(1, 2));
        }
    }
}
