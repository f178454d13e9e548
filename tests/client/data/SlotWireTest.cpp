/*
 * Checks the slot records in both directions: the JSON that a spin request writes, and the grids,
 * features, strips, pay tables and win scales read from answers. The fixture registers three type
 * libraries and the default symbols, which must happen before a record or symbol name is looked
 * up. Helpers build JSON for cells, payouts and whole spin results, so that a test states only
 * what matters to it. Symbols and win scales are kept per class and not per record, so tests that
 * change them put them back.
 */
#include "OrvixEnvironment.h"
#include "data/lobby/RoomState.h"
#include "data/paytable/PayTable.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/ReelStripes.h"
#include "data/slot/SpinRequest.h"
#include "data/slot/SpinResponse.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/clock/manual/ManualClock.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "tests/Test.h"

namespace {

struct SlotWire : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();

    SlotWire()
    {
        OrvixEnvironment::current = OrvixEnvironment::Production;
        OrvixDtoLibrary_Shared::init();
        OrvixDtoLibrary_Slots::init();
        OrvixDtoLibrary_Mobile::init();
        SymbolId::putDefaults();
    }
    // The symbol registry outlives a test, so it is emptied here and the next fixture starts from
    // the defaults alone.
    ~SlotWire() override { SymbolId::destroy(); }

    // Reads a record from JSON that is written with ' instead of ", which needs no escapes.
    template <class T> static Ref<T> read(std::string json)
    {
        std::ranges::replace(json, '\'', '"');
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(json)));
    }
    // Returns a list of cells. `lines` contains the line of the cell on each reel, or a space.
    static std::string cells(const std::string& lines)
    {
        std::string list;
        for (size_t reel = 0; reel < lines.size(); ++reel)
            if (lines[reel] != ' ')
                list += ",{'$':'141','reel':" + std::to_string(reel) + ",'line':" + lines[reel] + "}";
        return "[" + list.substr(1) + "]";
    }
    static std::string payout(int win, const std::string& symbol, const std::string& lines)
    {
        return "{'$':'124','winAmount':" + std::to_string(win) + ",'payingSymbol':'" + symbol
            + "','symbolLocations':" + cells(lines) + "}";
    }
    static Ref<SpinResult> result(const std::string& features)
    {
        // The grid lists four reels of two lines each, so the first index is the reel and the
        // second the line. 'Odd' is deliberately not a registered symbol.
        return read<SpinResult>("{'$':'135','totalBet':100,'winAmount':260,'spinResultFeatures':[" + features
            + "],'resultReels':[['H1','L1'],['W','L1'],['H1','L1'],['L2','Odd']]}");
    }
    static std::string errorOf(const std::function<void()>& action)
    {
        // Only Error is caught, so any other exception still fails the test. "no error" makes a
        // missing exception visible in the comparison.
        try {
            action();
        } catch (const Error& error) {
            return error.message().str();
        }
        return "no error";
    }
};

} // namespace

TEST_F(SlotWire, ARequestIsWrittenWithItsNewestKeyFirst)
{
    auto request = make<SpinRequest>(7, 100, -1, make<List<Ref<SpinRequestExtraData>>>());
    // The text runs from the last key written back to the first, which is why the type id stands
    // at the end.
    EXPECT_EQ(request->toJSONObject()->asString(),
        R"({"betLeaderboardRequest":null,"demoHook":null,"requestExtraDatas":[],"vipRoom":false,"fireJackpotIds":null,)"
        R"("raraJackpotId":0,"tournamentId":-1,"totalBet":100,"roomId":7,"$":"134"})");

    request->requestExtraDatas->push(make<UpdateFastPlayRequest>(true));
    // The decoration is applied after the request has written its own keys, so "race" is the
    // newest and comes first.
    SpinRequest::RequestDecoration()->addOnce([](Ref<JSONObject> json) { json->putInt("race", 3); });
    Text text = request->toJSONObject()->asString();
    EXPECT_TRUE(text.startsWith(R"({"race":3,)")) << text.view();
    EXPECT_TRUE(text.contains(R"([{"fastPlayMode":true,"$":"324"}])")) << text.view();
}

