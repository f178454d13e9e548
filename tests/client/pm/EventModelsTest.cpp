// Tests the records and models of events such as cash races, clubs and the lottery.

#include "tests/client/pm/ModelFixture.h"

#include "data/cashRace/CashRaceData.h"
#include "data/club/Club.h"
#include "data/lottery/LotteryGame.h"
#include "data/prizeQuest/PrizeQuest.h"
#include "data/prizewheel/PrizeWheelPrize.h"
#include "data/promotion/RewardPayloads.h"
#include "data/slot/SpinRequest.h"
#include "data/slot/SpinResponse.h"
#include "data/snag/SnagMiniGameData.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "modules/ModuleAppendices.h"
#include "pm/HappyHourPm.h"
#include "pm/LotteryPm.h"
#include "pm/PiggyBankPm.h"
#include "pm/PromotionPm.h"
#include "pm/StickerAlbumPm.h"
#include "pm/cashRace/CashRacePm.h"
#include "pm/cashRace/SlotRoomCashRacePm.h"
#include "pm/club/ClubNotificationsPm.h"
#include "pm/club/ClubPm.h"
#include "services/promotion/PromotionCommand.h"
#include "services/push/PushNotificationMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "v00/ui/slot/SlotRoomSignals.h"

namespace {
struct EventModels : Models {
    static constexpr double kMinute = 60'000;
    // The user id of the player whom logIn() signs in.
    static constexpr int kMe = 7;

    // Starts a model in a context of its own, because the fixture's context can't take more objects.
    template <class T, class... Others> Ref<T> start(Others... others)
    {
        auto model = make<T>();
        // Replaces the context of an earlier start(). Messages sent through `events` reach the
        // model and the other objects given here, so they must be added before build().
        events = make<Context>();
        for (auto bean : std::initializer_list<Ref<Object>>{model, others...})
            events->add(bean);
        events->build();
        return model;
    }
    void logInAll(bool isFirst = true)
    {
        logIn(isFirst);
        // The models from start() live in a separate context, so they get the same login answer as
        // a message of their own. start() must have run first, or `events` is null.
        events->send(make<ApplicationLoginResponseMessage>(read<ApplicationLoginResponse>(answer), isFirst, isFirst));
    }
    template <class T> static Ref<List<Ref<T>>> readAll(const Json& list)
    {
        auto all = make<List<Ref<T>>>();
        for (auto& each : list)
            all->push(read<T>(each));
        return all;
    }
    // Json::array says plainly that a list is wanted, whereas braces around a single Json value
    // may copy the value instead of wrapping it.
    static Json one(const Json& element) { return Json::array({element}); }

    Ref<Context> events;
};

struct CashRaces : EventModels {
    // `player` holds extra fields that each player of the group gets. The array is created up
    // front, so a group without users has an empty list and not null.
    static Json group(int index, int rank, std::vector<int> userIds, Json player = Json::object())
    {
        Json players = Json::array();
        for (int id : userIds) {
            player.update({{"userId", id}, {"firstName", "Player" + std::to_string(id)}});
            players.push_back(wire("TflU", player));
        }
        return wire("USZ0", {{"index", index}, {"rank", rank}, {"players", players}});
    }
    // The game has one group with one player. Pass another userId for a game in which the
    // signed-in player takes no part.
    static Json game(int race, int id, double timestamp = 0, int userId = kMe)
    {
        return wire("kyiC",
            {{"gameDefinitionId", race}, {"gameId", id}, {"timestamp", timestamp},
                {"groups", one(group(0, 1, {userId}))}});
    }
};

struct Clubs : EventModels {
    Ref<ClubPm> model = make<ClubPm>();

