/*
 * Holds wilds in front of the reels during respins and gives those respins their own strips.
 * Before each spin, the task from createBeforeStartSlotSpinTask calls holdForNextSpin, which adds
 * clips for new sticky wilds or, if no respin is due, removes them all. When the reels stop, the
 * sticky manager uncovers the symbols below. The room owns that manager and the other classes
 * reach it through stickies(), so they need the room's init to have run. The respinRequired flag
 * of the last spin data decides about both wilds and strips.
 */
#include "v00/ui/slot/rooms/zavuvuze/ZavuvUzeMachine.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr const char *kSticky = "com.orvanta.zavuvuze.StickyWild", *kRespinStrips = "Feature";
// The time for which the start of the reels waits when new wilds are shown sticking.
static constexpr int kStickingMs = 550;

static Ref<ZavuvUzeStickyManager> stickies() { return as<ZavuvUzeRoom>(MechanicRoom::instance)->stickyManager; }

static bool needsRespin(const Ref<SpinData>& spin) { return spin && spin->respinRequired; }

// ---- The wilds that stick ----

Ref<Container> SlotReelViewZavuvUze::stickyLayer()
{
    // Made on the first call and then reused, so wilds added earlier stay on it when it is put
    // into the masked layer again.
    if (!_stickyLayer)
        _stickyLayer = make<Container>();
    // The reels may have been put in order since.
    maskedLayer()->addChild(_stickyLayer);
    return _stickyLayer;
}

ZavuvUzeStickyManager::ZavuvUzeStickyManager()
{
    // The false is the argument for setCovering: once the reels stand still, the covers go and the
    // symbols on the reels show.
    MachineRoom::reels()->allSlotReelsStopped()->add(this, &ZavuvUzeStickyManager::setCovering, false);
    // The reels show another result again than that of the last free spin.
    SlotRoomManager::instance->signals()->regularSpinModeRestored()->add(this, &ZavuvUzeStickyManager::release);
}

bool ZavuvUzeStickyManager::holdForNextSpin(bool showsSticking)
{
    auto spin = MachineRoom::state()->getCurrentSpinData();
    auto feature = needsRespin(spin) ? spin->spinResult->feature<StickyWildSpinResultFeature>() : nullptr;
    auto reels = as<SlotReelViewZavuvUze>(MachineRoom::reels()->getSlotReelView());
    // No respin, a result without the feature, and a reel view of another class all end the same
    // way: nothing stays on the reels.
    if (!feature || !reels) {
        release();
        return false;
    }
    int before = stickyCount();
    for (auto cell : feature->getAllStickyWilds()) {
        // A wild that already sticks keeps its clip, so it isn't animated again. With two wilds
        // held and three in the feature, one clip is made, the count goes from 2 to 3 and the
        // method returns true. If the same three come again, it returns false.
        if (_stickies->has(cell->hashCode()))
            continue;
        auto sticky = createSticky(cell, spin->spinResult->getSymbolIdAtLocation(cell));
        reels->stickyLayer()->addChild(sticky);
        _stickies->set(cell->hashCode(), sticky);
        if (showsSticking)
            sticky->gotoAndPlay("#Stick");
    }
    // Covers old and new wilds alike, because the stop of the previous spin has uncovered the old
    // ones.
    setCovering(true);
    return stickyCount() > before;
}

// Only builds and places the clip; the caller adds it to the layer. The picture comes from the
// symbol in the result, so different wilds keep their own look.
Ref<RaraClip> ZavuvUzeStickyManager::createSticky(const Ref<SymbolLocation>& cell, const Ref<SymbolId>& wild)
{
    auto sticky = GuiUtils::createClip(kSticky);
    sticky->setName("stickyWild");
    GuiUtils::setLocation(sticky, MachineRoom::reels()->getSymbolLocation(cell->reel, cell->line));
    sticky->fishRaraClip("symbolHolder")
        ->addChild(SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(wild)->asBitmap());
    return sticky;
}

void ZavuvUzeStickyManager::setCovering(bool covers)
{
    for (auto sticky : _stickies->values())
        sticky->fishRaraClip("cover")->setVisible(covers);
}

// The task covers the wilds held at the time of the call. Wilds that stick later aren't part of
// it.
Ref<ITask> ZavuvUzeStickyManager::getWinTask()
{
    auto shining = make<TaskRace>();
    for (auto sticky : _stickies->values())
        shining->appendClipPlay(sticky, "#Win", false);
    return shining;
}

void ZavuvUzeStickyManager::release()
{
    // The clips must leave the layer before the map is cleared, because the map is what leads to
    // them.
    for (auto sticky : _stickies->values())
        sticky->removeFromParent();
    _stickies->clear();
}

void ZavuvUzeStickyManager::destroy()
{
    // Ends the callbacks first, so that no signal of the reels or the room reaches the manager
    // after its wilds are gone.
    endCallbacks(this);
    release();
}

