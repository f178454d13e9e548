/*
 * Checks the hooks and script helpers of ScriptingUtils by registering listeners under a name,
 * notifying that name and looking at the answer. A listener receives a join point and may halt the
 * operation, replace its data or take both back; the notifier then reads the outcome as a bool, a
 * typed result or the last replaced value. Listeners and shared objects are static state, so each
 * test ends with a restart. Further tests send packages and class reloads through the same
 * mechanism, call operations by their names and look at the debugging helpers.
 */
#include "common/utils/ScriptingUtils.h"
#include "common/ApplicationExecution.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/definition/text/TextDefinitions.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

using JoinPoint = Ref<AspectJoinPoint>;

// The listeners that the tests register. Some decide about the join point, the others record what
// reached them in heard and log, where the order and spacing of the entries matter to the
// expectations.
class Script : public Object {
    CLASS()
public:
    void halt(JoinPoint point) { point->setHaltExecution(true); }
    void release(JoinPoint point)
    {
        // Both parts of a decision have to be undone: a replacement by itself already makes the
        // notification answer true, even if the halt flag is false.
        point->setHaltExecution(false);
        point->setReplacedDataHolder(nullptr);
    }
    void replace(JoinPoint point) { point->setReplacedData(point->data()); }
    void runInner(JoinPoint point)
    {
        // Halts the outer point but leaves its data alone, then notifies a second hook. This shows
        // what remains of the inner replacement once the outer notification has ended.
        halt(point);
        ScriptingUtils::notifyAspect("inner", "inner result");
    }
    void hear() { ++heard; }
    void hearPak(Ref<RaraPak> pak) { log += pak->name().str() + " "; }
    void hearError(Error error) { log += error.message().str(); }
    void hearValue(Value value) { log += value.toText().str() + " "; }

    int heard = 0;
    std::string log;
};

struct Hooks : testing::Test {
    Ref<Script> script = make<Script>();
    Ref<LineKeeper> keeper = make<LineKeeper>();

    // The keeper takes the place of the usual log output, so a test can compare the text that was
    // logged.
    void SetUp() override
    {
        CommonSignals::init();
        LogSetup::replace(LogLevel::Debug, {keeper});
    }
    void TearDown() override
    {
        // The registrations are static and would otherwise still be called in the next test, with
        // the script of this one.
        ScriptingUtils::restart();
        LogSetup::replace(LogLevel::Off, {});
    }
};

TEST_F(Hooks, AnswerWhatTheirListenersDecided)
{
    using Listener = void (Script::*)(JoinPoint);
    // Each row gives the listeners in order of registration, the data sent, the expected answer
    // and the value left to read. Replacing null by null still answers true, so a replacement is
    // told apart from none at all. With halt, replace and release, the last listener wins and the
    // answer is false.
    struct {
        std::vector<Listener> listeners;
        Value data;
        bool answer;
        Value replaced;
    } cases[] = {
        {{}, 1, false, nullptr},
        {{&Script::halt}, 1, true, nullptr},
        {{&Script::replace}, 1, true, 1},
        {{&Script::replace}, nullptr, true, nullptr},
        {{&Script::halt, &Script::replace}, 2, true, 2},
        {{&Script::halt, &Script::replace, &Script::release}, 2, false, nullptr},
        {{&Script::runInner}, 1, true, "inner result"},
    };
    for (auto& [listeners, data, answer, replaced] : cases) {
        // Drops the listeners of the previous row, including the one for "inner", which is why
        // that one is subscribed again here.
        ScriptingUtils::restart();
        ScriptingUtils::subscribe("inner", {script, &Script::replace});
        for (auto listener : listeners)
            ScriptingUtils::registerAspect("spin", {script, listener});
        EXPECT_EQ(ScriptingUtils::notifyAspect("spin", data), answer);
        // Reading the value also clears it: for the row with data 2 the first read gives 2 and the
        // second gives null.
        EXPECT_EQ(ScriptingUtils::getLastReplacedValue(), replaced);
        EXPECT_EQ(ScriptingUtils::getLastReplacedValue(), Value(nullptr));
    }
}

TEST_F(Hooks, AreNotAffectedByListenersThatFail)
{
    int reported = 0;
    // Errors of listeners arrive here instead of reaching the code that notifies.
    uncaughtErrors()->add(script, [&] { ++reported; });
    ScriptingUtils::registerAspect("spin", [] { throw Error("no luck"); });
    EXPECT_FALSE(notifyAspect<"spin">(script));
    // The halt is set before the error is thrown and must survive it. The listener registered
    // after this one must still be called.
    ScriptingUtils::registerAspect("spin", [](JoinPoint point) {
        point->setHaltExecution(true);
        throw Error("no luck");
    });
    ScriptingUtils::registerAspect("spin", {script, &Script::hear});
    EXPECT_TRUE(notifyAspect<"spin">(script));
    EXPECT_EQ(script->heard, 1);
    // The first notification reports one error. The second reports two, as the first listener is
    // still registered and fails again: 1 + 2 = 3.
    EXPECT_EQ(reported, 3);
    // The lambda refers to the local counter, so it must be gone before the test returns.
    uncaughtErrors()->removeAll();
}