    // The club has a single member: the signed-in player, or a stranger with the id 1.
    static Json club(int id, int rank, bool hasMe = false, Json levels = Json())
    {
        return wire("uIfr",
            {{"id", id}, {"rank", rank}, {"levels", levels},
                {"players", one(wire("oyk1", {{"userId", hasMe ? kMe : 1}}))}});
    }
    static Json news(int club, int time, int level = 0, double progress = 0)
    {
        return wire("6fbG",
            {{"clubId", club}, {"notificationTime", time}, {"clubNotificationType", "Progress"},
                {"notificationLevelNumber", level}, {"notificationLevelProgress", progress}});
    }
    void logInWith(const Json& groups)
    {
        ModuleAppendices::install();
        // The model has to be initialised before logIn(), since it fills its clubs from that
        // login's answer.
        model->init();
        answer["appLoginClubData"] = wire("pGv5", {{"clubGroups", groups}});
        logIn();
    }
    // The ids in the order of the ranking, joined without a separator, so they must be single
    // digits.
    std::string ranking()
    {
        std::string ids;
        for (auto each : model->clubs())
            ids += std::to_string(int(each->id));
        return ids;
    }
};
} // namespace

// ---- Rewards and collections ----

TEST_F(EventModels, RewardsHavePackagesAndWinsEvenIfPartsAreMissing)
{
    // These records lack the parts that could name a package, such as the lottery game from which
    // "AkrX" takes its url below. pakUrls() must still return a list.
    for (auto* typeId :
        {"417", "416", "C6Nu", "5rBh", "445", "qSK5", "1501", "440", "AkrX", "300016", "RVb9", "jbgc", "EymH"})
        EXPECT_TRUE(read<MiniGameData>(wire(typeId, {{"pakUrl", ""}}))->pakUrls()->isEmpty()) << typeId;
    EXPECT_EQ(read<MiniGameData>(wire("5rBh"))->winAmount(), 0);
    EXPECT_EQ(
        read<MiniGameData>(wire("AkrX", {{"lotteryGame", wire("1503", {{"rafflePakUrl", "r"}})}}))->pakUrls()[0], "r");

    // 500 times the multiplier 3 wins 1500. The snag is perfect because the prize before
    // multiplying equals maxPrize.
    auto snag =
        read<SnagMiniGameData>(wire("jbgc", {{"prizeWithoutMultiplier", 500}, {"multiplier", 3}, {"maxPrize", 500}}));
    EXPECT_EQ(snag->winAmount(), 1500);
    EXPECT_TRUE(snag->perfectSnag());
    // An unknown prize type already fails while the record is read, and not later when the prize
    // is used.
    EXPECT_THROW(read<PrizeWheelPrize>(wire("279", {{"prizeType", "Pony"}})), Error);
}

