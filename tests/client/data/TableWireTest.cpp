/*
 * Checks the records of the blackjack, baccarat, roulette and video poker tables: which keys the
 * requests write, what the answers contain, and the rules computed from them, such as hand scores,
 * turns and bet totals. The fixture signs in player 7 through the global UserPm, since the games
 * find the app user by that id. Most tests feed short JSON to read and question the record; the
 * request test goes the other way and compares written keys through shown. The card clip test also
 * needs the clip fixture and a registered clip library.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "OrvixEnvironment.h"
#include "data/baccarat/BaccaratRequests.h"
#include "data/baccarat/BaccaratResponses.h"
#include "data/baccarat/BaccaratRoomLoginRequest.h"
#include "data/blackjack/BlackjackRequests.h"
#include "data/blackjack/BlackjackResponses.h"
#include "data/blackjack/BlackjackRoomLoginRequest.h"
#include "data/blackjack/BlackjackUtils.h"
#include "data/roulette/RouletteRequests.h"
#include "data/roulette/RouletteResponses.h"
#include "data/videopoker/VideoPokerDealRequest.h"
#include "data/videopoker/VideoPokerResponses.h"
#include "pm/UserPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

namespace {

// A test with a signed-in player whose id is 7.
struct TableWire : ClipTest {
    TableWire()
    {
        OrvixEnvironment::current = OrvixEnvironment::Production;
        OrvixDtoLibrary_Shared::init();
        UserPm::instance = make<UserPm>();
        UserPm::instance->user = make<User>();
        UserPm::instance->user->id = 7;
    }
    // The signed-in player is global and would otherwise carry over into later tests.
    ~TableWire() override { UserPm::instance = nullptr; }

    // Reads a record from JSON that is written with ' instead of ", which needs no escapes.
    template <class T> static Ref<T> read(std::string json)
    {
        std::ranges::replace(json, '\'', '"');
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(json)));
    }
    // Writes JSON as text, with the keys in their original order.
    static std::string shown(const Value& json)
    {
        std::string text;
        if (auto object = json.as<JSONObject>()) {
            // The object's list starts with the newest key, so each entry is put in front of the
            // text so far. With b added after a, the text grows from "b:2" to "a:1 b:2".
            for (auto* node = object->head(); node; node = node->next)
                text = node->key.str() + ":" + shown(node->value) + (text.empty() ? "" : " ") + text;
            return "{" + text + "}";
        }
        if (auto array = json.as<JSONArray>()) {
            for (int i = 0; i < array->getLength(); ++i)
                text += (i ? " " : "") + shown(array->itemAt(i));
            return "[" + text + "]";
        }
        return json.isNull() ? "null" : json.toText().str();
    }
    // Builds a hand of spades in the given order, which matters because some rules look at the
    // first card. An empty vector gives a hand with an empty card list.
    static Ref<BlackjackPlayerHand> hand(std::vector<int> numbers, std::string state = "Playing")
    {
        std::string cards;
        for (int number : numbers)
            cards += std::string(cards.empty() ? "" : ",")
                + "{'$':'E3G1','suit':'Spade','number':" + std::to_string(number) + "}";
        return read<BlackjackPlayerHand>("{'$':'2m9I','handState':'" + state + "','cards':[" + cards + "]}");
    }
    template <class T> static Ref<List<T>> list(std::vector<T> items) { return make<List<T>>(items); }
    static std::string errorOf(const std::function<void()>& action)
    {
        try {
            action();
        } catch (const Error& error) {
            return error.message().str();
        }
        return "no error";
    }
};

} // namespace

TEST_F(TableWire, EveryTypeIdOfTheTablesHasItsClass)
{
    for (auto& type : OrvixDtoLibrary_Shared::types())
        for (auto game : {"Blackjack", "Baccarat", "Roulette", "VideoPoker"})
            if (Text(type.className).startsWith(game)) {
                EXPECT_TRUE(Class::findSimplyNamed(type.className)) << type.className;
            }
}

TEST_F(TableWire, RequestsWriteTheirKeysAndNoOthers)
{
    auto ace = make<VideoPokerCard>(VideoPokerCardRank::Ace, VideoPokerCardSuit::Spades);
    auto hooked = make<VideoPokerHand>(list<Ref<VideoPokerCard>>({ace}));
    // The win data is set to show that it is left out: the hooked hand in the last case is written
    // with its cards only.
    hooked->winData = make<VideoPokerWinData>();
    // The cases also cover keys that must be absent: the poll doesn't write its third argument,
    // and a bet reason or hooked hand appears only when given. 4294967301 is 2^32 + 5, which the
    // blackjack like writes as the 32-bit value 5 and the baccarat like writes in full.
    std::pair<Ref<BaseOrvixRPCObject>, const char*> cases[] = {
        {make<BlackjackRoomLoginRequest>(1, 2), "{$:PhdJ roomId:1 time:2}"},
        {make<BaccaratRoomLoginRequest>(1, 2, 3), "{$:AEQD roomId:1 time:2 betLevelId:3}"},
        {make<BlackjackPollGameDataRequest>(1, 2, 3), "{$:gsdh roomId:1 gameId:2}"},
        {make<BlackjackSetGameBetRequest>(1, 2, 50, true, 3),
            "{$:o1sK roomId:1 gameId:2 completeBets:true actionRevision:3 gameBet:50}"},
        {make<BlackjackInsuranceRequest>(1, 2, 3, true),
            "{$:KlOy roomId:1 gameId:2 actionRevision:3 wantsInsurance:true}"},
        {make<BlackjackDoubleHitRequest>(1, 2, 3), "{$:et8m roomId:1 gameId:2 actionRevision:3}"},
        {make<BlackjackSendLikeRequest>(1, 2, 4294967301.), "{$:lfB3 roomId:1 gameId:2 userId:5}"},
        {make<BaccaratSendLikeRequest>(1, 2, 4294967301.), "{$:mZjo roomId:1 gameId:2 userId:4294967301}"},
        {make<BaccaratSetBetRequest>(1, 2, list<Ref<BaccaratBet>>({}), 3),
            "{$:Dfoa roomId:1 gameId:2 bets:[] actionRevision:3}"},
        {make<RouletteUpdateBetsRequest>(1, 2, list<Ref<RouletteBet>>({make<RouletteBet>("Red", 5, -1)}), 3),
            "{$:300026 roomId:1 gameId:2 bets:[{$:300022 betGroup:Red betAmount:5 winAmount:-1}] betRevision:3}"},
        {make<RouletteUpdateBetsRequest>(1, 2, list<Ref<RouletteBet>>({}), 3, RouletteCompleteBetReason::GameTimeout),
            "{$:300026 roomId:1 gameId:2 bets:[] betRevision:3 completeBetReason:GameTimeout}"},
        {make<VideoPokerDealRequest>(), "{$:nTZv roomId:-1 heldCardIndices:null totalBet:-1}"},
        {make<VideoPokerDealRequest>(1, list<int>({}), 5, hooked),
            "{$:nTZv roomId:1 heldCardIndices:[] totalBet:5 hookedHand:{$:E2MK cards:[{$:wTzY rank:Ace "
            "suit:Spades}]}}"},
    };
    for (auto& [request, json] : cases)
        EXPECT_EQ(shown(request->toJSONObject()), json);
    // These requests are only written. Reading one from JSON throws.
    EXPECT_THROW(make<BlackjackHitRequest>()->fromJSONObject(make<JSONObject>()), Error);
}

TEST_F(TableWire, AnAceCountsElevenUnlessTheHandExceeds21)
{
    struct {
        std::vector<int> cards;
        // The value has the high score first and the low one after the slash. At most one ace
        // counts eleven, so two aces give 11 + 1 = 12 and 1 + 1 = 2. With 1, 1, 10 the high score
        // would be 22, so only 12 is shown.
        const char* value;
        // Blackjack needs exactly two cards: 1, 5, 5 also scores 21 but doesn't qualify. The
        // second flag further requires the ace to be dealt first.
        bool blackjack = false, aceFirst = false;
    } cases[] = {{{1, 13}, "21/11", true, true}, {{13, 1}, "21/11", true}, {{1, 5, 5}, "21/11"}, {{1, 1}, "12/2"},
        {{1, 1, 9}, "21/11"}, {{1, 1, 10}, "12"}, {{1, 6, 10}, "17"}, {{13, 12, 5}, "25"}, {{}, "0"}};
    for (auto& [cards, value, blackjack, aceFirst] : cases) {
        auto dealt = hand(cards);
        EXPECT_EQ(BlackjackUtils::computeHighLowScores(dealt->cards, "/"), value);
        EXPECT_EQ(dealt->dealtWithBlackjack(), blackjack) << value;
        EXPECT_EQ(dealt->dealtWithAceBlackjack(), aceFirst) << value;
    }
    // The high value comes first: 11 + 6 = 17, then 1 + 6 = 7.
    EXPECT_EQ(BlackjackUtils::computeCardsValue(hand({1, 6})->cards)->items(), (std::vector{17, 7}));
    EXPECT_EQ(BlackjackUtils::computeHighScore(nullptr), 0);
}

TEST_F(TableWire, OnlyTheFirstTwoCardsAreDoubledAndOnlyAPairIsSplit)
{
    struct {
        const char* what;
        Ref<BlackjackPlayerHand> first, second;
        // 0 stands for the first hand, 1 for the second and -1 for none in play.
        int active;
        // Rows that leave these out expect false. Ten and queen both count ten but have different
        // numbers, so they can be doubled and not split. Once a second hand exists neither move is
        // possible, even with a pair in play.
        bool canDouble = false, canSplit = false;
    } cases[] = {
        {"a pair", hand({8, 8}), nullptr, 0, true, true},
        {"ten and queen", hand({10, 12}), nullptr, 0, true},
        {"three cards", hand({2, 2, 2}), nullptr, 0},
        {"standing", hand({8, 8}, "Stand"), nullptr, -1},
        {"after a split", hand({8, 8}), hand({8, 3}), 0},
        {"at the second hand", hand({8, 8}, "Stand"), hand({8, 8}), 1},
        {"not dealt in", nullptr, nullptr, -1},
        {"without cards", make<BlackjackPlayerHand>(nullptr, BlackjackHandState::Playing), nullptr, 0},
    };
    for (auto& [what, first, second, active, canDouble, canSplit] : cases) {
        auto player = make<BlackjackGamePlayerData>();
        player->hand1 = first;
        player->hand2 = second;
        EXPECT_EQ(player->getActivePlayingHand(), active) << what;
        EXPECT_EQ(BlackjackUtils::isDoubleHitPossible(player), canDouble) << what;
        EXPECT_EQ(BlackjackUtils::isSplitPossible(player), canSplit) << what;
    }
    auto pair = hand({8, 8}, "Stand"), half = pair->createForSplit();
    // The split-off hand starts with a single card and is in play, although the hand it came from
    // is already standing.
    EXPECT_EQ(half->cards->items(), std::vector{pair->getCard(0)});
    EXPECT_FALSE(half->handState->isCompleted());
    // NaN marks the new hand's win as not set, while a hand read without a win has 0. NaN never
    // equals itself, so this needs isnan and not EXPECT_EQ.
    EXPECT_TRUE(std::isnan(half->winAmount));
    EXPECT_EQ(pair->winAmount, 0);
}

TEST_F(TableWire, ThePlayerMovesOnlyInTurnAndWithAHandInPlay)
{
    using Case = std::tuple<std::string, std::string, std::string, bool>;
    // The first row meets every condition, and each other row breaks one: the game's status, whose
    // turn it is, or the state of the hand.
    for (auto [status, turnOf, state, moves] : {Case{"Playing", "7", "Playing", true},
             {"PlayingInsurance", "7", "Playing", false}, {"Shuffling", "7", "Playing", false},
             {"Playing", "8", "Playing", false}, {"Playing", "7", "Busted", false}}) {
        // The list includes an entry of unknown type between the two players, which the searches
        // must get past. Both players claim seat 2, and the first in the list is returned for it.
        auto game = read<BlackjackGameData>("{'$':'KsFL','gameStatus':'" + status + "','currentPlayerIdTurn':" + turnOf
            + ",'players':[{'$':'LKEs','userId':8,'seatNumber':2},{'$':'new'},"
              "{'$':'LKEs','userId':7,'seatNumber':2,'hand1':{'$':'2m9I','handState':'"
            + state + "'}}]}");
        EXPECT_EQ(game->isAppUserCurrentlyPlaying(), moves) << status << turnOf << state;
        EXPECT_EQ(game->getPlayerAtSeat(2)->userId, 8);
    }
    auto empty = read<BlackjackGameData>("{'$':'KsFL','gameStatus':'Playing'}");
    // Without a player list each lookup gives null or false instead of failing.
    EXPECT_FALSE(
        empty->players || empty->getAppUser() || empty->getActivePlayer() || empty->isAppUserCurrentlyPlaying());
}

TEST_F(TableWire, ARefusedDoubleIsNotApproved)
{
    for (std::string status : {"Succeed", "RejectedInsufficientFunds", "Odd"}) {
        auto answer =
            read<BlackjackPlayerActionResponse>("{'$':'YO1W','status':'" + status + "','gameData':{'$':'KsFL'}}");
        // The approval is passed on to the game data by this call, so it has to come before the
        // flag is read. An unknown status such as 'Odd' counts as not approved.
        answer->noteDoubleHit();
        EXPECT_EQ(answer->gameData()->doubleHitApproved, status == "Succeed") << status;
    }
}

TEST_F(TableWire, AnswersContainTheGame)
{
    std::string banks = "'piggyBanks':[{'$':'bFgd','id':4}]";
    auto poll = read<BlackjackProcessedObject>(
        "{'$':'YgN8'," + banks + ",'gameData':{'$':'KsFL','events':[{'$':'oWxP','data':{'seat':3}}]}}");
    EXPECT_EQ(poll->piggyBanks()->first()->id, 4);
    // The event's data has no type id, so its fields are reached by name through reflection.
    EXPECT_EQ(poll->gameData()->events->first()->data->getReflectedProperty("seat").toNumber(), 3);
    // Reflection must lead to the same game object as the accessor.
    EXPECT_EQ(poll.object()->getReflectedProperty("gameData").as<BlackjackGameData>(), poll->gameData());
    // Null and an empty list differ here. The first two answers give null, the second although
    // banks were sent, while 'bbXt' gives a list without entries for the same JSON.
    EXPECT_FALSE(read<BaccaratProcessedObject>("{'$':'C1UZ'}")->piggyBanks());
    EXPECT_FALSE(read<BlackjackProcessedObject>("{'$':'mRhs'," + banks + "}")->piggyBanks());
    EXPECT_TRUE(read<BaccaratProcessedObject>("{'$':'bbXt'," + banks + "}")->piggyBanks()->isEmpty());
    auto roulette = read<RouletteProcessedObject>("{'$':'300021'," + banks + ",'gameData':{'$':'300024','gameId':9}}");
    EXPECT_FALSE(roulette->piggyBanks());
    EXPECT_EQ(roulette->gameData()->gameId, 9);
}

TEST_F(TableWire, ACardClipShowsItsCard)
{
    // Frames count from 0 and a label belongs to the frame that follows it, so Spade_12 is frame 1
    // and Spade_1 is frame 2. With Spade_12 first, a search that compared only the beginning of a
    // label would stop too early for card 1.
    int faces = add("Faces", {showFrame(), frameLabel("#Spade_12"), showFrame(), frameLabel("#Spade_1"), showFrame()});
    add("com.orvanta.blackjack.Card", {called("realDeal", placeObject(0, faces)), showFrame()});
    definition("Faces");
    RaraPakLibrary::init();
    // createCardClip receives just the card, so the clips it needs must be registered before it is
    // called.
    RaraPakLibrary::registerLibrary(pak);
    // No label exists for card 5, so its clip stays on frame 0.
    for (auto [number, frame] : {std::pair{1, 2}, {12, 1}, {5, 0}}) {
        auto card = hand({number})->getCard(0);
        auto clip = BlackjackUtils::createCardClip(card);
        EXPECT_EQ(as<RaraClip>(clip->children().front())->currentFrame(), frame) << number;
        EXPECT_EQ(BlackjackUtils::getCard(clip), card);
    }
    // A clip that wasn't created for a card has none to return.
    EXPECT_FALSE(BlackjackUtils::getCard(show("Faces")));
    // The library is global, so this test's clips are removed again.
    RaraPakLibrary::clearLibrary();
}

TEST_F(TableWire, BaccaratBetsAreAddedByGroup)
{
    auto player = read<BaccaratGameData>(
        "{'$':'koeW','players':[{'$':'T9zj','userId':7,'bets':["
        "{'$':'ns1J','betGroup':'Tie','betAmount':10,'winAmount':90},{'$':'ns1J','betGroup':'Banker','betAmount':100},"
        "{'$':'ns1J','betGroup':'Tie','betAmount':5,'winAmount':45}]}]}")
                      ->getAppUser();
    // Tie occurs twice and its bets are added: 10 + 5 = 15 staked and 90 + 45 = 135 won. A group
    // without a bet gives 0.
    EXPECT_EQ(player->getBetAmount("Tie"), 15);
    EXPECT_EQ(player->getWinAmount("Tie"), 135);
    EXPECT_EQ(player->getBetAmount("Player"), 0);
    auto clones = BaccaratBet::cloneList(player->bets);
    // Only the clone may change. Its first Tie bet goes from 10 to 11, so the cloned list totals
    // 116 and the player's own stays at 115.
    BaccaratBet::findBet(clones, "Tie")->addBetAmount(1);
    EXPECT_EQ(BaccaratBet::getTotalBet(clones), 116);
    EXPECT_EQ(BaccaratBet::getTotalBet(player->bets), 115);
    // Bets are equal when group and amount agree. The win doesn't matter: the stored bet has won
    // 90, and the new one was given no win.
    EXPECT_TRUE(player->bets->first()->equals(make<BaccaratBet>("Tie", 10)));
    EXPECT_FALSE(player->bets->first()->equals(clones->first()));
}

TEST_F(TableWire, ARouletteGroupTakesOneBetAboveZero)
{
    auto player = read<RouletteGameData>("{'$':'300024','players':[{'$':'300025','userId':7}]}")->getAppUser();
    EXPECT_EQ(player->addNewBet("Red", 5)->winAmount, -1);
    EXPECT_EQ(errorOf([&] { player->addNewBet("Red", 5); }), "Bet already exists");
    // NaN fails every comparison, so the guard has to refuse whatever isn't above 0. A test for
    // amounts of 0 or less would let NaN through.
    for (double amount : {0., -1., NaN})
        EXPECT_EQ(errorOf([&] { player->addNewBet("Odd", amount); }), "Bet must be > 0");
    // addNewBet returns the stored bet, so the win set here shows in the player's total. The -1 on
    // Red means there is no win yet and isn't added, or the total would be 35.
    player->addNewBet("17", 1)->winAmount = 36;
    EXPECT_EQ(player->winAmount(), 36);
    // clearBets gives the player a new list instead of emptying the old one, so a list taken
    // earlier keeps its two bets.
    auto kept = player->bets;
    player->clearBets();
    EXPECT_EQ(kept->size(), 2);
    EXPECT_FALSE(player->getBet("Red"));

    auto rejected = [](std::string status) {
        return read<RouletteUpdateBetsResponse>("{'$':'300027','betStatus':'" + status + "'}")->isPlayerBetsRejected();
    };
    EXPECT_FALSE(rejected("Succeed"));
    EXPECT_TRUE(rejected("RejectedBetsTimeOver"));
    // An unknown status is read as null, and the question then throws instead of answering yes or
    // no.
    EXPECT_EQ(errorOf([&] { rejected("Odd"); }), "Unknown RouletteBetStatus null");
}

TEST_F(TableWire, VideoPokerAddsTheWinsOfAllHands)
{
    auto login =
        read<VideoPokerRoomLoginResponse>("{'$':'Lkcm','dealData':{'$':'a1Ms','totalBets':30,'hands':["
                                          "{'$':'E2MK','cards':[{'$':'wTzY','rank':'Jack','suit':'Stars'}]},"
                                          "{'$':'E2MK','winData':{'$':'X8pA','winAmount':20,'payoff':'TwoPair'}},"
                                          "{'$':'E2MK','winData':{'$':'X8pA','winAmount':60,'payoff':'Odd'}}]}}");
    EXPECT_EQ(login->mainHand()->getCardAtIndex(0)->rank->sign(), "J");
    // An unknown suit is null, but the card and its rank remain.
    EXPECT_FALSE(login->mainHand()->getCardAtIndex(0)->suit);
    EXPECT_TRUE(login->dealData->hasAnyWin());
    // The first hand has no win data and adds nothing, so the total is 20 + 60 = 80. The unknown
    // payoff 'Odd' doesn't keep its amount from counting.
    EXPECT_EQ(login->dealData->totalWinAmount(), 80);
    // A missing list of hands and an empty one must behave alike: no main hand, no win and a total
    // of 0.
    for (auto json : {"{'$':'a1Ms'}", "{'$':'a1Ms','hands':[]}"}) {
        auto deal = read<VideoPokerDealData>(json);
        EXPECT_FALSE(deal->getMainHand() || deal->hasAnyWin() || deal->totalWinAmount() != 0) << json;
    }
}
