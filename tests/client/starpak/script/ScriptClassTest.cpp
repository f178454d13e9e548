/*
 * Loads classes written in the script language and checks how they are put together: inheritance,
 * static members, field values, the start and end of a package, and the exchange of members while
 * objects exist. load runs the main functions of a package, and failures there end up in errors,
 * while the tests reach members by create, call and reflection.
 */
#include "common/gui/Destroyable.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ScriptingUtils.h"
#include "starpak/definition/starscript/ClassInitializer.h"
#include "starpak/definition/starscript/ScriptExecutionError.h"
#include "tests/client/starpak/script/ScriptedGame.h"

struct ScriptClasses : ScriptedGame {};

TEST_F(ScriptClasses, FieldsFunctionsAndPropertiesAreInherited)
{
    load(R"(
package com.orvanta.fish;
class Fish {
    static var made:int = 0;
    var speed:int = 2.9;
    var name:String;
    private var _size:Number;
    function Fish(name) { this.name = name; made++; }
    function get size() { return _size * 2; }
    function set size(value) { _size = value; }
    function tell() { return name + " " + speed + " " + made; }
}
class Shark extends Fish {
    static var made:int = 100;
    var speed:int = 7;
    function Shark(name = "shark") { super(name); }
    override function tell() { return "! " + super.tell(); }
    function own() { return made; }
}
class Hammerhead extends Shark {
    override function set size(value) { super.size = value + 1; }
})");
    auto shark = create("com.orvanta.fish.Shark", arrayOf("Bruce"));
    // super.tell() runs the function of Fish on the shark: speed is the 7 of Shark, but made is
    // the 1 of Fish, not the 100 of Shark.
    EXPECT_EQ(call(shark, "tell"), "! Bruce 7 1") << "a function sees the statics of the class that it is written in";
    EXPECT_EQ(call(shark, "own"), 100);
    shark->setReflectedProperty("size", 3);
    EXPECT_EQ(shark->getReflectedProperty("size"), 6);
    EXPECT_EQ(shark->getReflectedProperty("_size"), 3);
    EXPECT_THROW(shark->getReflectedProperty("teeth"), Error);
    auto hammerhead = create("com.orvanta.fish.Hammerhead");
    EXPECT_TRUE(hammerhead->getReflectedProperty("name").isNull()) << "only a super call runs a super constructor";
    // The setter of Hammerhead passes 3 + 1 = 4 to that of Fish, and the inherited getter doubles
    // it to 8.
    hammerhead->setReflectedProperty("size", 3);
    EXPECT_EQ(hammerhead->getReflectedProperty("size"), 8);
    EXPECT_EQ(RaraUtils::getStaticMember("com.orvanta.fish.Fish", "made"), 1);
    RaraUtils::setStaticMember("com.orvanta.fish.Fish", "made", "5");
    EXPECT_EQ(RaraUtils::getStaticMember("com.orvanta.fish.Fish", "made"), 5);
    EXPECT_EQ(RaraUtils::getFqdnOfInstance(shark), "com.orvanta.fish.Shark");
}

TEST_F(ScriptClasses, MembersOfOneNameAreKeptApart)
{
    // The fields get their values first, so speeds is null before either block runs. In the order
    // of the text, null would replace [1] and push would fail.
    auto pak = load(R"(
class Fish {
    var speed;
    static { speeds = [1]; }
    static var speeds:Array = null;
    static { speeds.push(2); }
    function get depth() { return 1; }
    static function depth() { return 2; }
    static function count() { return speeds.length; }
})");
    auto fish = pak->getClassByFQDN("Fish");
    EXPECT_TRUE(fish->getGetterFunctionByName("depth", false));
    EXPECT_FALSE(fish->getPureFunctionByName("depth", false));
    EXPECT_TRUE(fish->getPureFunctionByName("depth", true));
    EXPECT_FALSE(fish->getFieldByName("speed", true));
    EXPECT_FALSE(fish->getFieldByName("none", false));
    EXPECT_FALSE(fish->getFieldByName("none", false)) << "asked again";
    fish->loadStaticMembers();
    EXPECT_EQ(fish->getStaticField("speeds").toText(), "1,2") << "initialisers run in order, after the fields";
    EXPECT_TRUE(fish->getStaticField("none").isUnknownMember());
    EXPECT_EQ(fish->getQualifiedName(), "modules.starpak -> Fish");
}

TEST_F(ScriptClasses, AFieldHiddenByAStaticOneIsOnlyRead)
{
    // Writing through this.speed reaches the static field, which ends at 7 after the loop, while
    // reading speed finds the field of the object, still 2.
    load("class Fish { static var speed = 1; var speed = 2;"
         " function swim() { for (var i = 5; i < 8; i++) this.speed = i; return speed; } }");
    EXPECT_EQ(call(create("Fish"), "swim"), 2);
    EXPECT_EQ(RaraUtils::getStaticMember("Fish", "speed"), 7);
}