TEST_F(Hooks, ProvideResultsOfTheTypeThatTheOperationNeeds)
{
    uncaughtErrors()->add(script, &Script::hearError);
    // Without a listener there is no result, whatever data was passed.
    EXPECT_FALSE((notifyAspect<"page", int>(7)));
    ScriptingUtils::registerAspect("page", {script, &Script::replace});
    EXPECT_EQ((notifyAspect<"page", int>(7)), 7);
    EXPECT_EQ((notifyAspect<"page", Ref<Script>>(script)), script);
    EXPECT_EQ((notifyAspect<"page", Ref<Script>>(nullptr)), Ref<Script>());
    // Up to here no conversion has failed; replacing a reference by null counts as a valid result
    // too.
    EXPECT_EQ(script->log, "");
    // The listener returns the number 7 where a Script is needed. The result is empty and the
    // error that is reported names the hook, so the faulty script can be found.
    EXPECT_FALSE((notifyAspect<"page", Ref<Script>>(7)));
    EXPECT_NE(script->log.find("hook \"page\""), std::string::npos) << script->log;

    ScriptingUtils::registerAspect("halted", {script, &Script::halt});
    // A halt without a replacement gives the default of the type: 0, false or a null reference.
    EXPECT_EQ((notifyAspect<"halted", int>(7)), 0);
    EXPECT_EQ((notifyAspect<"halted", bool>(7)), false);
    EXPECT_EQ((notifyAspect<Ref<Script>>(AspectHook("halted"), 7)), Ref<Script>());
    uncaughtErrors()->removeAll();
}

TEST_F(Hooks, LastUntilTheirScopeEnds)
{
    EXPECT_FALSE(ScriptingUtils::hasListeners("spin"));
    // Removing a listener that was never added is allowed, but it creates the entry for the name.
    ScriptingUtils::unregisterAspect("spin", {script, &Script::hear});
    EXPECT_TRUE(ScriptingUtils::hasListeners("spin")) << "the name is known from then on";
    ScriptingUtils::subscribeOnce("once", {script, &Script::hear});
    ScriptingUtils::registerAspectInRoomContext("spin", {script, &Script::hear});
    // In the first round both listeners run, which makes 2. The one-time listener is then used up
    // and the signal has removed the one of the room, so the second round adds nothing.
    for (int room = 0; room < 2; ++room) {
        ScriptingUtils::notifyAspect("once");
        EXPECT_FALSE(notifyAspect<"spin">(script));
        CommonSignals::roomDestroying->dispatch();
    }
    EXPECT_EQ(script->heard, 2);

    ScriptingUtils::sharedHashMap()->put("seen", 1);
    // Kept to compare with the signal after the restart, which must be another object and not the
    // old one emptied.
    auto signal = ScriptingUtils::sharedSignal3();
    ScriptingUtils::restart();
    EXPECT_FALSE(ScriptingUtils::hasListeners("spin"));
    EXPECT_TRUE(ScriptingUtils::sharedHashMap()->isEmpty());
    EXPECT_FALSE(ScriptingUtils::sharedSignal3() == signal);
}

TEST_F(Hooks, TranslateTheTextsOfAPackageThatCameWithoutTranslations)
{
    // An empty package of the oldest format.
    std::vector<uint8_t> file{10, 5, 5, 5, 10, 12, 0, 5, 0, 0, 0, 4};
    // The added bytes are zero.
    file.resize(40);
    file[27] = 46;
    auto pak = RaraPak::readPak(make<Bytes>(file), PakReadLevel::Full);
    auto title = make<DynamicTextDefinition>();
    pak->definitions()->push(title);
    pak->setName("lobby");
    pak->init();

    RaraPakLanguage::CURRENT_LANGUAGE = "German";
    // The translations are stored under the package's name first and reach its texts when the
    // registration is notified, so this call has to come before the notification.
    ScriptingUtils::addLanguageTranslations("lobby", {make<TranslationData>("German", "WIN", "Gewonnen!")});
    ScriptingUtils::notifyAspect("RaraPakLibrary.registerLibrary.after", pak);
    EXPECT_EQ(title->getInitialText("WIN"), "Gewonnen!");
}

