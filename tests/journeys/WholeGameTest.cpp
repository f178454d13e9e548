// Tests things that refer to each other by name, which the compiler can't check.

#include "tests/journeys/Journey.h"

#include "common/utils/ScriptingUtils.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomState.h"
#include "gameBase/RoomContextBase.h"
#include "gameBase/RoomContextFactoryManager.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "runtime/Context.h"
#include "services/rpc/OrvixDtoLibrary_SlotsLegacy.h"
#include "tests/client/starpak/script/ScriptedGame.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

#include <fstream>
#include <regex>
#include <set>

namespace {

using Names = std::vector<std::string>;

// Returns the contents of all files below a folder of the project, by the names of the files.
std::map<std::string, std::string> sourcesIn(const char* folder)
{
    std::map<std::string, std::string> sources;
    for (auto& file :
        std::filesystem::recursive_directory_iterator(std::filesystem::path(SAMPLE_FOLDER) / ".." / folder))
        if (file.is_regular_file())
            sources[file.path().filename()] = (std::stringstream() << std::ifstream(file.path()).rdbuf()).str();
    return sources;
}

// Returns all matches of the pattern, each in this format.
Names matches(const std::string& text, const std::string& pattern, const char* format = "$1")
{
    Names found;
    std::regex expression(pattern);
    for (std::sregex_iterator match(text.begin(), text.end(), expression), end; match != end; ++match)
        found.push_back(match->format(format));
    return found;
}

Names literalsIn(const std::string& text) { return matches(text, R"re("([\w.]+)")re"); }

// Returns the text after each place where these words occur.
Names after(const std::string& words, const std::string& text)
{
    Names found;
    for (size_t at = 0; (at = text.find(words, at)) != text.npos;)
        found.push_back(text.substr(at += words.size(), 200));
    return found;
}

} // namespace

TEST(WholeGame, EveryWireTypeHasAClassOfItsOwn)
{
    auto clock = ManualClock::install();
    std::set<std::string> ids, names;
    for (auto types : {OrvixDtoLibrary_Shared::types(), OrvixDtoLibrary_Slots::types(), OrvixDtoLibrary_Mobile::types(),
             OrvixDtoLibrary_Module::types(), OrvixDtoLibrary_SlotsLegacy::types()}) {
        registerWireTypes(types);
        for (auto [id, name] : types) {
            EXPECT_TRUE(ids.insert(id).second) << id;
            EXPECT_TRUE(names.insert(name).second) << name;
            auto object = OrvixRPCObjectRepository::forServerType(id);
            EXPECT_EQ(object.object()->classOf().simpleName(), name);
            EXPECT_EQ(object->getOrvixId(), id);
        }
    }
    EXPECT_GE(ids.size(), 491 + 8 + 6 + 175 + OrvixDtoLibrary_SlotsLegacy::types().size());
    const WireType unknown[] = {{"none", "NoSuchRecord"}};
    EXPECT_THROW(registerWireTypes(unknown), Error);
}

// The start creates the main context, and looks up the classes in the tables of the modules. It would fail if one of
// them was missing.
TEST_F(Journey, TheMainContextAndTheContextOfEveryRoomHaveAllTheirObjects)
{
    start();
    waitForLobby();
    std::vector<std::pair<Ref<RoomType>, Text>> rooms = {{RoomType::Blackjack, "Nevada"}, {RoomType::Baccarat, "Macau"},
        {RoomType::Roulette, "Atlantic"}, {RoomType::VideoPoker, "Deuces"}, {RoomType::VideoPoker, "Jacks"},
        {RoomType::VideoPoker, "Jacks10"}};
    for (auto [key, context] : SlotsRoomContextFactory::instance->contextByName())
        rooms.emplace_back(RoomType::SlotMachine, key);
    EXPECT_EQ(rooms.size(), 6 + MachineSpec::all().size() + 160 + 18);
    for (auto& [type, name] : rooms) {
        auto room = as<RoomContextBase>(RoomContextFactoryManager::getFactory(type)->createRoomContext(name));
        auto context = make<Context>();
        room->configureBuilder(make<Room>(), context);
        EXPECT_TRUE(context->get("roomManager")) << name.str();
        int ofModules = 0;
        for (auto bean : room->beans())
            ofModules += bean->orvixBeanId == "SlotRoomChallengePm";
        EXPECT_EQ(ofModules, 1) << name.str();
    }
}

