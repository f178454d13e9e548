/*
 * Checks the border between scripts and native code in both directions: scripts that extend native
 * classes, listen to native signals and hook into native operations, and native code that calls
 * scripts and catches their errors. A test loads a package from source, creates objects with
 * create and reaches their members with call or by reflection. Several tests look at the depth of
 * the script stack or the number of live objects afterwards, because failed calls and unused
 * cycles must leave nothing behind.
 */
#include "com/kelvark/CoreUtils.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/AbstractTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ScriptingUtils.h"
#include "data/minigame/MiniGameData.h"
#include "platform/files/File.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/definition/starscript/vm/SvmError.h"
#include "tests/client/starpak/script/ScriptedGame.h"

struct ScriptBridge : ScriptedGame {
    Ref<AbstractTask> newTask(Text className) { return as<AbstractTask>(create(className)); }
    // Gives -1 when no script function is running, which the tests use to see that a failed call
    // has been cleaned up.
    static int depth() { return SvmStackTrace::getCurrentPosition(); }
};

TEST_F(ScriptBridge, AScriptExtendsATaskOfTheProgram)
{
    load(R"(
import com.orvanta.client.common.tasks.AbstractTask;
import com.orvanta.client.common.ApplicationRestartSignal;
class CountTask extends AbstractTask {
    var log:Array = [];
    var restarts:int = 0;
    function CountTask() { ApplicationRestartSignal.signal.add(onRestart); }
    override function executeImpl(context) { log.push("run"); dispatchComplete(); }
    override function dispatchComplete() { log.push("before"); super.dispatchComplete(); log.push("after"); }
    override function get relativeWeight() { return super.relativeWeight + 4; }
    override function description() { }
    function onRestart() { restarts++; }
})");
    auto task = newTask("CountTask");
    int completed = 0;
    task->getCompleteSignal()->add(task, [&] { ++completed; });
    auto sequence = make<TaskSequence>("scripts");
    sequence->appendTask(task);
    sequence->execute();
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(RaraUtils::getProperty(task, "log").toText(), "run,before,after");
    EXPECT_EQ(task->getProgress(), 1);
    EXPECT_EQ(task->relativeWeight(), 5);
    EXPECT_TRUE(task->description().isNull()) << "an override without a result still replaces the game's function";
    EXPECT_EQ(task->toString(), RaraUtils::getClassOfInstance(task) ? task->scriptObject()->toString() : "");
    EXPECT_EQ(RaraUtils::getFqdnOfInstance(task), "CountTask");
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_EQ(RaraUtils::getProperty(task, "restarts"), 1);
    EXPECT_FALSE(SvmNativeSuperClassManager::instance()->getProxyClass(AbstractTask::record().name()))
        << "a new run registers the classes again";
}

TEST_F(ScriptBridge, AScriptUsesTheFieldsOfTheClassThatItExtends)
{
    // The constructor writes one field by its bare name and one through super. title reads both
    // through super, so the two ways must lead to the same native field.
    load(R"(
import com.orvanta.client.data.minigame.MiniGameData;
class Prize extends MiniGameData {
    function Prize() { programName = "wheel"; super.source = "shop"; }
    function title() { return super.programName + " from the " + super.source; }
    function mistake() { return super.nothing; }
})");
    auto prize = as<MiniGameData>(create("Prize"));
    EXPECT_EQ(prize->programName, "wheel");
    EXPECT_EQ(call(prize, "title"), "wheel from the shop");
    EXPECT_THROW(call(prize, "mistake"), Error);
}

TEST_F(ScriptBridge, ScriptsDistinguishTheirFunctionsFromThoseOfTheGame)
{
    load("class Singer { function sing() { } }");
    EXPECT_FALSE(CoreUtils::isNativeFunction(RaraUtils::getProperty(create("Singer"), "sing")));
    EXPECT_TRUE(CoreUtils::isNativeFunction(make<Array>()->getReflectedProperty("push")));
    EXPECT_FALSE(CoreUtils::isNativeFunction("sing"));
}

TEST_F(ScriptBridge, EveryMarkedClassOfTheTableCanBeExtended)
{
    auto manager = SvmNativeSuperClassManager::instance();
    for (auto& extended :
        {AbstractTask::record().ref(), Class::named("com.orvanta.client.rpc.serialization.BaseOrvixRPCObject").ref()})
        EXPECT_TRUE(manager->getProxyClass(extended->name())) << extended->name().view();
    EXPECT_THROW(manager->registerProxyClass(AbstractTask::record().ref()), Error);
}