TEST_F(SlotWire, TheResultsOfOneAnswerComeInTurn)
{
    auto response = read<SpinResponse>(
        "{'$':'315','roomState':{'$':'95','roomId':1},'roomStates':[{'$':'95','roomId':2},{'$':'95','roomId':3}]}");
    // Each move replaces roomState with the next entry of roomStates. Room 1 is the current state
    // at the start, so rooms 2 and 3 follow.
    for (int roomId : {2, 3}) {
        ASSERT_TRUE(response->hasMultipleResults());
        response->moveNextResult();
        EXPECT_EQ(response->roomState->roomId, roomId);
    }
    EXPECT_FALSE(response->hasMultipleResults());
    EXPECT_FALSE(read<SpinResponse>("{'$':'315'}")->hasMultipleResults());
}

TEST_F(SlotWire, PayoutsComeHighestFirstAndTheirCellsOnce)
{
    // The wins arrive as 50, 200, 10 to show that the order comes from sorting and not from the
    // JSON.
    auto spin = result(payout(50, "L1", "111") + "," + payout(200, "H1", "000") + "," + payout(10, "L1", " 11"));
    auto payouts = spin->getPayoutSpinResultFeatures();
    ASSERT_EQ(payouts->size(), 3);
    EXPECT_EQ(std::vector({payouts[0]->winAmount, payouts[1]->winAmount, payouts[2]->winAmount}),
        std::vector({200., 50., 10.}));
    // The three payouts name 3 + 3 + 2 cells, but the last two cells are already part of the first
    // payout, which leaves 6.
    EXPECT_EQ(spin->getPayoutWinningSymbols()->size(), 6);
    EXPECT_EQ(spin->getSpinResultFeaturesBySymbol(SymbolId::Low1)->size(), 2);
    // This payout begins on reel 1, so it doesn't count as left to right and has no line on reel
    // 0.
    EXPECT_FALSE(payouts[2]->isLeftToRightWin());
    EXPECT_EQ(payouts[2]->getLineNumberAtReel(0), -1);
    // The longest payout covers three of the four reels. The next check covers all four.
    EXPECT_FALSE(spin->containsFullReelWin());
    EXPECT_TRUE(result(payout(5, "L1", "1111"))->containsFullReelWin());

    // Changing this list doesn't change the spin.
    payouts->clear();
    EXPECT_EQ(spin->getPayoutSpinResultFeatures()->size(), 3);
}

TEST_F(SlotWire, AGridIsNeededAndCheckedAndMayHoldNamesThatAreUnknown)
{
    auto spin = result("");
    EXPECT_EQ(spin->getSymbolId(1, 0), SymbolId::Wild.ref());
    EXPECT_TRUE(spin->containsSymbolId("Odd"));
    // An unknown name stays usable as text and fails only when it is turned into a SymbolId.
    EXPECT_EQ(errorOf([&] { spin->getSymbolId(3, 1); }), "Unknown SymbolId: Odd");
    EXPECT_THROW(spin->getSymbolAt(4, 0), RangeError);
    EXPECT_THROW(spin->getSymbolAt(0, -1), RangeError);
    // A result without a grid is refused, as is a reel that is a plain string instead of a list.
    EXPECT_THROW(read<SpinResult>("{'$':'135','winAmount':5}"), Error);
    EXPECT_THROW(read<SpinResult>("{'$':'135','resultReels':['H1']}"), Error);
}

