/*
 * Checks how jackpot records read from server-style JSON behave when fields are absent, unknown or
 * repeated, and how a pool model and a settings reader use such data. The fixture registers the
 * shared record types and sets the game clock to 5000 before each test. A test then passes text
 * through read, which picks the class by the type id under '$', and examines the result. Tests
 * share no records, but the clock, the environment and the type table are global state that the
 * fixture sets up again each time.
 */
#include "GameClock.h"
#include "OrvixEnvironment.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "platform/clock/manual/ManualClock.h"
#include "pm/RaraJackpotsPm.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "tests/Test.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"

namespace {

struct JackpotRecords : testing::Test {
    // Members are initialised before the constructor body, so the manual clock is already
    // installed when GameClock::init runs.
    Ref<ManualClock> clock = ManualClock::install();

    JackpotRecords()
    {
        OrvixEnvironment::current = OrvixEnvironment::Production;
        OrvixDtoLibrary_Shared::init();
        GameClock::init(5000);
    }

    // Reads a record from JSON that is written with ' instead of ", which needs no escapes.
    template <class T> static Ref<T> read(std::string json)
    {
        // Each apostrophe becomes a quote, so the JSON passed in can't contain one inside a value.
        std::ranges::replace(json, '\'', '"');
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(json)));
    }
};

TEST_F(JackpotRecords, MissingFieldsOnlyAffectThemselves)
{
    auto fire = read<FireJackpot>("{'$':'432','id':12,'roomFeatureBarLocation':'MIDDLE'}");
    EXPECT_EQ(fire->getViewId(), "FireJackpot12");
    // 'MIDDLE' isn't a known location, so this field ends up null while the id beside it is still
    // read.
    EXPECT_FALSE(fire->roomFeatureBarLocation);
    EXPECT_FALSE(fire->getRewardByProgramName("MINI"));
    EXPECT_TRUE(read<FireJackpotSpinData>("{'$':'427'}")->getBetProgressiveJackpots()->isEmpty());
    EXPECT_TRUE(
        read<AppLoginFireJackpot>("{'$':'441','fireJackpots':[{'$':'442'}]}")->getFireJackpotsForRoom(1)->isEmpty());
    EXPECT_FALSE(read<AppLoginLingoJackpot>("{'$':'230'}")->getJackpotById(1));
    EXPECT_FALSE(read<RaraJackpotData>("{'$':'360'}")->appUser());
    EXPECT_TRUE(read<EndedRaraJackpotsDataResponse>("{'$':'359'}")->jackpots->isEmpty());
    EXPECT_EQ(read<RaraJackpotDefinition>("{'$':'363'}")->lastKnownPrizePool, 0);
}

TEST_F(JackpotRecords, AProgressiveValueFindsItsLobbyEntryByBothNames)
{
    auto entry = [](std::string reward) {
        return "{'$':'442','fireJackpotProgramName':'FIRE','programName':'" + reward + "'}";
    };
    // The four entries are MAJOR, GRAND, GRAND again and one without a programName, in the order
    // that the prizes are compared below.
    auto login = read<AppLoginFireJackpot>("{'$':'441','fireJackpots':[" + entry("MAJOR") + "," + entry("GRAND") + ","
        + entry("GRAND") + ",{'$':'442','fireJackpotProgramName':'FIRE'}]}");
    // The second and third parts of the id must match an entry's two names. Only x.FIRE.GRAND.y
    // does: its 7 goes to the first GRAND and not to the duplicate. The id x.FIRE doesn't match
    // the entry that lacks a programName either.
    for (std::string value : {"'id':'x.FIRE.GRAND.y','prizeAmount':7", "'id':'x.FIRE','prizeAmount':8",
             "'id':'x.ICE.MAJOR','prizeAmount':9", "'prizeAmount':10"})
        login->updateWinSoFar(read<ProgressiveJackpotData>("{'$':'2ThX'," + value + "}"));
    std::vector<double> prizes;
    for (auto jackpot : login->fireJackpots)
        prizes.push_back(jackpot->highestJackpotWinSoFar);
    EXPECT_THAT(prizes, testing::ElementsAre(0, 7, 0, 0));
}

TEST_F(JackpotRecords, ARaraJackpotRunsFromItsStartUntilItIsFull)
{
    // The clock stands at 5000, so a start at 5000 is active and one at 5001 is neither active nor
    // ended. With only an id, score and target are both 0, which counts as full.
    for (auto [fields, isActive, hasEnded] :
        {std::tuple{"'startTime':5000,'targetScore':10,'currentScore':9", true, false},
            {"'startTime':5001,'targetScore':10", false, false}, {"'targetScore':10,'currentScore':10", false, true},
            {"'id':1", false, true}}) {
        auto jackpot = read<RaraJackpotData>(std::string("{'$':'360',") + fields + "}");
        EXPECT_EQ(jackpot->gameIsActive(), isActive) << fields;
        EXPECT_EQ(jackpot->ended(), hasEnded) << fields;
    }
}

TEST_F(JackpotRecords, OnlyChangesOfAPoolAreReported)
{
    auto model = make<RaraJackpotsPm>();
    model->onRaraJackpotPrizePoolResponse(
        read<UserRaraJackpotsResponse>("{'$':'366','jackpotDefinitions':[{'$':'363','id':1},{'$':'363','id':2,'roomIds'"
                                       ":[7]},{'$':'363','id':3,'roomIds':[7]}]}"));
    int told = 0;
    model->jackpotListUpdated()->add(model, [&] { ++told; });
    // The first call raises a pool from 0 to 500, the second brings the same value and room 8
    // belongs to no jackpot, so listeners hear of one change.
    for (double room : {7, 7, 8})
        model->updatePrizePool(room, 500);
    EXPECT_EQ(told, 1);
    // Jackpots 2 and 3 both list room 7, but only the first match is updated. An id that isn't in
    // the list gives -1.
    for (auto [id, pool] : {std::pair{1, 0}, {2, 500}, {3, 0}, {4, -1}})
        EXPECT_EQ(model->getRaraJackpotPrizePool(id), pool);
}

TEST_F(JackpotRecords, AFireJackpotsSettingsExcludeOnlyWhatTheyList)
{
    auto settings = make<Record>();
    auto configuration = make<FireJackpotConfiguration>(settings);
    // The configuration looks settings up at each call, so changes made after its construction
    // count. A null value leaves this option on.
    settings->set("wantsToStartOnFireJackpotRewardWinTask", nullptr);
    EXPECT_TRUE(configuration->wantsToStartOnFireJackpotRewardWinTask());
    EXPECT_TRUE(configuration->shouldShowWinPopup("GRAND"));
    settings->set("winPopupExcludedRewards", arrayOf("GRAND"));
    EXPECT_FALSE(configuration->shouldShowWinPopup("GRAND"));
    EXPECT_TRUE(configuration->shouldShowWinPopup("grand"));
    // A list under winPopExcludedRewards, even an empty one, takes precedence over the one under
    // winPopupExcludedRewards.
    settings->set("winPopExcludedRewards", arrayOf());
    EXPECT_TRUE(configuration->shouldShowWinPopup("GRAND"));
    settings->set("MINI_muteOnWinScale", arrayOf("Big"));
    EXPECT_TRUE(configuration->shouldMuteWinScale("MINI", WinScale::Big));
    EXPECT_FALSE(configuration->shouldMuteWinScale("MINI", WinScale::Mega));
}

} // namespace