TEST_F(ScriptBridge, ListenersAreAddedAndRemoved)
{
    // Both onSignal and this.onSignal are taken from the object anew. They must compare as equal,
    // or the signal would hold two listeners, heard would be 10 after dispatch(5), and remove
    // would leave one behind.
    load(R"(
class Ears {
    var heard:int = 0;
    function listen(signal) { signal.add(onSignal); signal.add(this.onSignal); }
    function leave(signal) { signal.remove(onSignal); }
    function onSignal(a, b = 1) { heard += a; last = b; }
    var last;
})");
    auto ears = create("Ears");
    auto signal = make<Signal<int>>();
    call(ears, "listen", {signal});
    EXPECT_EQ(signal->listenerCount(), 1) << "one function is one listener";
    signal->dispatch(5);
    EXPECT_EQ(ears->getReflectedProperty("heard"), 5);
    EXPECT_EQ(ears->getReflectedProperty("last"), SvmFunctionClosure::UNUSED_PARAMETER);
    call(ears, "leave", {signal});
    signal->dispatch(5);
    EXPECT_EQ(ears->getReflectedProperty("heard"), 5);
}

TEST_F(ScriptBridge, AnObjectIsDestroyedEvenIfItsScriptFails)
{
    load(R"(
import com.orvanta.client.common.tasks.AbstractTask;
class Stubborn extends AbstractTask {
    override function destroy() { throw "no luck"; }
})");
    auto task = newTask("Stubborn");
    task = DestroyUtils::destroy(task);
    EXPECT_FALSE(task);
}

TEST_F(ScriptBridge, AFailingListenerDoesNotStopTheOthers)
{
    // The script adds failing listeners in three ways: through a function taken from the signal,
    // which must stay bound to it, with addOnce, and to an event. The native listeners are added
    // after them, so they are the ones that a failure could cut off.
    load(R"(
class Ears {
    function listen(signal, button) {
        var add = signal.add;
        add(fail);
        signal.addOnce(function (a) { fail(a); });
        button.addEventListener("click", fail);
    }
    function leave(signal, button) { signal.remove(fail); button.removeEventListener("click", fail); }
    function fail(a) { a.b.c(); }
})");
    auto signal = make<Signal<int>>();
    auto button = make<EventDispatcher>();
    auto ears = create("Ears");
    call(ears, "listen", {signal, button});
    int heard = 0;
    signal->add(signal, [&](int a) { heard += a; });
    button->addEventListener("click", {signal, [&] { ++heard; }});
    signal->dispatch(5);
    button->dispatchEvent(make<Event>("click"));
    EXPECT_EQ(heard, 6);
    call(ears, "leave", {signal, button});
    // leave removes fail, and the listener of addOnce is gone after its one dispatch, even though
    // it failed. The native listener remains.
    EXPECT_EQ(signal->listenerCount(), 1);
}

TEST_F(ScriptBridge, HooksAreHaltedAndReplaced)
{
    // load runs main, so both hooks are in place before the task is made. The first replaces the
    // result of wantsToStart, the second stops execute before it completes, here just for a
    // NoOpTask.
    load(R"(
import com.orvanta.client.common.utils.ScriptingUtils;
class Patch {
    function main() {
        ScriptingUtils.registerAspect("AbstractTask.wantsToStart", function (point) { point.setReplacedData(false); });
        ScriptingUtils.registerAspect("Task.execute.before", onExecute);
    }
    function onExecute(point) { point.haltExecution = point.data is com.orvanta.client.common.tasks.NoOpTask; }
})");
    auto task = make<NoOpTask>();
    int completed = 0;
    task->getCompleteSignal()->add(task, [&] { ++completed; });
    EXPECT_FALSE(task->wantsToStart());
    task->execute();
    EXPECT_EQ(completed, 0);
}

TEST_F(ScriptBridge, AnErrorAtAHookIsReportedAndTheOperationGoesOn)
{
    load(R"(
import com.orvanta.client.common.utils.ScriptingUtils;
class Patch {
    function main() { ScriptingUtils.registerAspect("Task.execute.before", function (point) { throw "no luck"; }); }
})");
    auto task = make<NoOpTask>();
    std::string told;
    task->getCompleteSignal()->add(task, [&] { told += "completed"; });
    // The hook fails inside execute, the error goes to report, and execution continues to
    // completed. The hook that report itself calls fails too, but that second error is not
    // reported, or reporting would go on without end.
    auto report = [&](Error error) {
        told += error.message().str() + ", ";
        // Reporting an error calls hooks, too, where the script may fail again.
        notifyAspect<"Task.execute.before">();
    };
    uncaughtErrors()->add(task, report);
    task->execute();
    EXPECT_EQ(told, "no luck, completed");

    told = "";
    // This hook is registered after the script's. On execute the script fails first, which adds
    // "no luck, "; the hook called from the report then adds "a module, "; at last the outer hook
    // goes on to the module and adds it again. The new task has no listener, so completed is
    // missing.
    ScriptingUtils::registerAspect("Task.execute.before", {task, [&] { told += "a module, "; }});
    make<NoOpTask>()->execute();
    uncaughtErrors()->removeAll();
    EXPECT_EQ(told, "no luck, a module, a module, ") << "also of the report";
}