TEST_F(EventModels, AnAlbumCountsTheStickersOfItsSetsAndGroupsItsPacks)
{
    auto sticker = [](const char* name, int quantity) {
        return wire("wnaR", {{"name", name}, {"quantity", quantity}});
    };
    // The id doubles as the quantity, so group "one" holds 1 + 4 = 5 packs.
    auto pack = [](int id, const char* group) {
        return wire("Yixg", {{"id", id}, {"groupName", group}, {"quantity", id}});
    };
    Json set = wire("a835", {{"identifier", "set"}, {"stickers", {sticker("b", 2), sticker("c", 0)}}});
    // The first page holds its sticker directly, and the second holds two inside a set. Both kinds
    // must be found and counted.
    auto album = read<StickerAlbum>(wire("9y1H",
        {{"id", 4}, {"programName", "lucky_mirtaz_cards_2"}, {"shufflePages", {{"x", "y"}, {"z", nullptr}}},
            {"pages",
                {wire("LMN5", {{"stickers", one(sticker("a", 1))}}),
                    wire("LMN5", {{"identifier", "two"}, {"locked", true}, {"stickerSets", one(set)}})}},
            {"stickerPacks", {pack(1, "one"), pack(2, "two"), pack(4, "one")}}}));
    // The player has a and b but not c. Two of three is 66.7 percent, rounded down, and the second
    // copy of b does not count.
    EXPECT_EQ(album->completePercentage(), 66);
    EXPECT_EQ(album->getPageBySticker("c")->index, 1);
    EXPECT_TRUE(album->getPage("two")->isLuckyCardsV2);
    EXPECT_FALSE(album->isLuckyCardsV2());
    // The names come once each, in the order of their first pack. The extra parentheses keep the
    // macro from splitting the braces at the comma.
    EXPECT_EQ(album->getStickerPackGroupNames()->items(), (std::vector<Text>{"one", "two"}));
    EXPECT_EQ(album->getStickerPackGroupQuantity("one"), 5);
    // "x" is mapped to "y", while "z" is mapped to null and so keeps its own name.
    EXPECT_EQ(album->getShuffledProgramName("x") + album->getShuffledProgramName("z"), "yz");
    // An album without stickers must give 0 and not divide by zero.
    EXPECT_EQ(read<StickerAlbum>(wire("9y1H"))->completePercentage(), 0);

    auto model = make<StickerAlbumPm>();
    // No album is known yet and there is no list of pages, and the call must cope with both.
    model->unlockPages(4, nullptr);
    model->updateAlbum(read<StickerAlbum>(wire("9y1H", {{"id", 3}})));
    model->updateAlbum(album);
    // There is no page "nine". It is passed over, and "two" is still unlocked.
    model->unlockPages(4, make<List<Text>>(std::initializer_list<Text>{"nine", "two"}));
    EXPECT_FALSE(album->getPage("two")->locked);
    // The ordering is the position in the list of packs, counted from 0.
    EXPECT_EQ(model->getStickerPackById(2)->ordering, 1);
}

TEST_F(EventModels, AQuestsBetDependsOnTheNumberOfMoves)
{
    Json levels;
    for (int least : {0, 10, 50})
        levels.push_back(wire("TFuI", {{"minMoves", least}}));
    auto quest = read<PrizeQuest>(wire("Xykf", {{"betLevels", levels}}));
    // A level applies once the moves exceed its minMoves: 10 moves still use level 0, and 11 use
    // level 10. With 0 moves no level is exceeded, and the lowest is used.
    for (auto [moves, least] : {std::pair{0, 0}, {10, 0}, {11, 10}, {51, 50}}) {
        quest->movesLeft = moves;
        EXPECT_EQ(quest->getBetLevels()->minMoves, least);
    }
    // There is no sensible default bet, so a quest without levels throws.
    EXPECT_THROW(read<PrizeQuest>(wire("Xykf"))->getBetLevels(), Error);
}

TEST_F(EventModels, SpinsOnlyFillThePlayersPiggyBanks)
{
    auto model = start<PiggyBankPm>();
    answer["piggyBanks"] = {wire("CbcN", {{"id", 1}}), wire("CbcN", {{"id", 2}})};
    logInAll();
    std::string told;
    model->updated()->add(model, [&told](Ref<PiggyBank> bank) { told += Text::of(bank->value).str() + " "; });
    // Each bank gets ten times its id as its value, so the texts in `told` show which bank was
    // updated.
    auto state = [](int id) { return wire("bFgd", {{"id", id}, {"value", id * 10}, {"piggyBankFull", true}}); };
    // Bank 3 is not among the banks from the login, so it is neither reported nor added.
    events->send(read<SpinResponse>(wire("315", {{"piggyBanks", {state(2), state(3), state(1)}}})));
    model->refreshPiggyBank(1);
    reply("refreshPiggyBank", wire("CbcN", {{"id", 1}, {"value", 5}}));
    EXPECT_EQ(told, "20 10 5 ");
    // The spin had set this to true. The reply to the refresh lacks the field, and the bank must
    // not keep the old value.
    EXPECT_FALSE(model->piggyBanks->first()->piggyBankFull);
    EXPECT_EQ(model->piggyBanks->size(), 2);
}

// ---- Promotion codes ----