TEST_F(SlotWire, FeaturesAreFoundByKindAndByName)
{
    auto spin =
        result("{'$':'nobody'},{'$':'115','freeSpinsCount':8},{'$':'5QHf','features':[{'$':'LaUX','name':'Inner'}]},"
               "{'$':'LaUX','name':'JackpotWon','properties':[null,{'$':'74','key':'n','value':' 12abc'},"
               "{'$':'74','key':'n','value':'5'},{'$':'74','key':'word','value':'abc'}]}");
    // The feature with the unknown type 'nobody' is dropped, which leaves three of the four.
    EXPECT_EQ(spin->getSpinResultFeatures()->size(), 3);
    EXPECT_TRUE(spin->hasAnyWin());
    EXPECT_EQ(spin->feature<FreeSpinsSpinResultFeature>()->betLineNumber, 0);
    // A kind that doesn't occur gives null and not an empty list, so callers must check before
    // they iterate.
    EXPECT_FALSE(spin->getSpinResultFeaturesByType(SpinResultFeatureType::Payout));
    // 'Inner' sits inside another feature, and the search by name doesn't descend into it.
    EXPECT_FALSE(spin->getGenericSpinResultFeature("Inner"));

    auto jackpot = spin->getGenericSpinResultFeatureStartsWith("Jackpot");
    // The null property is skipped and the first 'n' wins over the second. Its value ' 12abc'
    // reads as 12: the leading space and the trailing letters are ignored, while a text without
    // leading digits throws below.
    EXPECT_EQ(jackpot->getPropertyInt("n"), 12);
    EXPECT_EQ(jackpot->getPropertyInt("missing", 7), 7);
    EXPECT_EQ(errorOf([&] { jackpot->getPropertyInt("word"); }), "Illegal int value for property 'word' - abc");
    EXPECT_EQ(errorOf([&] { jackpot->location(); }), "Symbol Location list is empty");
}

TEST_F(SlotWire, EveryKindOfFeatureIsReadFromItsTypeIdAlone)
{
    for (std::string id : {"109", "110", "113", "114", "115", "117", "120", "122", "123", "124", "125", "128", "136",
             "138", "139", "144", "145", "LaUX", "5QHf", "MGSv", "SPd1", "yNGA", "dD6k"}) {
        auto feature = read<SpinResultFeature>("{'$':'" + id + "','symbolLocations':" + cells(" 2") + "}");
        ASSERT_TRUE(feature) << id;
        EXPECT_TRUE(feature->location()->equalsTo(1, 2)) << id;
    }
    // Null cells aren't counted, but a cell without any fields is.
    EXPECT_EQ(read<SpinResultFeature>("{'$':'124','symbolLocations':[null,{'$':'141'}]}")->symbolCount(), 1);
    EXPECT_EQ(read<SpinResultFeature>("{'$':'124','symbolLocations':null}")->symbolCount(), 0);
    auto swaps = read<SwappableSymbolSpinResultFeature>("{'$':'139','swappableSymbols':{'X1':'H2'}}");
    EXPECT_EQ(swaps->getSymbolIdOfSwappableSymbolId("X1"), SymbolId::High2.ref());
    auto sticky = read<StickyWildSpinResultFeature>(
        "{'$':'138','oldStickWilds':" + cells(" 0 2") + ",'newStickWilds':" + cells(" 0") + "}");
    // Old wilds are on reels 1 and 3 and the new one is on reel 1. The old come first and a reel
    // that occurs twice is kept twice.
    EXPECT_EQ(sticky->getAllStickReels()->items(), std::vector({1, 3, 1}));
    sticky = read<StickyWildSpinResultFeature>("{'$':'138','oldStickWilds':[null],'newStickWilds':[{'$':'141'},null]}");
    // The nulls are skipped, and a cell without a reel counts as reel 0.
    EXPECT_EQ(sticky->getAllStickReels()->items(), std::vector({0}));
}

