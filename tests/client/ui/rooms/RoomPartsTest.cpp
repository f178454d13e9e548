// Tests the parts that all rooms have, without a game.

#include "tests/client/starpak/script/ScriptedGame.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomState.h"
#include "data/slot/WinScale.h"
#include "gameBase/IocBean.h"
#include "gameBase/RoomContextBag.h"
#include "gameBase/RoomContextBase.h"
#include "gameBase/RoomContextFactoryManager.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/sound/Sound.h"
#include "platform/sound/manual/ManualSound.h"
#include "runtime/Context.h"
#include "starpak/RevizozirSignalService.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/utils/SlotSharedSignal.h"

// Checks the life of the objects in a room and, without a context, its factories, signals, sounds
// and balance timing. For the first of these, bagOf makes a RoomContextBag for a room type, and
// build gets a WatchedContext from the factory for that type and creates its beans. The beans
// append each callback to this shared text, so its content shows both order and number of calls.
// SetUp has to empty it, because it outlives a single test.
static Text told;

// Has both kinds of callbacks, the marked methods start and stop and those of IocBean. The marked
// ones run first for all beans, at the start as well as at the end.
class WatchedBean : public Object, public virtual IocBean {
    CLASS()
public:
    ON_INIT void start() { told += "start "; }
    ON_DESTROY void stop() { told += "stop "; }
    void iocInit() override { told += "iocInit "; }
    void iocDestroy() override { told += "iocDestroy "; }
};

class WatchedContext : public RoomContextBase {
    CLASS()
public:
    void replace(Text id, Ref<Object> instance) { replaceContextInstance(id, instance); }
    // Lists the beans in the order of the context as "id:wiringId ", or "id " for a bean without a
    // wiring id.
    Text ids()
    {
        Text ids = "";
        for (auto bean : beans())
            ids += bean->orvixBeanId + (bean->wiringContextId ? ":" + bean->wiringContextId : "") + " ";
        return ids;
    }

protected:
    // A class written in script stands between two beans of the same C++ class. The wiring id is
    // what tells those two apart and what the first can be looked up by.
    void createContextBeans() override
    {
        addContextClass(WatchedBean::record().ref(), "roomManager");
        addContextClass(RaraUtils::getSvmClass("com.orvanta.fish.Diver"));
        addContextClass(WatchedBean::record().ref());
    }
};

// Serves Roulette alone, so that another type such as Baccarat has no factory in these tests.
class WatchedFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    Ref<IRoomContext> createRoomContext(Text) override { return make<WatchedContext>(); }
    Ref<RoomType> roomType() override { return RoomType::Roulette; }
};

struct RoomContexts : ScriptedGame {
    Ref<ManualClock> clock = ManualClock::install();

    void SetUp() override
    {
        ScriptedGame::SetUp();
        // The script has to be loaded before a context is built, since createContextBeans asks for
        // its class by name.
        load(R"(
package com.orvanta.fish;
import com.orvanta.client.gameBase.IocBean;
class Diver implements IocBean {
    var dives:String = "";
    function iocInit() { dives += "down "; }
    function iocDestroy() { dives += "up"; }
})");
        told = "";
        RoomContextFactoryManager::addFactory(make<WatchedFactory>());
    }
    Ref<RoomContextBag> bagOf(Ref<RoomType> type)
    {
        auto room = make<Room>();
        room->roomType = type;
        return make<RoomContextBag>(make<Context>(), room);
    }
};

TEST_F(RoomContexts, NotifyAllObjectsOfTheStartAndTheEnd)
{
    auto bag = bagOf(RoomType::Roulette);
    bag->build();
    auto context = as<WatchedContext>(bag->roomContext());
    auto diver = (*context->beans())[1]->instance;
    EXPECT_EQ(context->ids(), "WatchedBean:roomManager Diver WatchedBean ");
    EXPECT_EQ(bag->context()->get("roomManager"), context->beans()->first()->instance);
    bag->destroy();
    // The second destroy must do nothing, which is why each stop and iocDestroy is expected just
    // once per bean.
    bag->destroy();
    EXPECT_EQ(told, "start start iocInit iocInit stop stop iocDestroy iocDestroy ");
    EXPECT_EQ(diver->getReflectedProperty("dives"), "down up");

    // Two beans have this id. The first, which was wired as roomManager, gives way, and the new
    // one goes to the end without a wiring id.
    context->replace("WatchedBean", make<WatchedBean>());
    EXPECT_EQ(context->ids(), "Diver WatchedBean WatchedBean ");
}

TEST_F(RoomContexts, ThatCannotBeBuiltStartNothing)
{
    auto unknown = bagOf(RoomType::Baccarat);
    EXPECT_THROW(unknown->build(), Error);
    // Destroying a bag whose build has thrown must be possible and must notify nobody.
    unknown->destroy();

    auto halted = bagOf(RoomType::Roulette);
    // The hook halts the build after the beans are created but before they are started. Beans that
    // never started must not be stopped either, so the text stays empty.
    ScriptingUtils::subscribe("RoomContextBase.configureBuilder.beansCreated",
        {halted, [](Value point) { point.as<AspectJoinPoint>()->setHaltExecution(true); }});
    halted->build();
    halted->destroy();
    EXPECT_EQ(told, "");
}