TEST_F(EventModels, APromotionCodeIsSentWithTheLoginOrAfterwards)
{
    auto model = start<PromotionPm>(make<PromotionCommand>());
    auto push = [](const char* code) {
        GameSignals::instance->pushNotificationMessageReceived->dispatch(
            make<PushNotificationMessage>("Promotion", JSONObject::fromString(Json{{"code", code}}.dump())));
    };
    // The login has not been requested yet, so the code is only kept for it and no call is made.
    push("EARLY");
    EXPECT_EQ(model->getPromotionCodeFromRuntimeVars(), "EARLY");
    EXPECT_TRUE(callsOf("getPromotionUserData").empty());

    // From here the login is under way and can't carry another code, so the next one needs a call
    // of its own.
    model->mobileAppLoginRequested = true;
    push("LATE");
    EXPECT_EQ(sent("getPromotionUserData")["code"], "LATE");
    reply("getPromotionUserData", wire("283", {{"promotionData", wire("284", {{"promotionCode", "LATE"}})}}));
    answer["promotionData"] = wire("284", {{"promotionCode", "EARLY"}});
    logInAll();
    // The login answers with the older code after the newer one has been settled, and must not
    // overwrite it.
    EXPECT_EQ(model->promotion()->promotionCode, "LATE");

    // The player has signed in but does not see the lobby yet. The code waits, and the lobby's
    // signal sends it.
    push("BEFORE_THE_LOBBY");
    EXPECT_EQ(callsOf("getPromotionUserData").size(), 1u);
    GameSignals::instance->lobbyBecameVisible->dispatch();
    EXPECT_EQ(sent("getPromotionUserData")["code"], "BEFORE_THE_LOBBY");
}

// ---- The happy hour ----

TEST_F(EventModels, AHappyHourContinuesOrStartsAgainAsConfigured)
{
    // `over` is what the model returns when no happy hour runs, and `anew` is the full length of
    // ten minutes.
    const double over = -1, anew = 10 * kMinute;
    struct {
        // How long ago the stored happy hour began. It has the id 1 and lasts ten minutes.
        double minutesAgo;
        // Fields that replace or extend those of the standard asset below.
        Json asset;
        // After 4 of 10 minutes, 6 are left, but another id starts anew. A renewal of -1 restarts
        // as soon as the time is over. A renewal of 30 counts from the end, so it is still over
        // after 39 minutes and starts again after 10 + 30 = 40.
        double timeLeft;
    } cases[] = {{4, {{"id", 1}}, 6 * kMinute}, {4, {{"id", 2}}, anew}, {10, {{"id", 1}}, over},
        {4, {{"id", 1}, {"resetHappyHourDataOnEveryLogin", true}}, anew},
        {10, {{"id", 1}, {"renewalInMinutes", -1}}, anew}, {39, {{"id", 1}, {"renewalInMinutes", 30}}, over},
        {40, {{"id", 1}, {"renewalInMinutes", 30}}, anew},
        // Nothing is shown without a package.
        {4, {{"id", 1}, {"url", nullptr}}, over}};
    for (auto& each : cases) {
        // Stored before the model starts, so that the login finds a happy hour that has already
        // begun.
        store()->write(
            "HappyHour.Data", make<HappyHourUserData>(1, clock->now() - each.minutesAgo * kMinute)->toDynamicObject());
        Json asset = {{"assetType", "HappyHour"}, {"url", "happy-hour"}, {"durationInSecs", 600},
            {"landscapeSupported", true}, {"portraitSupported", true}};
        asset.update(each.asset);
        answer["dynamicAssets"] = one(wire("418", asset));
        auto model = start<HappyHourPm>();
        logInAll();
        EXPECT_EQ(model->getTimeLeftForHappyHourInMs(), each.timeLeft) << each.minutesAgo << each.asset;
        EXPECT_EQ(model->shouldShowHappyHourOnScreen(), each.timeLeft != over);
        // Ends this case's context with its model, because the next start() puts another one in
        // its place.
        events->destroy();
    }
}

// ---- The lottery ----