TEST_F(SlotWire, FreeSpinsAreOverWhenNoneIsLeftAndNoRespinIsDue)
{
    // A missing spinsRemaining counts as 0. A respin that is due keeps the feature open at 0 and
    // isn't deducted; without one, a spin is deducted even in the finished state.
    for (auto [keys, isFinished, deducts] : {std::tuple{"'spinsRemaining':8", false, true},
             {"'spinData':{'$':'61','respinRequired':true}", false, false}, {"'spinData':{'$':'61'}", true, true}}) {
        auto data = read<FreeSpinsData>(std::string("{'$':'55',") + keys + "}");
        EXPECT_EQ(data->isFinished(), isFinished) << keys;
        EXPECT_EQ(data->shouldDeductSpinsRemaining(), deducts) << keys;
    }
}

TEST_F(SlotWire, AWinThatReachesAThresholdIsOfTheNextScale)
{
    // The scale follows from the win divided by the bet: 199 on 100 is below 2 and Low, 200
    // reaches it and is Medium. Only a win of exactly 0 is None, so -5 is Low.
    for (auto [win, scale] : {std::pair{0, "None"}, {-5, "Low"}, {199, "Low"}, {200, "Medium"}, {999, "MediumPlus"},
             {1000, "Big"}, {2000, "Mega"}, {5000, "Super"}})
        EXPECT_EQ(WinScale::compute(win, 100)->name(), scale) << win;
    EXPECT_EQ(WinScale::compute(0, 0)->name(), "None");
    // A bet of 0 is accepted, and a win on it gets the scale Epic.
    EXPECT_EQ(WinScale::compute(1, 0)->name(), "Epic");

    WinScale::initToDefault(read<WinScales>(
        "{'$':'146','winScaleLow':1,'winScaleMedium':2,'winScaleMediumPlus':2.5,'winScaleBig':4,'winScaleMega':8}"));
    // Each number is the end of its scale: 250 on 100 reaches the 2.5 of MediumPlus and becomes
    // Big. No end is given for Super, so a win that reaches the 8 of Mega is Epic.
    EXPECT_EQ(WinScale::compute(250, 100)->name(), "Big");
    EXPECT_EQ(WinScale::compute(800, 100)->name(), "Epic");
    // Null restores the built-in thresholds. They belong to the class, so without this the custom
    // ones would reach later tests.
    WinScale::initToDefault(nullptr);
    EXPECT_EQ(WinScale::compute(250, 100)->name(), "Medium");
}

TEST_F(SlotWire, SymbolsKeepTheirPlacesAndEndWithTheRoom)
{
    ASSERT_EQ(SymbolId::getAll()->size(), 112);
    EXPECT_EQ(SymbolId::getAll()->first()->symbolName, "H1");
    EXPECT_EQ(SymbolId::getAll()->last()->symbolName, "RAID");
    int place = SymbolId::getAll()->indexOf(SymbolId::Wild);
    // Putting a symbol under a name that exists replaces it at the same index instead of appending
    // it.
    auto wild = SymbolId::put(make<SymbolId>("W"));
    EXPECT_EQ(SymbolId::getAll()->indexOf(wild), place);

    SymbolId::destroy();
    EXPECT_EQ(errorOf([] { SymbolId::getByName("L1"); }), "Unknown SymbolId: L1");
    SymbolId::putDefaults();
    // After the registry is rebuilt, the Wild constant and the lookup by name must again give the
    // same object.
    EXPECT_EQ(SymbolId::getByName("W"), SymbolId::Wild.ref());
}

TEST_F(SlotWire, ALargeSymbolGrowsWithEachCellThatIsAdded)
{
    auto cell = [](int line) {
        // The cells are named H1.D.0, H1.D.1 and so on, and share the matrix name H1.D, through
        // which they find each other.
        return SymbolId::put(make<SymbolId>(Text("H1.D.") + line))->setMatrixData("H1.D", 0, line);
    };
    auto top = cell(0), middle = cell(1);
    // The middle cell is the last line only until the third is registered, so the answer depends
    // on what has been added so far.
    EXPECT_TRUE(middle->isLastLineCell());
    auto bottom = cell(2);
    EXPECT_FALSE(middle->isLastLineCell());
    EXPECT_EQ(middle->getCellAbove(), top);
    EXPECT_EQ(middle->getCellBelow(), bottom);
    EXPECT_FALSE(bottom->getCellBelow());
    EXPECT_EQ(bottom->payTableIdentifier, "H1");
    // An ordinary symbol acts as its own cell below, whereas the bottom cell of a large symbol has
    // none.
    EXPECT_EQ(SymbolId::Low1->getCellBelow(), SymbolId::Low1.ref());
    EXPECT_EQ(errorOf([] { SymbolId::Low1->getAllMatrixSymbols(); }), "SymbolType is not Matrix Symbol - L1");
}