TEST(RoomFactories, OfAnAbandonedStartCreateNoRooms)
{
    // The second round stands for a new start after an abandoned one. The lookup must then give
    // the very object that instance refers to, not a factory left from the first round.
    for (int start = 0; start < 2; ++start)
        RoomContextFactoryManager::addKnownFactories();
    EXPECT_EQ(RoomContextFactoryManager::getFactory(RoomType::SlotMachine), SlotsRoomContextFactory::instance);
}

TEST(RoomSignals, AreReachedByNameUntilTheRoomIsLeft)
{
    auto signals = make<SlotRoomSignals>();
    signals->init();
    auto named = [](Text name) { return RevizozirSignalService::instance()->getServiceSignal("RoomSignals", name); };
    // Clips may ask for a signal before the game has used it.
    auto early = named("beforeDispatchingSpinRequest");
    EXPECT_EQ(early, Ref<SignalBase>(signals->beforeDispatchingSpinRequest()));
    // Here the name differs from that of the method, as it does for roomLayoutCompleted. Both ways
    // must lead to the same signal.
    EXPECT_EQ(named("doubleUpButtonShowRequest"), Ref<SignalBase>(signals->doubleUpButtonVisibilityRequest()));
    EXPECT_EQ(named("roomLayoutCompleted"), Ref<SignalBase>(signals->roomLayoutEnded()));
    // An unknown name gets a signal of its own, and asking again returns the same one, so clips
    // can use it among themselves.
    EXPECT_TRUE(named("ofTheArt"));
    EXPECT_EQ(named("ofTheArt"), named("ofTheArt"));

    // Keeping the signal makes it possible to see that destroy removed its listener. Afterwards
    // instance can still be called, but neither it nor the lookup by name returns a signal.
    auto spinRequest = signals->spinRequest();
    spinRequest->add(signals, [] {});
    signals->destroy();
    EXPECT_EQ(spinRequest->listenerCount(), 0);
    EXPECT_FALSE(SlotRoomSignals::instance->spinRequest());
    EXPECT_FALSE(named("spinRequest"));
}

TEST(RoomSignals, OfClipsAreOnlyHandledWhileTheRoomIsOpen)
{
    auto shared = make<SlotSharedSignal>();
    int heard = 0;
    Function<void(Value)> listener{shared, [&] { ++heard; }};
    shared->register_("Resize", listener);
    // Registering the same listener again must not make it hear a signal twice. With the dispatch
    // after destroy ignored, the count stays at 1.
    shared->register_("Resize", listener);
    RaraClipSharedSignal::dispatch("Resize", nullptr);
    shared->destroy();
    RaraClipSharedSignal::dispatch("Resize", nullptr);
    EXPECT_EQ(heard, 1);
}

TEST(SlotSounds, VariantsTakeTurnsAndNoLoopIsLeftBehind)
{
    auto clock = ManualClock::install();
    auto output = make<ManualSoundOutput>();
    SoundOutput::install(output);
    auto player = SlotSoundPlayer::instance();
    player->init();
    // Number 2 is left out on purpose. The cycle ends at the gap, so the order is 0, 1, 0 and
    // variant 3 is never reached.
    for (auto* role : {"SlotReelsSpin0", "SlotReelsSpin1", "SlotReelsSpin3"}) {
        player->putSound(role, role);
        player->getSound(role)->setSound(output->load(nullptr));
    }
    // Joins the roles of all sounds that are playing. A result equal to one role thus proves that
    // the sound before it was stopped.
    auto playing = [&] {
        Text roles = "";
        for (auto sound : player->getSounds())
            roles += sound->isPlaying() ? sound->role : "";
        return roles;
    };
    auto cycle = make<CyclicSoundWithLinkages>("SlotReelsSpin");
    for (auto* role : {"SlotReelsSpin0", "SlotReelsSpin1", "SlotReelsSpin0"}) {
        cycle->playNextSound(true);
        EXPECT_EQ(playing(), role);
    }
    cycle->stopCurrentSound();
    // A cycle that finds no sound for its name must stay silent without an error.
    make<CyclicSoundWithLinkages>("Unknown")->playNextSound();
    EXPECT_EQ(playing(), "");

    player->destroy();
    EXPECT_FALSE(SlotSoundPlayer::instance()->containsSound("SlotReelsSpin0"));
    SoundOutput::install(nullptr);
}

TEST(SlotRooms, CountLargeWinsUpForLonger)
{
    std::vector<double> seconds;
    for (auto scale : WinScale::getAll())
        seconds.push_back(SlotRoomManagerUtils::computeUserBalanceViewTickupDurationByWinScale(scale));
    // One duration for each win scale, in the order of getAll. They may stay equal from one scale
    // to the next but do not fall.
    EXPECT_EQ(seconds, (std::vector{0.01, 1.5, 5., 5., 8., 8., 8., 8.}));
    // A room state without any data counts for 1.5 seconds, like the second scale, and not for the
    // 0.01 of the first.
    EXPECT_EQ(SlotRoomManagerUtils::computeUserBalanceViewTickupDuration(make<RoomState>()), 1.5);
}

#include "tests/client/ui/rooms/RoomPartsTest.classes.h"