TEST_F(EventModels, ALotteryCountsDownInItsLastMinutes)
{
    // 30 minutes are 1'800'000 ms, and the countdown starts just below that. At 0 it still shows,
    // although the game no longer runs. Negative minutes or a package url of only spaces turn it
    // off.
    struct {
        double timeLeft;
        int minutes;
        const char* pakUrl;
        bool counts, runs;
    } cases[] = {{1'800'000, 30, "a", false, true}, {1'799'999, 30, "a", true, true}, {0, 30, "a", true, false},
        {1000, -1, "a", false, true}, {1000, 30, "  ", false, true}};
    for (auto& each : cases) {
        auto game = read<LotteryGame>(wire("1503",
            {{"raffleDate", clock->now() + each.timeLeft}, {"minutesCountdown", each.minutes},
                {"topBarPakUrl", each.pakUrl}}));
        EXPECT_EQ(game->isTimeToShowCountdownTimer(), each.counts);
        EXPECT_EQ(game->isRunning(), each.runs);
    }
}

TEST_F(EventModels, ALotteryWinIsAddedOnceEvenIfItIsClaimedTwice)
{
    auto model = start<LotteryPm>();
    // Larger than 32 bits can hold, so an id that is cut down to an int anywhere would not match.
    const double id = 5'000'000'001;
    // An amount that is not a number is skipped, so the win is 100 + 2500 = 2600.
    Json result = wire("1504", {{"winAmountPerMatch", {{"3", 100}, {"4", "many"}, {"5", 2500}}}});
    answer["lotteryData"] = wire("1502", {{"games", one(wire("1503", {{"gameId", id}, {"result", result}}))}});
    logInAll();
    model->getTickets(id, 20, 10, nullptr);
    EXPECT_EQ(sent("getTickets")["gameId"], id);

    // The next list of running games arrives before the player has collected the win, and no longer contains this game.
    auto games = model->games();
    model->pollRunningGames(nullptr);
    reply("pollRunningGames", wire("yeHx", {{"value", one(wire("1503", {{"gameId", 6}}))}}));
    // `games` was fetched before the poll, so the model refills the same list instead of handing
    // out a new one.
    EXPECT_EQ(games->first()->gameId, 6);

    // The claim must work although the game has left the list. Both calls go out because neither
    // has been answered yet.
    model->claimLotteryGame(id);
    model->claimLotteryGame(id);
    for (auto& call : callsOf("claimLotteryGame"))
        call->reply(Json{{"success", true}, {"data", wire("1508", {{"gameId", id}})}}.dump());
    // The win has been paid by now, so a third claim sends nothing.
    model->claimLotteryGame(id);
    EXPECT_EQ(callsOf("claimLotteryGame").size(), 2u);
    EXPECT_EQ(user->userBalanceModel(), 5000 + 2600);
    EXPECT_FALSE(model->isActive());
}

// ---- Cash races ----

TEST_F(CashRaces, GroupsGetDistinctPlacesNamesAndPrizes)
{
    // The race has to know who is signed in to call that player's group "YOU".
    logIn();
    auto race = read<CashRaceGameData>(
        wire("kyiC", {{"groups", {group(0, 2, {kMe, 8}, {{"energyPrize", 1}}), group(1, 1, {9}), group(2, 1, {})}}}));
    Text rows = "";
    for (auto each : race->getGroupsSortedByViewRank())
        rows += each->getGroupName() + "=" + each->viewRank + " ";
    // Two groups share rank 1, so the view ranks 1, 2 and 3 are handed out to keep the places
    // distinct. A group with one other player has that player's name.
    EXPECT_EQ(rows, "Player9=1 Group 2=2 YOU=3 ");
    // The real rank stays 2, even though the row is shown in place 3.
    EXPECT_EQ(race->getAppUser()->groupRank, 2);

    Json bands;
    for (int rank : {1, 2, 4, 11})
        bands.push_back(wire("3hGL", {{"rank", rank}}));
    auto definition = read<CashRaceDefinition>(wire("r2pZ", {{"prizes", bands}, {"leaderboardMode", true}}));
    // A band reaches from its rank to just before the next one. Rank 3 falls into the band that
    // starts at 2, ranks beyond 11 stay in the last band, and 0 has none.
    for (auto [rank, band] : {std::pair{0, -1}, {3, 1}, {11, 3}, {50, 3}})
        EXPECT_EQ(definition->getPrizeDefinitionIndexForRank(rank), band);
    // Of these three races, only this one gives the player a prize. The last one has no groups at
    // all, which must not fail.
    EXPECT_TRUE(race->shouldDisplayEndPopup(definition));
    EXPECT_FALSE(read<CashRaceGameData>(game(1, 1))->shouldDisplayEndPopup(definition));
    EXPECT_FALSE(read<CashRaceGameData>(wire("kyiC"))->shouldDisplayEndPopup(definition));
}