TEST_F(Hooks, ReportPackagesAndClassesByName)
{
    ScriptingUtils::onPakRegistered("lobby", {script, &Script::hearPak});
    ScriptingUtils::addLanguageTranslations("lobby", {make<TranslationData>("en", "WIN", "You win!")});
    auto lobby = make<RaraPak>(), room = make<RaraPak>();
    lobby->setName("lobby");
    room->setName("room");
    // The listener is bound to one name: of the three notifications it hears the first and the
    // last.
    for (auto& pak : {lobby, room, lobby})
        ScriptingUtils::notifyAspect("RaraPakLibrary.registerLibrary.after", pak);
    EXPECT_EQ(script->log, "lobby lobby ");
    EXPECT_EQ(lobby->localizedStrings()->getString("en", "WIN"), "You win!");

    // Takes an object and listens for reloads of its class, so the reload of LineKeeper below is
    // not heard.
    ScriptingUtils::registerClassReloaded(script, {script, &Script::hearValue});
    script->log = "";
    ScriptingUtils::notifyClassReload(const_cast<Class*>(&Script::record()));
    ScriptingUtils::notifyClassReload(const_cast<Class*>(&LineKeeper::record()));
    EXPECT_EQ(script->log, "[class Script] ");
}

TEST_F(Hooks, HaveFunctionsForDebugging)
{
    // A chain runs from the caller to the called function, while the trace starts with the
    // innermost call. Hence Room.enter before Reel.spin is found and the reverse is not. An empty
    // chain is found in any trace.
    struct {
        Rest names;
        bool found;
    } chains[] = {{{}, true}, {{"Room.enter", "Reel.spin"}, true}, {{"Reel.spin", "Room.enter"}, false},
        {{"Room.enter", "x"}, false}};
    for (auto& [names, found] : chains)
        EXPECT_EQ(ScriptingUtils::isStackTraceContainChain("at Reel.spin\nat Room.enter\nat main", names), found);
    // GoogleTest builds this class name from the fixture and the test, so renaming either one
    // requires a change here.
    EXPECT_TRUE(ScriptingUtils::isCurrentStackTraceContainChain({"Hooks_HaveFunctionsForDebugging_Test"}));

    // The marker stands for an argument that was not passed and is left out of the output; "coins"
    // and 5 remain.
    ScriptingUtils::breakpoint2({"coins", "$$no_param$$", 5});
    std::string gap(20, ' ');
    EXPECT_TRUE(
        keeper->lines.ends_with("\n.\n.\n.\nBreakpoint2:\n" + gap + "coins" + gap + "5" + gap + "\n.\n.\n.\n\n"));

    auto record = make<Record>();
    record->set("win", 5);
    // The first call hands over the keys and the second the values, so the log starts with "win 5
    // ". The error text then follows without a trailing space.
    ScriptingUtils::forIterator(record, {script, &Script::hearValue});
    ScriptingUtils::forEachIterator(record, {script, &Script::hearValue});
    ScriptingUtils::runInTryCatch(
        [] { ScriptingUtils::throwScriptExecutionError("stop"); }, {script, &Script::hearError});
    EXPECT_EQ(script->log, "win 5 stop");
    EXPECT_EQ(ScriptingUtils::printObject(record), "{\"win\":5}");
}

// Scripts can look up an operation by its name at run time. A listener added this way must have
// the same effect as one added from C++.
TEST_F(Hooks, AreReachedByName)
{
    auto call = [](const char* operation, Values arguments) {
        return ScriptingUtils::record().getStatic(operation).as<Callable>()->call(arguments);
    };
    const Value listening[] = {"spin", AnyFunction(script, &Script::halt)};
    call("registerAspect", listening);
    EXPECT_EQ(call("notifyAspect", {listening, 1}), Value(true));
    EXPECT_FALSE(ScriptingUtils::record().getStatic("sharedMap").isNull());
}

TEST_F(Hooks, ARestartRemovesTheListeners)
{
    ApplicationRestartSignal::signal()->dispatch(); // Remove the listeners that other tests have left.
    // Taken after the clean-up above, so that the last line can prove that the registrations leave
    // nothing behind on the restart signal.
    int before = ApplicationRestartSignal::signal()->listenerCount();
    auto source = make<EventDispatcher>();
    // The two registrations differ in the capture flag alone, yet an event dispatched at the
    // source itself calls the listener once.
    for (bool capture : {false, true})
        ApplicationExecution::addEventListener(source, "resize", {script, &Script::hear}, capture);
    source->dispatchEventWith("resize");
    EXPECT_EQ(script->heard, 1);
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_FALSE(source->hasEventListener("resize"));
    EXPECT_EQ(ApplicationRestartSignal::signal()->listenerCount(), before);
}

#include "tests/client/common/utils/ScriptingUtilsTest.classes.h"