// Most of these classes and functions are only needed when the player presses a key or taps, or when a script calls
// them.
TEST(WholeGame, EverythingThatModulesUseByNameExists)
{
    int asked = 0;
    auto sources = sourcesIn("src");
    auto check = [&](const Names& names) {
        ++asked;
        auto* type = Class::findSimplyNamed(names[0]);
        ASSERT_TRUE(type) << names[0];
        EXPECT_TRUE(names.size() == 1 || type->find(names[1])) << names[0] << "." << names[1];
    };
    for (auto& [file, text] : sources)
        for (auto& call : after("ModuleClasses::", text))
            for (auto& names : matches(call, R"re(^\w+\(\s*("\w+"(,\s*"\w+")?))re"))
                check(literalsIn(names));
    // Also check the steps that only some editions need.
    for (auto& step : matches(sources["ModuleMain.cpp"], R"re(\n    \{("\w+", "[a-z]\w+"))re"))
        check(literalsIn(step));
    for (auto& launcher : matches(sources["SharedMapHelper.cpp"], R"re(("\w+LauncherHelper", "\w+"))re"))
        check(literalsIn(launcher));
    EXPECT_GT(asked, 60);
}

TEST_F(ScriptedGame, ScriptsExtendAllClassesThatAreMeantForIt)
{
    Names extended;
    for (auto& [file, text] : sourcesIn("src/client"))
        for (auto& name : matches(text, R"re(\nclass (\w+)[^;{]*\{\s*CLASS\(scriptable)re"))
            extended.push_back(name);
    EXPECT_EQ(extended.size(), 31u);
    for (auto& simpleName : extended) {
        SCOPED_TRACE(simpleName);
        auto& base = *Class::findSimplyNamed(simpleName);
        std::string name = base.name().str();
        Text own = "Own" + base.simpleName();
        load("import " + name + "; class " + own.str() + " extends " + base.simpleName().str()
                + " { function answer() { return 42; } }",
            own + ".starpak");
        Ref<Object> object;
        EXPECT_NO_THROW(object = create(own));
        if (!object)
            continue;
        EXPECT_TRUE(object->classOf().isA(base));
        EXPECT_EQ(call(object, "answer"), 42);
    }
}

// Adds a listener to every hook, which fails each time that it is called.
TEST_F(Journey, ThePlayerCanContinueEvenIfEveryHookFails)
{
    allowError("no luck");
    // The error can't be reported to the server before the login.
    allowError("Could not send message client_error");
    int hooks = 0;
    // The variable is static, because the listeners exist until the process ends.
    static std::set<std::string> heard;
    for (auto& [file, text] : sourcesIn("src/client"))
        for (auto& name : matches(text, R"re((?:notifyAspect|hookFor)<"([\w.]+)")re")) {
            ++hooks;
            ScriptingUtils::registerAspect(name, {clock, [name] {
                                                      heard.insert(name);
                                                      throw Error("no luck");
                                                  }});
        }
    start();
    enter("Fish");
    closePopups();
    for (auto* wish : {"win", "loss", "win"})
        spin(wish);
    game.player["giftOfRespins"] = 1;
    spin("loss");
    waitUntilAtRest();
    game.player["giftOfFreeSpins"] = 2;
    beginSpin("loss");
    waitUntil("the end of the free spins", [&] {
        if (auto place = placeToTap("startButton"))
            tapAt(*place);
        return !isSpinning() && !SlotRoomManager::instance->currentRoomState()->isFreeSpinsEnabled();
    });
    tap("settingsButton");
    tap("closeButton");
    waitUntilGone("closeButton");
    leave();
    enter("Fish");
    EXPECT_GT(heard.size(), 500u) << hooks;
}