TEST_F(CashRaces, ARoomKeepsTheLastGameOfEachOfItsRaces)
{
    ModuleAppendices::install();
    // No variable holds this model, because the room and the checks at the end reach it through
    // CashRacePm::instance.
    make<CashRacePm>()->init();
    logIn();
    make<SlotRoomSignals>()->init();
    auto room = make<SlotRoomCashRacePm>();
    room->iocInit();
    auto race = [](int id, int priority, const char* pakUrl, Json current = Json()) {
        Json definition = {
            {"gameDefinitionId", id}, {"roomIds", {3}}, {"lobbyPakPriority", priority}, {"lobbyPakUrl", pakUrl}};
        return wire("lQX9", {{"cashRaceDefinition", wire("r2pZ", definition)}, {"gameData", current}});
    };
    // The last entry has no definition and must be passed over without disturbing the others.
    room->onRoomLoginResponse(read<RoomLoginResponse>(
        wire("130", {{"cashRaces", {race(1, 5, "a", game(1, 101)), race(2, 9, ""), race(3, 7, "c"), wire("lQX9")}}})));
    // Races 1 and 3 both belong to room 3, and the higher lobbyPakPriority wins: 7 against 5.
    EXPECT_EQ(
        SharedMap::invoke("CashRacePm.findCashRace", arrayOf(3)).as<HashMap>()->getValue("lobbyPakUrl"), Value("c"));
    EXPECT_TRUE(SharedMap::invoke("CashRacePm.findCashRace", arrayOf(4)).isNull());

    // Feeds the room the games of a spin's answer, then returns what the next spin request would
    // ask for: the ids of the known games, and the definitions of the races without a game.
    auto spin = [&](Json games) {
        room->onSpinResponse(read<SpinResponse>(wire("315", {{"cashRace", wire("uCAL", {{"gameDatas", games}})}})));
        auto request = make<JSONObject>();
        SpinRequest::RequestDecoration()->dispatch(request);
        Json asked = Json::parse(request->asString().str())["cashRaceDataRequest"];
        return asked["gameIds"].dump() + asked["gameDefinitionIds"].dump();
    };
    // Game 9 belongs to no race of this room and is ignored. Race 3 has no game yet, so it is
    // asked for by its definition.
    EXPECT_EQ(spin({game(1, 101, 10), game(2, 201), game(9, 901)}), "[101,201][3]");
    // Game 201 no longer contains the player, so race 2 loses its game and is asked for by
    // definition again.
    EXPECT_EQ(spin({game(1, 101, 20), game(2, 201, 0, 99)}), "[101][2,3]");
    EXPECT_EQ(room->getGameDataByDefinition(1)->timestamp, 20);

    room->onViewFullyAckedGame(read<CashRaceGameAckResponse>(
        wire("cRKy", {{"gameId", 101}, {"gameDefinitionId", 1}, {"nextGameData", game(1, 102)}})));
    // Game 101 was replaced by 102 when it was acknowledged. Late data for it must not bring it
    // back, even with a newer timestamp.
    EXPECT_EQ(spin(one(game(1, 101, 30))), "[102][2,3]");
    room->iocDestroy();

    // Returns true only the first time, so the caller can tell a repeated acknowledgement.
    EXPECT_TRUE(CashRacePm::instance->noteAcknowledged(101));
    EXPECT_FALSE(CashRacePm::instance->noteAcknowledged(101));
}

