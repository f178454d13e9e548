/*
 * Chooses the sound and effects of a stopping reel from the machine's description.
 * computeReelStoppingActions() gets the effects from computeActions(), which prefers a special
 * stop to an ordinary one, and then reduces them in a quick stop. onSpinStarting() has to reset
 * the quick stop flag before the reels stop, since the flag silences the remaining reels once one
 * has been heard. Where a script's hook answers, its result replaces the built-in one.
 */
#include "v00/ui/slot/rooms/shared/MachineReelsManager.h"

#include "common/utils/ListSearch.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

constexpr int kCentreLine = 1;
// Indexed by the distance from the first special reel. The length of the table also limits how
// many neighbouring reels can stop in this way.
constexpr const char* kSpecialStops[] = {
    SlotSoundRole::StoppingSpecialReelDo, SlotSoundRole::StoppingSpecialReelRe, SlotSoundRole::StoppingSpecialReelMi};

// ---- Strips that are mixed for each spin ----

Text MachineReelsManager::getReelStripeIdOnFullyInit()
{
    // The hook is offered only if the machine mixes its strips; otherwise the base class decides
    // alone.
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
    if (!machine->mixesStrips)
        return;
    // The new strips are installed after the base class has dealt with the stop, so the finished
    // spin is handled on its own strips. A view other than Main gets the strips of the free spins.
    auto sets = MachineRoom::instance->swappableReelStripesManager;
    bool isMainGame = SlotView::currentView() == SlotView::Main;
    slotReelView()->changeStrips(isMainGame ? sets->getMainGameRandomStripes() : sets->getFreeSpinsRandomStripes());
}

// ---- When a reel stops ----

void MachineReelsManager::onSpinStarting()
{
    // A hook that answers also skips beforeSpin() and the reset of the flag below.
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
    // The actions can be null here, because a hook may have supplied them. Highlights belong to
    // the wait for a reel that spins longer, so a quick stop drops them.
    if (actions && quickStopping()) {
        replaceStopSoundOnQuickStop(actions);
        actions->anticipationHighlightSymbolLocations = nullptr;
    }
    return actions;
}

Ref<ReelStoppingActions> MachineReelsManager::computeActions(int reelNumber)
{
    // This also runs when findLastReelWithSpecialSound() searches the reels, so it can be called
    // several times for a reel in one spin. The quick stop has to stay out of it: the search is
    // part of choosing the quick stop sound and would otherwise call itself without end.
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeActions"), reelNumber))
        return *replaced;
    auto special = specialStop(reelNumber);
    return special ? special : make<ReelStoppingActions>(reelNumber, ordinaryStopSound(reelNumber));
}

Text MachineReelsManager::ordinaryStopSound(int reelNumber)
{
    Text role = SlotSoundRole::StoppingReel;
    return machine->reelsHaveOwnStopSounds ? role + reelNumber : role;
}

Ref<ReelStoppingActions> MachineReelsManager::specialStop(int reelNumber)
{
    return machine->firstSpecialReel < 0 ? nullptr : computeFreeSpinsSymbols(reelNumber);
}

Ref<ReelStoppingActions> MachineReelsManager::computeFreeSpinsSymbols(int reelNumber)
{
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeFreeSpinsSymbols"), reelNumber))
        return *replaced;
    // If the first special reel is 1, reels 1, 2 and 3 have the steps 0, 1 and 2 and sound "Do",
    // "Re" and "Mi". Reel 0 gives -1 and reel 4 gives 3, so both stop in the ordinary way.
    int first = machine->firstSpecialReel, step = reelNumber - first;
    if (step < 0 || step >= int(std::size(kSpecialStops)))
        return nullptr;
    // The run must be unbroken. If reel 2 isn't special, reel 3 stops in the ordinary way even if
    // it is special itself.
    for (int reel = first; reel <= reelNumber; ++reel)
        if (!isSpecialReel(reel))
            return nullptr;

    auto actions = make<ReelStoppingActions>(reelNumber, kSpecialStops[step]);
    actions->stopAnimationSymbolLocations = specialCells(reelNumber);
    actions->anticipationHighlightSymbolLocations = highlightsAfter(reelNumber);
    return actions;
}

// Needs a list from specialCells(), even if it's empty. A machine that returns null there has to
// override this method too.
bool MachineReelsManager::isSpecialReel(int reelNumber) { return !specialCells(reelNumber)->isEmpty(); }

Ref<SymbolLocations> MachineReelsManager::specialCells(int reelNumber)
{
    auto [symbol, onCentreLine] = machine->specialStopKey;
    if (!symbol)
        return ReelsManagerUtils::getSymbolLocationsForReel(reelNumber);
    auto cells = ReelsManagerUtils::findSymbolOnReel(_spinResult, reelNumber, SymbolId::getByName(symbol));
    return onCentreLine ? allIn(cells, [](auto& cell) { return cell.line == kCentreLine; }) : cells;
}

Ref<SymbolLocations> MachineReelsManager::highlightsAfter(int reelNumber)
{
    // If the first special reel is 1, nothing is highlighted after reel 1; after reel 2, the
    // special cells of reels 0 to 2 are.
    int first = machine->firstSpecialReel;
    return reelNumber == first ? nullptr : specialCellsLeftOf(first + 2);
}

Ref<SymbolLocations> MachineReelsManager::specialCellsLeftOf(int reelNumber)
{
    auto all = make<SymbolLocations>();
    for (int reel = 0; reel < reelNumber; ++reel)
        all->append(*specialCells(reel));
    return all;
}