TEST_F(ScriptBridge, ErrorsNameTheFunctionsOfTheScript)
{
    load(R"(
package com.orvanta.fish;
import com.orvanta.client.common.tasks.AbstractTask;
class SpinTask extends AbstractTask {
    override function executeImpl(context) {
        spin(null);
    }
    function spin(reels) {
        reels.turn();
    }
})");
    auto task = newTask("com.orvanta.fish.SpinTask");
    // The script stack holds about 500 calls, as DeepRecursionIsAnError shows, so 600 failures
    // would overflow it if each left an entry behind. The trace is examined in the first round,
    // and later rounds just have to fail in the same way.
    for (int i = 0; i < 600; ++i) {
        try {
            task->execute();
            FAIL();
        } catch (const SvmError& error) {
            if (i > 0)
                continue;
            Text trace = error.getStackTrace();
            int spin =
                trace.indexOf("\tat com.orvanta.fish::SpinTask/spin() [com\\orvanta\\fish\\SpinTask.script:9]\n");
            int run = trace.indexOf(
                "\tat com.orvanta.fish::SpinTask/executeImpl() [com\\orvanta\\fish\\SpinTask.script:6]\n");
            int program = trace.indexOf("AbstractTask::execute(");
            int original = trace.indexOf("\n.\n.\n.-----[Original Native Stack Trace]-----\n");
            EXPECT_TRUE(trace.startsWith("turn was asked of null\n")) << trace.view();
            EXPECT_TRUE(0 < spin && spin < run && run < program && program < original) << trace.view();
            EXPECT_FALSE(trace.substring(0, original).contains("SvmFunction::invoke")) << trace.view();
        }
    }
    EXPECT_EQ(depth(), -1) << "failed calls leave nothing on the stack";
}

TEST_F(ScriptBridge, FailedCallsRestoreTheStack)
{
    load(R"(
class Bad {
    function Bad(fails) { if (fails) throw "no"; }
    function fail() { throw "no"; }
    function tryOften() { for (var i:int = 0; i < 1000; i++) { try { fail(); } catch (e) { } } return "done"; }
    function makeOften() { for (var i:int = 0; i < 1000; i++) { try { new Bad(true); } catch (e) { } } return "done"; }
    static var broken = missing;
})");
    for (int i = 0; i < 600; ++i) {
        EXPECT_THROW(create("Bad", arrayOf(true)), Error);
        EXPECT_EQ(depth(), -1);
    }
    auto bad = as<SvmClassInstance>(create("Bad", arrayOf(false)));
    EXPECT_THROW(bad->invokeFunctionFromNative("fail"), Error);
    EXPECT_EQ(depth(), -1);
    // In these two the script catches the error itself, so the stack has to be set back at the
    // catch within a running function, 1000 times in one call.
    EXPECT_EQ(call(bad, "tryOften"), "done");
    EXPECT_EQ(call(bad, "makeOften"), "done");
    EXPECT_EQ(depth(), -1);
}

TEST_F(ScriptBridge, DeepRecursionIsAnError)
{
    load(R"(
import com.orvanta.client.common.utils.ScriptingUtils;
class Deep {
    var depth:int = 0;
    function fall() { depth++; fall(); }
    function fallThroughTheProgram(list) { depth++; list.push(1); run(fallThroughTheProgram, list); }
    function run(f, list) { ScriptingUtils.runInTryCatch(function () { f(list); }, rethrow); }
    function rethrow(e) { throw e; }
    function recover() { try { fall(); } catch (e) { return e.message; } }
})");
    auto deep = create("Deep");
    // recover and 499 calls of fall make 500 functions at once. The next call fails before its
    // body can count, which is why depth stays at 499.
    EXPECT_EQ(call(deep, "recover"), "SVM Stack Overflow");
    EXPECT_EQ(deep->getReflectedProperty("depth"), 499);
    // Here each level goes through native code and back, so native stack is used as well. rethrow
    // hands the error on, and it must still arrive here as an Error.
    EXPECT_THROW(call(deep, "fallThroughTheProgram", {make<Array>()}), Error);
}

