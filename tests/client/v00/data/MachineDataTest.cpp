/*
 * Reads room and bonus data from short JSON texts and checks what the getters make of it. The "$"
 * field of a text selects the class, which is why SetUp registers the type libraries and the
 * default symbols before read() is called. The tests go from creating the types by id, through
 * symbols that are looked up late and sessions that stay open, to values that single machines
 * derive and to what is written back as JSON.
 */
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibrary_SlotsLegacy.h"
#include "tests/Test.h"
#include "v00/data/slot/bonusGames/JacksOrBetterGame.h"
#include "v00/data/slot/rooms/DerbyRaceData.h"
#include "v00/data/slot/rooms/MachineFreeSpinsData.h"
#include "v00/data/slot/rooms/MachineRoomStates.h"
#include "v00/ui/slot/rooms/OlderMachineExtraData.h"
#include "v00/ui/slot/rooms/kites/KitesMachine.h"
#include "v00/ui/slot/rooms/twentynudge/extradata/TwentyNudgeLoginExtraData.h"

#include "platform/clock/manual/ManualClock.h"

using sample::Json;

struct MachineData : testing::Test {
    void SetUp() override
    {
        ManualClock::install();
        OrvixDtoLibrary_Shared::init();
        OrvixDtoLibrary_Slots::init();
        OrvixDtoLibrary_SlotsLegacy::init();
        SymbolId::putDefaults();
    }
    // The cast to T comes last, so T can be a base class such as RoomState while "$" decides what
    // is created.
    template <class T> static Ref<T> read(const std::string& json)
    {
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(Text(json))));
    }
};

TEST_F(MachineData, EveryOlderTypeHasItsClassInItsMachinesPackage)
{
    for (auto [id, name] : OrvixDtoLibrary_SlotsLegacy::types()) {
        // These two cannot be created from an id alone. Later tests expect an Error for both.
        if (std::string_view(id) == "323" || std::string_view(id) == "zltK")
            continue;
        auto object = read<Object>(std::string(R"({"$": ")") + id + "\"}");
        EXPECT_EQ(object->classOf().simpleName(), name);
    }
    for (Text name : {"data.slot.rooms.zeusiii.ZeusIIIFreeSpinsData", "data.slot.rooms.cars2.Cars2LoginExtraData",
             "ui.slot.rooms.arctic.ArcticLoginExtraData", "ui.slot.rooms.loginresponse.FreeSpinsSymbolCount",
             "ui.slot.rooms.twentynudge.extradata.TwentyNudgeNudgeWeight"})
        EXPECT_TRUE(Class::findNamed("com.orvanta.client.v00." + name)) << name.str();
}

TEST_F(MachineData, SymbolsAreLookedUpWhenTheyAreAskedFor)
{
    // "Late" is not registered yet, and reading the state still succeeds. Only the getter looks
    // the name up, so it throws now and finds the symbol once it has been put. For a field that is
    // not set, this class returns null, while CruiseRoomState throws.
    auto guarded = read<SwappableRoomState>(R"({"$": "3f8F", "swappableSymbolIdMainGame1": "Late"})");
    auto plain = read<CruiseRoomState>(R"({"$": "81", "swappableSymbolIdMainGame1": "H2"})");
    EXPECT_FALSE(guarded->swappableSymbolIdFreeSpins3());
    EXPECT_THROW(guarded->swappableSymbolIdMainGame1(), Error);
    auto late = SymbolId::put(make<SymbolId>("Late"));
    EXPECT_EQ(guarded->getReflectedProperty("swappableSymbolIdMainGame1"), Value(late));
    EXPECT_TRUE(plain->swappableSymbolIdMainGame1() == SymbolId::High2);
    EXPECT_THROW(plain->swappableSymbolIdMainGame2(), Error);

    auto fireworks = read<FireworksRoomState>(R"({"$": "zltK", "reelWildValues": [[], ["W5"]]})");
    EXPECT_TRUE(fireworks->getWildSymbolIdsForReel(1)->first() == SymbolId::Wild5);
    // Unlike the symbols above, a missing list of wild values fails while the object is read.
    EXPECT_THROW(read<FireworksRoomState>(R"({"$": "zltK"})"), Error);
}

TEST_F(MachineData, ABonusGameKeepsTheSessionOpenUntilItIsOver)
{
    // Each text is the inside of an object, and the loop adds the braces. A bonus game that is
    // absent does not hold the session open. In the last two cases the hand is finished, but a
    // round that is left keeps the session open.
    std::pair<const char*, bool> cases[] = {{R"("$": "92")", true},
        {R"("$": "92", "luckyBoxGame": {"$": "202"})", false},
        {R"("$": "92", "luckyBoxGame": {"$": "202", "gameOver": true})", true},
        {R"("$": "102", "doubleOrNothingGame": {"$": "192"})", true},
        {R"("$": "102", "bonusGame": {"$": "198", "roundsLeft": 1, "currentHand": {"$": "199", "finished": true}})",
            false},
        {R"("$": "102", "bonusGame": {"$": "198", "currentHand": {"$": "199", "finished": true}})", true}};
    for (auto [fields, isFinished] : cases)
        EXPECT_EQ(read<RoomState>(std::string("{") + fields + "}")->isSpinSessionFinished(), isFinished) << fields;

    auto hand = read<JacksOrBetterHand>(R"({"$": "199", "cardsIds": [1, 52], "winningType": "Quads"})");
    // The card ids count from 1 in the JSON and from 0 in the getter, so 52 becomes 51.
    EXPECT_EQ(hand->getCardsIds()->last(), 51);
    EXPECT_EQ(hand->getWinningType()->order(), 7);
    EXPECT_THROW(read<JacksOrBetterHand>(R"({"$": "199", "winningType": "Pair"})"), Error);
}