// ---- In a quick stop ----

void MachineReelsManager::replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions)
{
    if (notifyAspect(machine.hook("replaceStopSoundOnQuickStop"), actions))
        return;
    // There are three cases: -1 matches no reel and silences this one, a reel's number spares that
    // reel, and no value lets this reel make the common sound. If reel 2 is to be heard, reels 0
    // and 1 fall silent without setting the flag, reel 2 sets it, and later reels get -1.
    auto heard = _isQuickStopSoundProcessed ? -1 : reelHeardInQuickStop();
    if (heard && heard != actions->reelNumber) {
        actions->stopSound = nullptr;
        return;
    }
    if (!heard)
        actions->stopSound = SlotSoundRole::ReelsStopOnQuickStop;
    _isQuickStopSoundProcessed = true;
}

std::optional<int> MachineReelsManager::reelHeardInQuickStop()
{
    auto [name, onCentreLine] = machine->quickStopKey;
    if (!name) {
        int reel = findLastReelWithSpecialSound();
        return reel < 0 ? std::nullopt : std::optional(reel);
    }
    auto symbol = SymbolId::getByName(name);
    if (!ReelsManagerUtils::hasSymbolOnReels(symbol))
        return std::nullopt;
    return onCentreLine ? ReelsManagerUtils::findLastReelWithSymbolOnLine(symbol, kCentreLine)
                        : ReelsManagerUtils::findLastReelWithSymbol(symbol);
}

int MachineReelsManager::findLastReelWithSpecialSound()
{
    if (auto replaced = notifyAspect<int>(machine.hook("findLastReelWithSpecialSound")))
        return *replaced;
    // Searches from the right and recognises a special stop by the name of its sound, so sounds
    // that a hook has chosen count as well. A machine without special reels gets -1 at once.
    for (int reel = _spinResult->getReelCount() - 1; reel >= 0 && machine->firstSpecialReel >= 0; --reel)
        if (auto actions = computeActions(reel); actions && actions->stopSound.contains("StoppingSpecialReel"))
            return reel;
    return -1;
}

// ---- Anticipation ----

bool MachineReelsManager::isSpinHasAnticipation()
{
    if (!machine->freeSpins && machine->firstSpecialReel < 0)
        return ReelsManagerBase::isSpinHasAnticipation();
    if (auto replaced = notifyAspect<bool>(machine.hook("isSpinHasAnticipation")))
        return *replaced;
    return hasAnticipation();
}

bool MachineReelsManager::hasAnticipation()
{
    int first = machine->firstSpecialReel;
    // The first two special reels decide. The result is checked before the cells are read, as
    // there may be none yet.
    return first >= 0 && _spinResult && isSpecialReel(first) && isSpecialReel(first + 1);
}

// If the row names none, it's the reel of "Mi", and only in a spin that can still get there.
int MachineReelsManager::anticipationReel(int ofRow)
{
    // With 0 as the first special reel and -1 in the row, this gives reel 2, or -1 if the spin has
    // no anticipation. Both callers have already gone to the base class if the row has neither
    // value, so the sum starts from a real reel.
    return ofRow < 0 && isSpinHasAnticipation() ? machine->firstSpecialReel + 2 : ofRow;
}

int MachineReelsManager::firstAnticipationReel()
{
    auto first = machine->anticipationReels.first;
    if (first < 0 && machine->firstSpecialReel < 0)
        return ReelsManagerBase::firstAnticipationReel();
    if (auto replaced = notifyAspect<int>(machine.hook("firstAnticipationReel")))
        return *replaced;
    return anticipationReel(first);
}

int MachineReelsManager::lastAnticipationReel()
{
    auto last = machine->anticipationReels.last;
    if (last < 0 && machine->firstSpecialReel < 0)
        return ReelsManagerBase::lastAnticipationReel();
    if (auto replaced = notifyAspect<int>(machine.hook("lastAnticipationReel")))
        return *replaced;
    return anticipationReel(last);
}

// ---- Video machines ----

Ref<List<int>> VideoReelsManager::getReelsZOrderOnContainer()
{
    if (!machine->drawsLeftReelOnTop)
        return MachineReelsManager::getReelsZOrderOnContainer();
    if (auto replaced = notifyAspect<Ref<List<int>>>(machine.hook("getReelsZOrderOnContainer")))
        return *replaced;
    // The order is written out for five reels, with the leftmost one last.
    return make<List<int>>(std::vector{4, 3, 2, 1, 0});
}

int VideoReelsManager::getMarginSize()
{
    // A margin of 0 means that the row sets none; then no hook is offered either.
    if (machine->maskMargin == 0)
        return MachineReelsManager::getMarginSize();
    return notifyAspect<int>(machine.hook("getMarginSize")).value_or(machine->maskMargin);
}

Text VideoReelsManager::ordinaryStopSound(int reelNumber)
{
    Text role = MachineReelsManager::ordinaryStopSound(reelNumber);
    // The suffix follows the reel number, if there is one. A sound missing from the player falls
    // back to the one of the main game.
    Text inFreeSpins = role + "_FreeSpins";
    bool isFreeSpin = slotPm->roomState()->isFreeSpinEnabledAndHasResult();
    return isFreeSpin && SlotSoundPlayer::instance()->containsSound(inFreeSpins) ? inFreeSpins : role;
}
