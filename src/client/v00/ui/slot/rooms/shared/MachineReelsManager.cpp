#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

constexpr const char* kSpecialStops[] = {"StoppingSpecialReelDo", "StoppingSpecialReelRe", "StoppingSpecialReelMi"};

// ---- The reels and their strips ----

Ref<List<int>> MachineReelsManager::getReelsZOrderOnContainer()
{
    if (!machine->drawsLeftReelOnTop)
        return ReelsManagerBase::getReelsZOrderOnContainer();
    if (auto replaced = notifyAspect<Ref<List<int>>>(machine.hook("getReelsZOrderOnContainer")))
        return *replaced;
    return make<List<int>>(std::vector{4, 3, 2, 1, 0});
}

int MachineReelsManager::getMarginSize()
{
    if (machine->maskMargin == 0)
        return ReelsManagerBase::getMarginSize();
    return notifyAspect<int>(machine.hook("getMarginSize")).value_or(machine->maskMargin);
}

Text MachineReelsManager::getReelStripeIdOnFullyInit()
{
    if (!machine->mixesStrips)
        return ReelsManagerBase::getReelStripeIdOnFullyInit();
    if (auto replaced = notifyAspect<Text>(machine.hook("getReelStripeIdOnFullyInit")))
        return *replaced;
    return SwappableReelStripesManager::REEL_STRIPES_MAIN_GAME_SET_A;
}

void MachineReelsManager::performOnAllReelsStopped(bool stoppedOnQuickStop)
{
    if (machine->mixesStrips && notifyAspect(machine.hook("performOnAllReelsStopped"), stoppedOnQuickStop))
        return;
    ReelsManagerBase::performOnAllReelsStopped(stoppedOnQuickStop);
    if (machine->mixesStrips)
        mixStrips();
}

void MachineReelsManager::mixStrips()
{
    auto sets = MachineRoom::instance->swappableReelStripesManager;
    bool isMainGame = SlotView::currentView() == SlotView::Main;
    slotReelView()->changeStrips(isMainGame ? sets->getMainGameRandomStripes() : sets->getFreeSpinsRandomStripes());
}

// ---- As one stops ----

void MachineReelsManager::onSpinStarting()
{
    if (notifyAspect(machine.hook("onSpinStarting")))
        return;
    beforeSpin();
    _isQuickStopSoundProcessed = false;
}

Ref<ReelStoppingActions> MachineReelsManager::computeReelStoppingActions(int reelNumber)
{
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeReelStoppingActions"), reelNumber))
        return *replaced;
    auto actions = computeActions(reelNumber);
    if (quickStopping()) {
        replaceStopSoundOnQuickStop(actions);
        actions->anticipationHighlightSymbolLocations = nullptr;
    }
    return actions;
}

Ref<ReelStoppingActions> MachineReelsManager::computeActions(int reelNumber)
{
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeActions"), reelNumber))
        return *replaced;
    auto special = specialStop(reelNumber);
    return special ? special : make<ReelStoppingActions>(reelNumber, ordinaryStopSound(reelNumber));
}

Text MachineReelsManager::ordinaryStopSound(int reelNumber)
{
    Text role = machine->reelsHaveOwnStopSounds ? Text("StoppingReel") + reelNumber : "StoppingReel";
    if (!machine->isVideo || !slotPm->roomState()->isFreeSpinEnabledAndHasResult())
        return role;
    Text twin = role + "_FreeSpins";
    return SlotSoundPlayer::instance()->containsSound(twin) ? twin : role;
}

Ref<ReelStoppingActions> MachineReelsManager::specialStop(int reelNumber)
{
    return machine->firstSpecialReel < 0 ? nullptr : computeFreeSpinsSymbols(reelNumber);
}

Ref<ReelStoppingActions> MachineReelsManager::computeFreeSpinsSymbols(int reelNumber)
{
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeFreeSpinsSymbols"), reelNumber))
        return *replaced;
    int first = machine->firstSpecialReel, step = reelNumber - first;
    if (step < 0 || step >= int(std::size(kSpecialStops)))
        return nullptr;
    for (int reel = first; reel <= reelNumber; ++reel)
        if (!isSpecialReel(reel))
            return nullptr;

    auto actions = make<ReelStoppingActions>(reelNumber, kSpecialStops[step]);
    actions->stopAnimationSymbolLocations = specialCells(reelNumber);
    if (step > 0)
        actions->anticipationHighlightSymbolLocations = specialCellsLeftOf(first + 2);
    return actions;
}

bool MachineReelsManager::isSpecialReel(int reelNumber) { return !specialCells(reelNumber)->isEmpty(); }

Ref<SymbolLocations> MachineReelsManager::specialCells(int reelNumber)
{
    return ReelsManagerUtils::findSymbolOnReel(_spinResult, reelNumber, SymbolId::FreeSpins);
}

