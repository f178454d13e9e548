#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

#include "common/ApplicationRestartSignal.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"
#include "tests/client/starpak/script/ScriptedGame.h"
#include "v00/ui/slot/SlotRoomContextBase.h"

namespace {

struct MachineCatalogue : ScriptedGame {
    Text failureOf(Text key)
    {
        try {
            catalogue->createRoomContext(key);
        } catch (const Error& error) {
            return error.message();
        }
        return nullptr;
    }

    Ref<SlotsRoomContextFactory> catalogue = make<SlotsRoomContextFactory>();
};

} // namespace

TEST_F(MachineCatalogue, MakesANewContextForItsExactKeysOnly)
{
    auto context = catalogue->createRoomContext("VezirUV");
    EXPECT_EQ(context.object()->classOf().simpleName(), "SlotRoomContextVezirUV");
    EXPECT_FALSE(context == catalogue->createRoomContext("VezirUV"));

    catalogue->contextByName()->set("Empty", nullptr);
    for (Text key : {Text("veziruv"), Text("Empty"), Text()})
        EXPECT_EQ(failureOf(key), "No SlotMachine Room Context Class found for " + key);
}

TEST_F(MachineCatalogue, AScriptsMachineTakesThePlaceOfAnotherUntilTheRestart)
{
    auto pak = load("import " + SlotRoomContextBase::record().name().str()
        + "; class Delivered extends SlotRoomContextBase { }");
    auto delivered = make<Record>();
    for (Text key : {"VezirUV", "Delivered"})
        delivered->set(key, pak->getClassByFQDN("Delivered"));
    catalogue->addRooms(delivered);
    for (Text key : {"VezirUV", "Delivered"})
        EXPECT_TRUE(as<SlotRoomContextBase>(catalogue->createRoomContext(key))->scriptObject());

    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_FALSE(catalogue->createRoomContext("VezirUV").object()->scriptObject());
    EXPECT_EQ(failureOf("Delivered"), "No SlotMachine Room Context Class found for Delivered");
}