TEST_F(ScriptClasses, ExpressionsOutsideOfFunctionsCanUseAllNames)
{
    load(R"(
class Fish { function depth() { return 4; } }
class Shark extends Fish { var deep = super.depth(); var way = super.depth; function depth() { return 9; } }
class Whale extends Shark { function dive(to = super.depth()) { return to; } }
class Egg { var hen = new Hen(); }
class Hen { var egg = new Egg(); }
class Eel { function hunt(how = function () { throw new Error("Lost"); }) { how(); } function wake() { hunt(); } })");
    // Although Shark overrides depth, super in a field value means the function of Fish. way holds
    // that function, so calling it later gives 4 as well, not 9.
    auto shark = create("Shark");
    EXPECT_EQ(shark->getReflectedProperty("deep"), 4);
    EXPECT_EQ(call(shark, "way"), 4);
    EXPECT_THROW(call(create("Whale"), "dive"), NullError) << "a default has no object";
    EXPECT_THROW(create("Egg"), Error) << "without an end";
    try {
        // No reference to the eel is kept here, so the function has to hold on to its object. The
        // default value of how is a function as well, and its error must come through unchanged.
        RaraUtils::getProperty(create("Eel"), "wake").to<AnyFunction>()({});
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Lost");
    }
}

TEST_F(ScriptClasses, ClassesThatExtendEachOtherAreNotEndless)
{
    // Egg is its own ancestor through Hen, so a search along the super classes has to stop
    // somewhere.
    load("class Hen extends Egg { function lay() { return 1; } } class Egg extends Hen { }");
    EXPECT_EQ(call(create("Egg"), "lay"), 1);
}

TEST_F(ScriptClasses, MainRunsWithItsPackage)
{
    auto pak = load(R"(
import com.orvanta.client.common.utils.ScriptingUtils;
class Patch {
    function main() { ScriptingUtils.sharedMap["patched"] = true; }
    function onUnregister() { ScriptingUtils.sharedMap["patched"] = false; }
}
class Broken { function main() { missing(); } }
class Last { static var ran:Boolean; function main() { ran = true; } })");
    auto patched = [] { return ScriptingUtils::sharedMap()->get("patched"); };
    EXPECT_EQ(patched(), true);
    // The check stops the test here if there is no error, because errors[0] is read next.
    ASSERT_EQ(errors->size(), 1);
    EXPECT_TRUE(errors[0].contains("Error executing function Broken.main()\n \nAt command: missing();\n"))
        << errors[0].view();
    EXPECT_EQ(RaraUtils::getStaticMember("Last", "ran"), true) << "one failure does not stop the next class";
    RaraPakLibrary::unregisterLibrary(pak->name());
    EXPECT_EQ(patched(), false);
}

TEST_F(ScriptClasses, AScriptCanStopItsPackage)
{
    // Unlike the failure of Broken above, this error leaves load and keeps Last from running, even
    // after the script has caught it and thrown it again.
    EXPECT_THROW(load(R"(
import com.orvanta.client.common.utils.ScriptingUtils;
class Guard { function main() { try { ScriptingUtils.throwScriptExecutionError("too old"); } catch (e) { throw e; } } }
class Last { static var ran:Boolean; function main() { ran = true; } })"),
        ScriptExecutionError);
    EXPECT_EQ(errors->size(), 1);
    EXPECT_EQ(RaraUtils::getStaticMember("Last", "ran"), false);
}

TEST_F(ScriptClasses, ServeInterfacesOfTheProgram)
{
    load(R"(
import com.orvanta.client.common.gui.Destroyable;
class Listener implements Destroyable { var ended:int = 0; function destroy() { ended++; } }
class Other { function destroy() { } })");
    auto listener = create("Listener");
    DestroyUtils::destroy(listener);
    EXPECT_EQ(listener->getReflectedProperty("ended"), 1);
    // Other has a destroy function, too, but does not declare the interface, so it is not
    // accepted.
    EXPECT_THROW(DestroyUtils::destroy(create("Other")), Error);
}

TEST_F(ScriptClasses, AreFoundBeforeThoseOfTheProgram)
{
    load(R"(
package com.orvanta.client.common.tasks;
class NoOpTask { var mine:Boolean = true; })");
    // Both the script and the program have a class of this name. The field mine exists in the
    // script's, which shows which one was found.
    auto task =
        make<ClassInitializer>(RaraUtils::getSvmClass("com.orvanta.client.common.tasks.NoOpTask"))->newInstance();
    EXPECT_EQ(task->getReflectedProperty("mine"), true);
    EXPECT_FALSE(RaraUtils::getSvmClass("com.orvanta.client.common.tasks.TaskRace"));
    auto many = make<Array>(std::vector<Value>(11, 1));
    EXPECT_THROW(create("com.orvanta.client.common.tasks.TaskRace", many), Error);
    EXPECT_THROW(create("com.orvanta.client.common.tasks.Missing"), Error);
}

TEST_F(ScriptClasses, TakeOverTheMembersOfANewCopy)
{
    OrvixEnvironment::current = OrvixEnvironment::LocalDev;
    auto running = load("class Fish { var speed = 1; function swim() { return speed; } function old() { return 1; } }");
    auto fish = create("Fish");
    fish->setReflectedProperty("speed", 5);
    PackageWriter writer;
    writer.addScript(
        "class Fish { var speed = 2; var depth = 9; function swim() { return speed + depth; } function dive() { "
        "return -depth; } }");
    auto fresh = readWhole(writer, "fresh");
    auto scriptClass = running->getClassByFQDN("Fish");
    scriptClass->updateClassMembers(fresh->getClassByFQDN("Fish"));
    scriptClass->onReloaded->dispatchEventWith("reloaded");
    // The new package goes before the functions are called, so the members taken over must not
    // depend on it.
    fresh->kill();
    // speed keeps the 5 that was set, not the new 2, and depth starts at 9: 5 + 9 = 14.
    EXPECT_EQ(call(fish, "swim"), 14) << "values stay, and new fields begin with theirs";
    EXPECT_EQ(call(fish, "dive"), -9);
    EXPECT_TRUE(call(fish, "old").isNull()) << "a function that is gone does nothing";
}