TEST_F(ScriptBridge, AScriptCannotBlockTheGameOrFillItsMemory)
{
    // Some loops would swallow the error in an inner catch or finally, and must end all the same.
    // In the second case n is untyped and grows past the range of int, so its condition stays
    // true. The last two cases ask for 300000000 places in an empty list, which must fail rather
    // than reserve them.
    const std::pair<const char*, const char*> cases[] = {
        {"while (true) { }", "a loop of the script has no end"},
        {"var n = 0; do { n++; } while (n > 0);", "a loop of the script has no end"},
        {"while (true) { try { while (true) { } } finally { continue; } }", "a loop of the script has no end"},
        {"while (true) { try { continue; } finally { } }", "a loop of the script has no end"},
        {"while (true) { try { while (true) { } } catch (inner) { } }", "a loop of the script has no end"},
        {"var list = []; list.length = 300000000;", "there is no position 300000000 in a list of 0"},
        {"var list = []; list[300000000] = 1;", "there is no position 300000000 in a list of 0"},
    };
    for (auto& [body, error] : cases)
        EXPECT_EQ(run(std::string("try { ") + body + " } catch (e) { return e.message; }"), error) << body;
    // The list contains itself directly and inside another list. Both come out as empty text,
    // which keeps the conversion from running forever: 1, then two empty items.
    EXPECT_EQ(run("var list = [1]; list.push(list, [list]); return 'list: ' + list;"), "list: 1,,");

    // A call of a script may only run a limited number of rounds in loops. This includes the loops in its callbacks.
    load(R"(
import com.orvanta.client.common.utils.ScriptingUtils;
class Callbacks {
    function run() { for (var i = 0; i < 100000; i++) ScriptingUtils.runInTryCatch(loop, rethrow); }
    function loop() { for (var i = 0; i < 1000; i++) { } }
    function rethrow(e) { throw e; }
})",
        "callbacks.starpak");
    // A single call of loop runs 1000 rounds, which is allowed, but 100000 of them make 100
    // million. The rounds have to be counted across the native calls in between.
    EXPECT_THROW(call(create("Callbacks"), "run"), Error);
}

TEST_F(ScriptBridge, FilesAndTheNetworkAreNotForScriptsByName)
{
    const std::pair<std::string, std::string> cases[] = {
        {"platform.files.File", "new platform.files.File('/etc/passwd')"},
        {"platform.files.File", "platform.files.File.user()"},
        {"platform.http.curl.CurlHttp", "new platform.http.curl.CurlHttp()"},
        {"platform.store.LocalStore", "platform.store.LocalStore.open('Orvanta')"},
    };
    for (auto& [name, use] : cases) {
        // The class is known to the program by this name, so the error in the script is not due to
        // a missing class.
        EXPECT_TRUE(Class::findNamed(name)) << name;
        EXPECT_EQ(run("try { return " + use + "; } catch (e) { return e.errorID; }"), 1065) << use;
    }
    // Scripts can still use a file that the game passes to them.
    load("class Reader { function nameOf(file) { return file.name; } }", "reader.starpak");
    EXPECT_EQ(call(create("Reader"), "nameOf", {make<File>("/a/b.txt")}), "b.txt");
}

TEST_F(ScriptBridge, ObjectsOfLongLoopsDoNotPileUp)
{
    load(R"(
class Maker {
    var kept:Array = [];
    function make(count) {
        for (var i:int = 0; i < count; i++) {
            var o = {number: i, list: [i]};
            if (i % 10000 == 0) kept.push(o);
        }
        return kept.length;
    }
    function makeTasks(count) {
        for (var i:int = 0; i < count; i++) new com.orvanta.client.common.tasks.NoOpTask().execute();
    }
})");
    auto maker = create("Maker");
    auto run = [&](const char* function) {
        int most = Lives::count();
        auto counter = make<Signal<>>();
        call(maker, function, {100000});
        return Lives::count() - most;
    };
    // 100000 rounds make at least as many objects, so fewer than 10000 left means that the rest
    // were freed by the end of the call.
    EXPECT_LT(run("make"), 10000);
    EXPECT_LT(run("makeTasks"), 10000);
    auto kept = maker->getReflectedProperty("kept").to<Ref<Array>>();
    // One object in 10000 is kept, ten in total: 0, 10000, up to 90000. The last must still have
    // its own list, so freeing the others has not touched it.
    EXPECT_EQ(kept->last().as<Record>()->get("list").toText(), "90000");
}