void ZavuvUzeStickyWildTask::executeImpl(Ref<ExecutionContext> context)
{
    bool showsSticking = !stickies()->isFirstSpinAfterLogin;
    // The call must come first in this condition, because it also keeps or removes the wilds. With
    // the operands swapped, that would be skipped on the first spin after login.
    if (stickies()->holdForNextSpin(showsSticking) && showsSticking) {
        SlotSoundPlayer::instance()->playSound("StickyWild");
        appendFrameDelay(kStickingMs);
    }
    // The delay has to be appended before the base class runs the sequence. Without new wilds
    // there is no delay.
    TaskSequence::executeImpl(context);
}

Ref<DisplayObject> PayTableViewZavuvUze::getDisplayObjectFromReelSymbol(
    Ref<ReelSymbolDefinition> definition, Text viewName)
{
    auto picture = PayTableView::getDisplayObjectFromReelSymbol(definition, viewName);
    if (!picture || !definition->symbolId->symbolName.view().starts_with("W"))
        return picture;
    auto sticky = GuiUtils::createClip(kSticky);
    sticky->fishRaraClip("symbolHolder")->addChild(picture);
    // The table has a square for it, in the middle of a cell.
    auto cell = MachineRoom::reels()->definition();
    // In a cell 120 wide and 90 high, the scale is 0.75. A clip as large as the cell shrinks to 90
    // by 67.5 and moves by 15 and 11.25, half of what it lost in each direction, which centres it.
    double scale = cell->symbolHeight / cell->symbolWidth;
    sticky->setScaleX(scale);
    sticky->setScaleY(scale);
    // The holder keeps this offset inside itself, so the caller can place the returned object like
    // any other picture.
    auto holder = make<Container>();
    GuiUtils::addChildAtLocation(
        holder, sticky, {cell->symbolWidth * (1 - scale) / 2, cell->symbolHeight * (1 - scale) / 2});
    return holder;
}

// ---- The machine ----

void ZavuvUzeRoom::init()
{
    MechanicRoom::init();
    // Comes after the base class's init, because the manager's constructor connects to the reels
    // and to the signals of the room manager. The order in destroy is the reverse.
    stickyManager = make<ZavuvUzeStickyManager>();
}

void ZavuvUzeRoom::destroy()
{
    stickyManager = DestroyUtils::destroy(stickyManager);
    MechanicRoom::destroy();
}

void SlotRoomManagerZavuvUze::beforeDispatchingSpinRequest(
    Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession)
{
    if (notifyAspect(machine.hook("beforeDispatchingSpinRequest"), message, freeSpins, newSpinSession))
        return;
    // The request hasn't been sent yet, so this is still the data of the last spin, and its flag
    // tells whether the coming spin is a respin. If the chosen strips don't exist, the reels keep
    // those they have.
    if (auto spin = currentRoomState()->spinData)
        if (auto strips = getReelStripes(spin->respinRequired ? kRespinStrips : "SetA"))
            slotReelsManager()->getSlotReelView()->changeStrips(strips);
}

Ref<ISlotReelView> ReelsManagerZavuvUze::createDefaultSlotReelView()
{
    if (auto replaced = notifyAspect<Ref<ISlotReelView>>(machine.hook("createDefaultSlotReelView")))
        return *replaced;
    // holdForNextSpin needs this class for its layer; with a view of another class from the hook,
    // no wilds are held.
    return make<SlotReelViewZavuvUze>();
}

Ref<ITask> ReelsManagerZavuvUze::createBeforeStartSlotSpinTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("createBeforeStartSlotSpinTask")))
        return *replaced;
    auto tasks = make<TaskSequence>("ReelsManagerZavuvUze.createBeforeStartSlotSpinTask.tasks");
    tasks->appendTask(make<ZavuvUzeStickyWildTask>());
    // A step of its own after the sticky task, which reads the flag when it runs. Clearing it
    // while the tasks are being built would animate the wilds of the previous visit.
    tasks->appendMethod([] { stickies()->isFirstSpinAfterLogin = false; });
    return tasks;
}

Ref<ReelStripeCollection> ReelsManagerZavuvUze::updateStripsFromRoomStateSwappableReelsData()
{
    auto ofRespin = needsRespin(MachineRoom::state()->spinData)
        ? SlotRoomManager::instance->getReelStripes(kRespinStrips)
        : nullptr;
    // Without a respin, or if the machine has no strips for one, the base class chooses.
    return ofRespin ? ofRespin : MechanicReelsManager::updateStripsFromRoomStateSwappableReelsData();
}

void RegularSpinHandlerZavuvUze::restoreState()
{
    if (!notifyAspect(machine.hook("restoreState")))
        stickies()->restoreFormerSticky();
}

Ref<ITask> RegularSpinHandlerZavuvUze::getAdditionalTasks()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getAdditionalTasks")))
        return *replaced;
    return raceWithFrameAnimation(stickies()->getWinTask());
}
