/*
 * Gives the gem symbol a colour that can change from spin to spin, and adds the reel stops and
 * wins that depend on the gem. The first colour is drawn at random while the symbols are set up.
 * Later ones are read from the room's state just before a spin request is sent, and go to the
 * gem's picture and the stage clip. The background takes the colour up only when the reels show
 * their anticipation, so `_lastGemColor` keeps it until then.
 */
#include "v00/ui/slot/rooms/dezevavud/DezEvavudMachine.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

static constinit Log logger(SlotRoomManagerDezEvavud::record);

// Each name is used as the end of a linkage and as a frame label, such as "#Red".
static constexpr const char* kGemColors[] = {"Red", "Green", "Blue"};

static Ref<SymbolId> gem() { return SymbolId::getByName("GEM"); }

static Ref<DezEvavudRoom> gemRoom() { return as<DezEvavudRoom>(MechanicRoom::instance); }

void DezEvavudColorManager::changeColor(Text color)
{
    // The colour is remembered only if its label exists, so a failed change can be tried again.
    // Asking for the current colour does nothing and doesn't restart the animation.
    if (_clip && color && color != _color && _clip->gotoAndPlayIfExists("#" + color))
        _color = color;
}

void DezEvavudRoom::initInColor(Text color)
{
    // The stage clips can be found only after this call.
    init();
    colorManager = make<DezEvavudColorManager>(findStageClip("gemColor"));
    backgroundColorManager = make<DezEvavudColorManager>(findStageClip("backgroundColor"));
    // The background gets no colour yet; showOwnAnticipation() gives it the first one.
    colorManager->changeColor(color);
}

// ---- The colour of the gem ----

void SlotRoomManagerDezEvavud::initCrossGameStateSymbols()
{
    // Truncation turns the random number into an index: 0.5 * 3 = 1.5 gives 1, "Green". The colour
    // is drawn before the base class goes on, because the gem's first definition and the room's
    // first colour must agree.
    _firstGemColor = kGemColors[toInt32(Clock::the().random() * double(std::size(kGemColors)))];
    MechanicRoomManager::initCrossGameStateSymbols();
}

Ref<ReelSymbolDefinition> SlotRoomManagerDezEvavud::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    return MechanicRoomManager::createSymbolDefinition(
        symbolId, symbolId == gem() ? linkage + _firstGemColor : linkage, isPlain);
}

// initInColor() calls init() itself, so the room must not be initialised separately.
void SlotRoomManagerDezEvavud::initMachineRoom() { gemRoom()->initInColor(_firstGemColor); }

void SlotRoomManagerDezEvavud::beforeDispatchingSpinRequest(
    Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession)
{
    if (!notifyAspect(machine.hook("beforeDispatchingSpinRequest"), message, freeSpins, newSpinSession))
        updateColors();
}

void SlotRoomManagerDezEvavud::updateColors()
{
    if (notifyAspect(machine.hook("updateColors")))
        return;
    // Kept even if updateGemSymbol() finds no picture for it, in which case the stage clips still
    // follow the new colour.
    _lastGemColor = getGemColor();
    updateGemSymbol(_lastGemColor);
    gemRoom()->colorManager->changeColor(_lastGemColor);
}

// The request has not been sent yet, so this reads the state as it stands before the spin. Without
// the property the gem is red.
Text SlotRoomManagerDezEvavud::getGemColor() { return currentRoomState()->getProperty("NextGemColor", "Red"); }

void SlotRoomManagerDezEvavud::updateGemSymbol(Text color)
{
    Text linkage = machine->linkage("GEM_") + color;
    // The reels turn already: an error here would keep their request from being sent.
    if (!RaraPakLibrary::containsLinkage(linkage)) {
        logger.error("The gem keeps its colour: no package has {0}", linkage);
        return;
    }
    // Replaces the definition under the gem's id, so the symbol stays the same for comparisons
    // such as the one in findCells().
    SymbolBitmapRepository::getInstance()->putSymbolDefinition(make<ReelSymbolDefinitionVisuallyPlain>(gem(), linkage));
}

// ---- The reels ----

Ref<SymbolLocations> ReelsManagerDezEvavud::highlightsAfter(int reelNumber)
{
    // The first reel highlights its own special cells as soon as it stops, without waiting for a
    // second reel to match.
    return reelNumber == 0 ? specialCells(0) : MechanicSpecialStopsReelsManager::highlightsAfter(reelNumber);
}

int ReelsManagerDezEvavud::lastAnticipationReel()
{
    if (auto replaced = notifyAspect<int>(machine.hook("lastAnticipationReel")))
        return *replaced;
    // Without a special first reel there is no anticipation, hence -1. With only the first one
    // special it ends at reel 1, and with both it goes on to the last reel.
    return !isSpecialReel(0) ? -1 : isSpecialReel(1) ? LAST_REEL : 1;
}

void ReelsManagerDezEvavud::showOwnAnticipation()
{
    gemRoom()->backgroundColorManager->changeColor(
        as<SlotRoomManagerDezEvavud>(SlotRoomManager::instance)->lastGemColor());
}

// ---- Wins ----

Ref<SymbolLocations> DezEvavudJackpotSymbolsWinTask::findCells(Ref<SpinResult> result)
{
    auto cells = make<SymbolLocations>();
    for (int reel = 0; reel < result->getReelCount(); ++reel) {
        // One reel without a gem on the centre line is enough to return null, so a partial row is
        // not reported. With three reels a hit gives three cells, in the order of the reels.
        if (!ReelsManagerUtils::isSymbolAt(result, reel, MechanicReelsManager::CENTRE_LINE, gem()))
            return nullptr;
        cells->push(make<SymbolLocation>(reel, MechanicReelsManager::CENTRE_LINE));
    }
    return cells;
}

Ref<TaskSequence> RegularSpinHandlerDezEvavud::createNonCancellableTasks()
{
    auto tasks = MechanicSpinHandler::createNonCancellableTasks();
    // Put in front, so that the gems' win comes before the other tasks that can't be cancelled.
    tasks->prependTask(make<DezEvavudJackpotSymbolsWinTask>());
    return tasks;
}

Ref<ITask> RegularSpinHandlerDezEvavud::getFrameAnimationTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getFrameAnimationTask")))
        return *replaced;
    auto tasks = make<TaskSequence>("RegularSpinHandlerDezEvavud.getFrameAnimationTask.tasks");
    // Wrapped in a task, so that the animation starts when its turn comes and not while the tasks
    // are put together.
    tasks->appendMethod({this, &RegularSpinHandlerDezEvavud::playFrameAnimation});
    return tasks;
}