TEST_F(ScriptBridge, AFunctionRunsToItsEndThoughItsPackageIsDestroyed)
{
    auto pak = load(R"(
class Last {
    function run(end) { return count(end) + 1; }
    function count(end) {
        var all = 0;
        end();
        for (var i = 0; i < 100; i++) { var list = [i]; all += list.length; }
        return all;
    }
})");
    // The callback removes the package while count is still running, so the code of both functions
    // has to outlive it. The loop afterwards adds 100 times 1, and run adds another 1, which gives
    // 101.
    const Function<void()> end{errors, [pak] {
                                   RaraPakLibrary::clearLibrary();
                                   pak->kill();
                               }};
    EXPECT_EQ(call(create("Last"), "run", {end}), 101);
}

TEST_F(ScriptBridge, UnusedCyclesBetweenScriptsAndTheGameAreFreed)
{
    // Held keeps itself alive in several ways: self is a function that captures me, later reads
    // from the object, and its own complete signal refers to onDone. No reference count in such a
    // cycle would drop to zero by itself.
    load(R"(
import com.orvanta.client.common.tasks.AbstractTask;
class Held extends AbstractTask {
    var self;
    var later = function () { return self; };
    function Held() { var me = this; self = function () { return me; }; getCompleteSignal().add(onDone); }
    function onDone() { }
})");
    // A first object is made before counting, so that whatever is created once for the class does
    // not look like a leak.
    create("Held");
    turn([] { Lives::collectSoon(); });
    int before = Lives::count();
    for (int i = 0; i < 100; ++i)
        create("Held");
    // More than one object per Held is still there, which shows that the cycles wait for the
    // collection that follows.
    EXPECT_GT(Lives::count(), before + 100);
    turn([] { Lives::collectSoon(); });
    EXPECT_EQ(Lives::count(), before);
}

TEST_F(ScriptBridge, TheSharedMapConnectsScriptsAndTheGame)
{
    load(R"(
import com.orvanta.client.starpak.definition.starscript.SharedMap;
class Team {
    var energy:int = 10;
    function main() {
        SharedMap.registerGet("Mirtaz.energy", function () { return energy; });
        SharedMap.registerSet("Mirtaz.energy", function (value) { energy = value; });
        SharedMap.registerInvoke("Mirtaz.addToEnergy", add);
        SharedMap.registerInvoke("Mirtaz.reset", reset);
        SharedMap.registerInvoke("Mirtaz.broken", function () { missing(); });
        SharedMap.registerGet("Mirtaz.broken", function () { return missing(); });
    }
    function add(parameters) { energy += parameters[0]; return parameters.length; }
    function reset() { energy = 0; return "reset"; }
})");
    EXPECT_EQ(SharedMap::getValue("Mirtaz.energy"), 10);
    SharedMap::setValue("Mirtaz.energy", 20);
    // The array arrives as one parameter: add takes its first item, 20 + 5 = 25, and returns its
    // length, 2.
    EXPECT_EQ(SharedMap::invoke("Mirtaz.addToEnergy", arrayOf(5, 6)), 2);
    EXPECT_EQ(SharedMap::getValue("Mirtaz.energy"), 25);
    EXPECT_EQ(SharedMap::invoke("Mirtaz.reset", arrayOf(5)), "reset");
    // A failing function gives null through invoke, while getValue passes the error on and
    // getValueOr falls back to 7.
    EXPECT_TRUE(SharedMap::invoke("Mirtaz.broken").isNull());
    EXPECT_THROW(SharedMap::getValue("Mirtaz.broken"), Error);
    EXPECT_EQ(SharedMap::getValueOr("Mirtaz.broken", 7), 7);
    SharedMap::unRegisterInvoke("Mirtaz.reset", nullptr);
    EXPECT_TRUE(SharedMap::invoke("Mirtaz.reset").isNull());
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_THROW(SharedMap::getValue("Mirtaz.energy"), Error);
    EXPECT_THROW(SharedMap::setValue("Mirtaz.energy", 1), Error);
}

TEST_F(ScriptBridge, ARestartFromWithinAScriptLetsItEnd)
{
    // The innermost call, with n = 0, dispatches the restart while four calls are running. Each of
    // them then makes 5000 objects and joins its list on the way out: 0, 1.0, 2.1.0 and 3.2.1.0.
    // The functions and their lists must survive the restart for that.
    load(R"(
import com.orvanta.client.common.ApplicationRestartSignal;
class Restarter {
    function restart(n) {
        var all = [n];
        if (n > 0) all.push(restart(n - 1)); else ApplicationRestartSignal.signal.dispatch();
        for (var i:int = 0; i < 5000; i++) { var o = {}; } return all.join("."); }
})");
    EXPECT_EQ(call(create("Restarter"), "restart", {3}), "3.2.1.0");
    EXPECT_EQ(depth(), -1);
}