// Functions that make remote calls for others. The names of the calls are found where these functions are called.
static constexpr struct {
    const char* file;
    const char* function;
    const char* call;
    // The file that creates the remote calls. The names of the calls are found in `file`.
    const char* madeIn = file;
    // A pattern for the arguments of the function, up to the name of the call.
    const char* arguments = R"re("(\w+)")re";
} kHandedOn[] = {
    {"CashBackPm.cpp", "tellServer", "cashBackFacade.$1"},
    {"ClientActivityPm.cpp", "send(?:Activity|Text)", "clientActivityFacade.$1"},
    {"LoggingCommand.cpp", "oneAttempt", "loggingFacade.$1", "LoggingCommand.cpp", R"re(FACADE, "(\w+)", request)re"},
    {"LoggingCommand.cpp", "oneAttempt", "applicationAssetActivityFacade.$1", "LoggingCommand.cpp",
        R"re(FACADE, "(\w+)", trigger)re"},
    {"MatchCommand.cpp", "ask", "orvixMatchFacade.$1"},
    {"TournamentCommand.cpp", "(?:forward(?:ing)?|askForStandings)", "orvixTournamentFacade.$1", "ContestCommands.h",
        R"re([^"]*"(\w*Tournament\w*)")re"},
    {"SlotLeaderboardCommand.cpp", "(?:forward(?:ing)?|askForStandings)", "slotLeaderboardFacade.$1",
        "ContestCommands.h", R"re([^"]*"(\w*Leaderboard\w*)")re"},
    {"TandivoGameControllerBase.cpp", "callRoomLogin", "$1.loginToRoom"},
    {"AlternateNowHelper.cpp", "tellServer", "userFacade.$1"},
    {"DemoHookManagerNew.cpp", "playMiniGame", "miniGameFacade.$1", "TesterActions.cpp"},
    {"ModMenuPopup.cpp", "playMiniGame", "miniGameFacade.$1", "TesterActions.cpp"},
    {"FacebookMobileConnectionTask.cpp", "callWithToken", "mobileLobbyFacade.$1"},
    {"BonusFleetView.cpp", "callServer", "bonusFleetFacade.$1"},
    {"ClubViews.cpp", "(?:callServer|change)", "clubFacade.$1"},
    {"ScheduledBonusView.cpp", "createCall", "scheduledBonusFacade.$1"},
    {"CardTablePm.cpp", "(?:send|make)", "blackjackFacade.$1", "CardTablePm.cpp", R"re((?:_facade, )?"(\w+)")re"},
    {"CardTablePm.cpp", "(?:send|make)", "baccaratFacade.$1", "CardTablePm.cpp", R"re((?:_facade, )?"(\w+)")re"},
    {"BlackjackRoomPm.cpp", "send(?:Move)?", "blackjackFacade.$1", "CardTablePm.cpp"},
    {"BaccaratRoomPm.cpp", "send", "baccaratFacade.$1", "CardTablePm.cpp"},
    {"RouletteRoomPm.cpp", "createCall", "rouletteFacade.$1"},
    {"BonusGameModels.cpp", "send", "$1.$2", "BonusGameModels.cpp", R"re("(\w+)", "(\w+)")re"},
    {"LuckyBoxMediator.cpp", "send", "$1.$2", "BonusGameModels.cpp", R"re("(\w+)", "(\w+)")re"},
};

TEST(WholeGame, TheSampleServerHasAHandlerForEachCallOfTheClient)
{
    auto sources = sourcesIn("src");
    std::set<std::string> calls, handingOn;
    for (auto& way : kHandedOn) {
        auto found = matches(
            sources[way.file], std::string("\\b") + way.function + R"((?:<\w+>)?\(\s*)" + way.arguments, way.call);
        EXPECT_FALSE(found.empty()) << way.file << " makes no " << way.call;
        calls.insert(found.begin(), found.end());
        handingOn.insert(way.madeIn);
    }
    for (auto& [file, text] : sources)
        for (auto& arguments : after("make<OrvixRPC>(", text)) {
            std::string facade = matches(arguments, R"(^\s*([^,]+),)").at(0);
            auto facades = literalsIn(facade), methods = literalsIn(matches(arguments, "^[^,]+,([^,)]+)").at(0));
            // The name is a constant, which is defined in this file or in its header.
            if (facades.empty())
                for (auto& value : after(" " + facade + " = ", text + sources[file.substr(0, file.rfind('.')) + ".h"]))
                    facades.push_back(literalsIn(value).at(0));
            if (facades.empty() || methods.empty()) {
                EXPECT_TRUE(handingOn.contains(file)) << file << " needs a row in kHandedOn: " << arguments;
            }
            for (auto& each : facades)
                for (auto& method : methods)
                    calls.insert(each + "." + method);
        }
    for (auto& call : calls)
        EXPECT_TRUE(sample::Game::knows(call)) << call << " has no handler";
    // A handler that is never called is unnecessary, unless the search above has missed its call.
    for (auto& [file, text] : sourcesIn("sample/server/handlers"))
        for (auto& handler : after("CALL(", text))
            EXPECT_TRUE(calls.contains(literalsIn(handler).at(0))) << "nobody calls " << literalsIn(handler).at(0);
    RecordProperty("Remote calls", int(calls.size()));
}

// Scripts may use these functions. But they change the balance without regard to what the server has reported
// meanwhile.
TEST(WholeGame, OnlyTheLedgerChangesThePlayersCoins)
{
    // ModuleMain.cpp contains a tool for testers that lets coins fly without a payment.
    static const std::set<std::string> kExempt = {"UserPm.h", "UserPm.cpp", "User.h", "ModuleMain.cpp"};
    auto sources = sourcesIn("src/client");
    EXPECT_TRUE(sources.contains("CoinLedger.cpp"));
    for (auto& [file, text] : sources)
        for (std::string operation :
            {"addToUserBalance", "updateUserBalance", "updateModelUserBalance", "addToBalance"})
            for (auto& next : after(operation, text))
                EXPECT_TRUE(std::isalnum(next[0]) || kExempt.contains(file))
                    << file << " calls " << operation << " instead of the CoinLedger";
}