TEST_F(MachineData, SingleMachinesCalculateTheirOwnData)
{
    auto hot = read<HotFreeSpinsData>(R"({"$": "OG9p", "freeSpinsOrder": ["p", "p", "q", "p"]})");
    EXPECT_EQ(hot->getSpinCountFrameLabelForIndex(1) + hot->getSpinCountFrameLabelForIndex(2)
            + hot->getSpinCountFrameLabelForIndex(3),
        "#23#11#43");
    // Index 1 repeats the "p" before it, while index 2 changes from "p" to "q".
    EXPECT_TRUE(!hot->isSpinHasNewSlot(1) && hot->isSpinHasNewSlot(2));

    auto nudges = read<TwentyNudgeLoginExtraData>(R"({"$": "461", "nudgeWeightLists": [{"$": "463", "symbolName": "H1",
        "weights": [{"$": "462", "value": "never", "weight": 0}, {"$": "462", "value": "up", "weight": 2}]}]})");
    // "never" has the weight 0, so a choice by weight can only give "up", and the test does not
    // depend on chance.
    EXPECT_EQ(nudges->getNudgeIndicatorForSymbol("H1"), "up");
    EXPECT_TRUE(nudges->getNudgeIndicatorForSymbol("H2").isNull());

    auto jackpots = read<TripleWildLoginExtraData>(
        R"({"$": "312", "smallJackpotFactorFromTotalBet": 10, "bigJackpotFactorFromTotalBet": 40})");
    EXPECT_EQ(jackpots->getFactorFromTotalBet(TripleWildJackpotType::BIG), 40);
    // Without a type the small factor is used.
    EXPECT_EQ(jackpots->getFactorFromTotalBet(nullptr), 10);
    auto mode = make<SpinRequestFreeSpinsModeExtraData>();
    mode->freeSpinsMode = 2;
    // Both sides are parsed, so the order of the keys and the spaces do not matter. This type can
    // be written but not read.
    EXPECT_EQ(Json::parse(mode->toJSONObject()->asString().str()), Json::parse(R"({"$": "323", "freeSpinsMode": 2})"));
    EXPECT_THROW(read<Object>(R"({"$": "323"})"), Error);

    auto paris = read<ParisRoomState>(R"({"$": "93", "roomId": 4, "jackpot": {"$": "60", "score": 5}})");
    // roomId and the jackpot's score are read but not written back.
    EXPECT_EQ(
        Json::parse(paris->toJSONObject()->asString().str()), Json::parse(R"({"$": "93", "jackpot": {"$": "60"}})"));

    auto derby = read<DerbyRoomState>(R"({"$": "oS5G", "derbyRacerDatas": [{"$": "hoEx", "symbol": "R1"}]})");
    EXPECT_TRUE(derby->getRacerData(0) && !derby->getRacerData(1) && !derby->getRacerData(-1));
}

TEST_F(MachineData, EachReelOfKitesIsInOneGroupWhateverGiantsTheResultHas)
{
    // The first number in a name such as H1.C.1.0 is the column within the giant. Columns 0, 1 and
    // 2 on neighbouring reels join these reels into one group. In the last case reel 0 shows only
    // column 1 of a giant, whose column 0 would lie left of the reels, so it stays alone, while
    // columns 0 and 1 at the right edge still join reels 3 and 4.
    std::pair<const char*, std::vector<std::vector<int>>> cases[] = {
        {R"([["L1"], ["H1.C.0.0"], ["H1.C.1.0"], ["H1.C.2.0"], ["L1"]])", {{0}, {1, 2, 3}, {4}}},
        {R"([["L1", "L2"], ["L1", "M1.B.0.0"], ["L1", "M1.B.1.0"], ["L1", "L2"], ["L1", "L2"]])",
            {{0}, {1, 2}, {3}, {4}}},
        {R"([["H1.B.1.0"], ["L1"], ["L1"], ["H1.C.0.0"], ["H1.C.1.0"]])", {{0}, {1}, {2}, {3, 4}}}};
    for (auto& [reels, groups] : cases)
        EXPECT_EQ(SlotRoomManagerKites::reelsInGroups(
                      read<SpinResult>(std::string(R"({"$": "135", "resultReels": )") + reels + "}")),
            groups);
}