Ref<SymbolLocations> MachineReelsManager::specialCellsLeftOf(int reelNumber)
{
    auto all = make<SymbolLocations>();
    for (int reel = 0; reel < reelNumber; ++reel)
        for (auto cell : specialCells(reel))
            all->push(cell);
    return all;
}

// ---- In a quick stop ----

void MachineReelsManager::replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions)
{
    if (notifyAspect(machine.hook("replaceStopSoundOnQuickStop"), actions))
        return;
    auto heard = _isQuickStopSoundProcessed ? -1 : reelHeardInQuickStop();
    if (heard && heard != actions->reelNumber) {
        actions->stopSound = nullptr;
        return;
    }
    if (!heard)
        actions->stopSound = "ReelsStopOnQuickStop";
    _isQuickStopSoundProcessed = true;
}

std::optional<int> MachineReelsManager::reelHeardInQuickStop()
{
    auto* symbol = machine->quickStopKey.symbol;
    if (!symbol) {
        int reel = findLastReelWithSpecialSound();
        return reel < 0 ? std::nullopt : std::optional(reel);
    }
    for (int reel = _spinResult->getReelCount() - 1; reel >= 0; --reel)
        for (auto name : (*_spinResult->resultReels)[reel])
            if (name.view().starts_with(symbol))
                return reel;
    return std::nullopt;
}

int MachineReelsManager::findLastReelWithSpecialSound()
{
    if (auto replaced = notifyAspect<int>(machine.hook("findLastReelWithSpecialSound")))
        return *replaced;
    for (int reel = _spinResult->getReelCount() - 1; reel >= 0 && machine->firstSpecialReel >= 0; --reel)
        if (computeActions(reel)->stopSound.orEmpty().find("StoppingSpecialReel") != std::string_view::npos)
            return reel;
    return -1;
}

// ---- Anticipation ----

bool MachineReelsManager::isSpinHasAnticipation()
{
    if (auto replaced = notifyAspect<bool>(machine.hook("isSpinHasAnticipation")))
        return *replaced;
    return hasAnticipation();
}

bool MachineReelsManager::hasAnticipation()
{
    int first = machine->firstSpecialReel;
    return first >= 0 && _spinResult && isSpecialReel(first) && isSpecialReel(first + 1);
}

// Where the row names none, it is the reel of "Mi", and only in a spin that may get there.
int MachineReelsManager::anticipationReel(int ofRow)
{
    return ofRow < 0 && isSpinHasAnticipation() ? machine->firstSpecialReel + 2 : ofRow;
}

int MachineReelsManager::firstAnticipationReel()
{
    if (machine->firstAnticipationReel < 0 && machine->firstSpecialReel < 0)
        return ReelsManagerBase::firstAnticipationReel();
    if (auto replaced = notifyAspect<int>(machine.hook("firstAnticipationReel")))
        return *replaced;
    return anticipationReel(machine->firstAnticipationReel);
}

int MachineReelsManager::lastAnticipationReel()
{
    if (machine->lastAnticipationReel < 0 && machine->firstSpecialReel < 0)
        return ReelsManagerBase::lastAnticipationReel();
    if (auto replaced = notifyAspect<int>(machine.hook("lastAnticipationReel")))
        return *replaced;
    return anticipationReel(machine->lastAnticipationReel);
}

// ---- Drums ----

// Scripts hear of it under this name.
Ref<ISlotReelView> DrumReelsManager::createDefaultSlotReelView()
{
    if (auto replaced = notifyAspect<Ref<ISlotReelView>>(machine.hook("onSpinStarting")))
        return *replaced;
    return make<SlotReelView_MechanicalSlot>();
}

void DrumReelsManager::performOnAllReelsStopped(bool stoppedOnQuickStop)
{
    if (notifyAspect(machine.hook("performOnAllReelsStopped")))
        return;
    ReelsManagerBase::performOnAllReelsStopped(stoppedOnQuickStop);
    mixStrips();
}

bool DrumReelsManager::isAnticipationFrameDisplayed(int reelNumber)
{
    return notifyAspect<bool>(machine.hook("isAnticipationFrameDisplayed"), reelNumber).value_or(false);
}

void DrumReelsManager::performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions)
{
    if (notifyAspect(machine.hook("performExtraAnticipationHighlight"), reelNumber, actions))
        return;
    SlotSoundPlayer::instance()->playSound("Anticipation");
    anticipationStarted()->dispatch();
    MachineRoom::instance->frameAnimationManager->playOnAnticipation();
}

void DrumReelsManager::clearAnticipationEffects()
{
    if (notifyAspect(machine.hook("clearAnticipationEffects")))
        return;
    ReelsManagerBase::clearAnticipationEffects();
    if (auto lights = MachineRoom::instance->frameAnimationManager)
        lights->stopAnticipation();
}

Ref<SymbolLocations> DrumReelsManager::specialCells(int reelNumber)
{
    return ReelsManagerUtils::getSymbolLocationsForReel(reelNumber);
}