TEST_F(SlotWire, StripsEndAtTheFirstEmptyReel)
{
    auto strips = read<ReelStripes>("{'$':'127','reel0':['L1','','H2'],'reel1':['B1'],'reel2':[],'reel3':['B1']}");
    auto reels = strips->toSymbolReels();
    // Reel 2 is empty, so the conversion stops there and leaves out reel 3 although it has a
    // symbol. The empty name within reel 0 is just skipped.
    ASSERT_EQ(reels->size(), 2);
    EXPECT_EQ(reels[0]->items(), std::vector({SymbolId::Low1.ref(), SymbolId::High2.ref()}));
    // Unlike the conversion, this search goes on past the empty reel. It starts at reel 2, so the
    // B1 on reel 1 is passed over.
    EXPECT_EQ(strips->firstReelWithSymbol(SymbolId::FreeSpins, 2), 3);
    // A symbol that is on none of the reels gives 9, not a negative number.
    EXPECT_EQ(strips->firstReelWithSymbol(SymbolId::Wild), 9);
    EXPECT_EQ(strips->reelsWithSymbolCount(0, SymbolId::FreeSpins), 2);
    EXPECT_EQ(errorOf([&] { strips->getReelSymbols(10); }), "Unknown reel number: 10");
}

TEST_F(SlotWire, SpinPropertiesNeedEasingsThatAreKnown)
{
    auto properties = read<SpinProperties>(
        "{'$':'133','spinStartEase':'None','regularStopDelays':[0,300.9],'spinSpeedChangers':"
        "[null,{'$':'aUou','name':'Stop','duration':2,'easeMethod':'BackEaseOut','easeParams':[]}]}");
    // The fraction is cut off and not rounded: 300.9 becomes 300.
    EXPECT_EQ(properties->stopDelays->regular->items(), std::vector({0, 300}));
    EXPECT_FALSE(properties->getSpinSpeedChanger("Stop")->easeParams);
    auto copy = properties->clone();
    copy->getSpinSpeedChanger("Stop")->duration = 1;
    EXPECT_EQ(properties->getSpinSpeedChanger("Stop")->duration, 2);
    // The clone has its own speed changers but shares the stop delays, so a change to the delays
    // of one would show in the other.
    EXPECT_EQ(copy->stopDelays, properties->stopDelays);

    // The start ease is required: a missing name and an unknown one are both refused.
    EXPECT_THROW(read<SpinProperties>("{'$':'133'}"), Error);
    EXPECT_THROW(read<SpinProperties>("{'$':'133','spinStartEase':'Wobble'}"), Error);
}

TEST_F(SlotWire, APayTableKnowsOneToFifteenAppearances)
{
    auto table = read<PayTable>(
        "{'$':'306','symbols':[{'$':'307','symbolName':'H1','payFactor3Appearances':5,'payFactor15Appearances':9}]}");
    auto symbol = table->getPayTableSymbol("H1");
    // Four appearances have no factor in the JSON and pay 0. A count of 16 is outside the table
    // and throws instead.
    for (auto [appearances, factor] : {std::pair{3, 5}, {4, 0}, {15, 9}})
        EXPECT_EQ(symbol->getPayFactorForAppearances(appearances), factor);
    EXPECT_THROW(symbol->getPayFactorForAppearances(16), Error);
    EXPECT_FALSE(table->getPayTableSymbol("H2"));
}
