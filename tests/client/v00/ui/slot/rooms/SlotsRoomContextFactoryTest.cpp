/*
 * Exercises two things: the factory that makes a room context from a machine's key, and the checks
 * that tie a machine's classes to its folder and name. MachineCatalogue can load script packages
 * and holds a factory of its own, so what one test adds to that factory's map is not seen by the
 * next. The other tests call MachineSpec directly and compare the text of the errors.
 */
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "tests/client/starpak/script/ScriptedGame.h"
#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"

#include <gmock/gmock.h>

namespace {

struct MachineCatalogue : ScriptedGame {
    // Gives null if a context was made. So a comparison with the expected message also fails when
    // nothing is thrown.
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

struct FailingCatalogue : SlotsRoomContextFactory {
    // The number is read at each call, so a test can change it between two merges.
    void addRooms(Ref<MapBase>) override { throw Error("It can't be had", number); }
    int number = 0;
};

} // namespace

TEST_F(MachineCatalogue, MakesANewContextForItsExactKeysOnly)
{
    auto context = catalogue->createRoomContext("VezirUV");
    EXPECT_EQ(context.object()->classOf().simpleName(), "SlotRoomContextVezirUV");
    EXPECT_FALSE(context == catalogue->createRoomContext("VezirUV"));

    // A key that is present but has no value must fail with the same message as an unknown one.
    catalogue->contextByName()->set("Empty", nullptr);
    for (Text key : {Text("veziruv"), Text("Empty"), Text()})
        EXPECT_EQ(failureOf(key), "No SlotMachine Room Context Class found for " + key);
}

TEST(Machine, SaysWhichOfItsClassesIsInTheWrongFolder)
{
    static const MachineSpec machine{.key = "Misplaced"};
    // The class is defined directly in com.orvanta.client, while the key "Misplaced" demands the
    // folder rooms/misplaced.
    Class::ofRow<MechanicReelsManager>("com.orvanta.client", "ReelsManagerMisplaced", machine);
    EXPECT_THAT([] { machine.defineClasses(); },
        testing::ThrowsMessage<Error>(
            testing::HasSubstr("ReelsManagerMisplaced must be in the folder rooms/misplaced")));
}

TEST(Machine, SaysWhichClassIsNamedForNoMachine)
{
    static constexpr std::pair<const char*, const Class& (*)()> kClasses[] = {
        {"com.orvanta.client.v00.ui.slot.rooms.veziruv.ReelsManagerVezirUV", &MechanicReelsManager::record},
        {"com.orvanta.client.v00.ui.slot.rooms.veziruv.ReelsManagerVezirUw", &MechanicReelsManager::record}};
    // The span of length 1 leaves out the second row, whose name differs from the first in its
    // last letter alone.
    EXPECT_NO_THROW(MachineSpec::refuseUnusedClasses({kClasses, 1}));
    EXPECT_THAT([] { MachineSpec::refuseUnusedClasses(kClasses); },
        testing::ThrowsMessage<Error>(
            testing::HasSubstr("No machine uses the class ReelsManagerVezirUw, because none is called VezirUw")));
}

TEST_F(MachineCatalogue, AScriptsMachineTakesThePlaceOfAnotherUntilTheRestart)
{
    auto pak = load(
        "import " + SlotRoomContextBase::record().name().str() + "; class Delivered extends SlotRoomContextBase { }");
    auto delivered = make<Record>();
    // One script class goes under two keys: one that the program already serves, and one that is
    // new.
    for (Text key : {"VezirUV", "Delivered"})
        delivered->set(key, pak->getClassByFQDN("Delivered"));
    catalogue->addRooms(delivered);
    for (Text key : {"VezirUV", "Delivered"})
        EXPECT_TRUE(as<SlotRoomContextBase>(catalogue->createRoomContext(key))->scriptObject());

    // After the signal, the first key yields a context without a script object again, and the
    // second is unknown.
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_FALSE(catalogue->createRoomContext("VezirUV").object()->scriptObject());
    EXPECT_EQ(failureOf("Delivered"), "No SlotMachine Room Context Class found for Delivered");
}

TEST_F(MachineCatalogue, OnlyInLocalDevMayTheOlderMachinesBeMissing)
{
    // The test counts the increase, so it doesn't depend on how many machines the factory starts
    // with.
    int current = catalogue->contextByName()->size();
    OrvantaLegacyRoomsHelper::helpMeOut(catalogue);
    EXPECT_EQ(catalogue->contextByName()->size(), current + 160);

    auto failing = make<FailingCatalogue>();
    auto merge = [&](Ref<OrvixEnvironment> environment, int number) {
        OrvixEnvironment::current = environment;
        failing->number = number;
        OrvantaLegacyRoomsHelper::helpMeOut(failing);
    };
    // The error passes unnoticed only with this number in LocalDev. Changing either one lets it
    // through, as the next two lines show.
    EXPECT_NO_THROW(merge(OrvixEnvironment::LocalDev, 1065));
    EXPECT_THROW(merge(OrvixEnvironment::LocalDev, 0), Error);
    EXPECT_THROW(merge(OrvixEnvironment::Production, 1065), Error);
}