// ---- Clubs ----

TEST_F(Clubs, TheRankingIsUpdatedAndThePlayerIsInOneClub)
{
    logInWith(one(
        wire("Owby", {{"clubs", {club(1, 1, true), club(2, 2), club(4, 4)}}, {"appPlayerClub", club(1, 1, true)}})));
    // Clubs 3 and 9 are new and are sorted in by rank. Club 2 arrives with rank 0, which does not
    // replace its known rank 2.
    model->updateClubs(readAll<Club>({club(3, 3), club(9, 9), club(2, 0)}), false, true);
    EXPECT_EQ(ranking(), "12349");
    EXPECT_EQ(model->getClub(2)->rank, 2);

    std::string told;
    model->clubUpdated()->add(model, [&told](Ref<Club> each) { told += std::to_string(int(each->id)); });
    model->updateClub(read<Club>(club(4, 4, true)));
    // The player moves from club 1 to club 4, so both have changed: first the club that was
    // updated, then the one that was left.
    EXPECT_EQ(told, "41");
    EXPECT_EQ(model->getAppPlayerClub()->id, 4);
    // The player's own club now arrives without the player, so there is no own club, and nothing
    // to poll for.
    model->updateClub(read<Club>(club(4, 4)));
    EXPECT_FALSE(model->getAppPlayerClub());
    EXPECT_FALSE(model->createDataPollingRequest());
}

TEST_F(Clubs, TwoClubGroupsAreIgnored)
{
    // With two groups it is unclear which one counts, so the model takes neither. Later calls then
    // have no group to work on and must change nothing.
    logInWith({wire("Owby"), wire("Owby")});
    model->initClubs(readAll<Club>(one(club(1, 1, true))), false, false);
    model->updateClub(read<Club>(club(1, 1, true)));
    EXPECT_FALSE(model->getClubGroup());
    EXPECT_EQ(ranking(), "");
    EXPECT_FALSE(model->isMirtazAppUserClubGoalsReadyToClaim());
}

TEST_F(Clubs, OnlyTheLatestUpdateOfAClubIsShown)
{
    auto level = [](int number, const char* status) {
        return wire("qkzp", {{"levelNumber", number}, {"levelStatus", status}});
    };
    logInWith(one(wire("Owby", {{"appPlayerClub", club(1, 1, true, {level(2, "Claimed"), level(3, "Active")})}})));
    auto queue = make<ClubNotificationsPm>();
    queue->init();
    auto receive = [&](Json list) {
        queue->processClubNotifications(readAll<ClubNotification>(list));
        Text times = "";
        for (auto each : queue->notifications())
            times += Text::of(each->notificationTime) + " ";
        return times;
    };
    // Both 10 and 20 are about club 1, so the later one pushes the older one out.
    EXPECT_EQ(receive({news(1, 10), news(2, 15), news(1, 20, 3, 0.5), news(2, 12)}), "15 20 12 ");
    EXPECT_FALSE(model->isMirtazAppUserClubGoalsReadyToClaim());
    // This removes 15, which is first in the queue, and not 12, which has the lowest time.
    queue->addShownNotification(queue->removeEarliestNotification());
    // Club 2 has already shown 15, so 14 comes too late and is not queued, while 30 replaces 20
    // for club 1.
    EXPECT_EQ(receive({news(2, 14), news(1, 30, 3, 1)}), "12 30 ");
    // The notifications also update the player's club: level 3 went from a progress of 0.5 to 1,
    // so its goals can be claimed. Level 2 was claimed before and does not count.
    EXPECT_TRUE(model->isMirtazAppUserClubGoalsReadyToClaim());
}
