#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"

#include "data/slot/SymbolId.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

Ref<ISlotReelView> MechanicReelsManager::createDefaultSlotReelView()
{
    if (!machine->hasMechanicalReels)
        return ReelsManagerBase::createDefaultSlotReelView();
    if (machine.hook("createDefaultSlotReelView"))
        return replacedResult<Ref<ISlotReelView>>();
    return make<SlotReelView_MechanicalSlot>();
}

bool MechanicReelsManager::hasSwappableReels() { return !machine.hook("hasSwappableReels") || replacedResult<bool>(); }

void MechanicReelsManager::onSpinStarting()
{
    if (machine.hook("onSpinStarting"))
        return;
    _isQuickStopSoundProcessed = false;
}

Ref<ReelStoppingActions> MechanicReelsManager::computeReelStoppingActions(int reelNumber)
{
    if (machine.hook("computeReelStoppingActions", reelNumber))
        return replacedResult<Ref<ReelStoppingActions>>();
    auto actions = computeActions(reelNumber);
    if (actions && quickStopping()) {
        replaceStopSoundOnQuickStop(actions);
        actions->anticipationHighlightSymbolLocations = nullptr;
    }
    return actions;
}

Ref<ReelStoppingActions> MechanicReelsManager::computeActions(int reelNumber)
{
    if (machine.hook("computeActions", reelNumber))
        return replacedResult<Ref<ReelStoppingActions>>();
    Text role = SlotSoundRole::StoppingReel;
    auto actions = make<ReelStoppingActions>(reelNumber, machine->reelsHaveOwnStopSounds ? role + reelNumber : role);
    addOwnActions(actions);
    return actions;
}

void MechanicReelsManager::replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions)
{
    if (machine.hook("replaceStopSoundOnQuickStop", actions))
        return;
    auto sounding = _isQuickStopSoundProcessed ? -1 : findSoundingReel();
    if (sounding && *sounding != actions->reelNumber) {
        actions->stopSound = nullptr;
        return;
    }
    if (!sounding)
        actions->stopSound = SlotSoundRole::ReelsStopOnQuickStop;
    _isQuickStopSoundProcessed = true;
}

std::optional<int> MechanicReelsManager::findSoundingReel()
{
    auto [name, onCentreLine] = machine->quickStopKey;
    auto key = name ? SymbolId::getByName(name) : nullptr;
    if (!key || !ReelsManagerUtils::hasSymbolOnReels(key))
        return {};
    return onCentreLine ? ReelsManagerUtils::findLastReelWithSymbolOnLine(key, CENTRE_LINE)
                        : ReelsManagerUtils::findLastReelWithSymbol(key);
}

// ---- With special stops ----

bool MechanicSpecialStopsReelsManager::linesUpTo(int reelNumber)
{
    auto symbol = SymbolId::getByName(machine->specialStopSymbol);
    for (int reel = 0; reel <= reelNumber; ++reel)
        if (!ReelsManagerUtils::isSymbolAt(_spinResult, reel, CENTRE_LINE, symbol))
            return false;
    return true;
}

Ref<SymbolLocations> MechanicSpecialStopsReelsManager::specialCellsOn(int reelNumber)
{
    return make<SymbolLocation>(reelNumber, CENTRE_LINE)->asVector();
}

Ref<SymbolLocations> MechanicSpecialStopsReelsManager::highlightsAfter(int reelNumber)
{
    if (reelNumber != 1)
        return nullptr;
    auto cells = specialCellsOn(0);
    cells->append(*specialCellsOn(1));
    return cells;
}

void MechanicSpecialStopsReelsManager::addOwnActions(Ref<ReelStoppingActions> actions)
{
    static constexpr const char* roles[] = {SlotSoundRole::StoppingSpecialReelDo, SlotSoundRole::StoppingSpecialReelRe,
        SlotSoundRole::StoppingSpecialReelMi};
    int reel = actions->reelNumber;
    if (reel < 0 || reel > LAST_REEL || !linesUpTo(reel))
        return;
    actions->stopSound = roles[reel];
    actions->stopAnimationSymbolLocations = specialCellsOn(reel);
    actions->anticipationHighlightSymbolLocations = highlightsAfter(reel);
}

bool MechanicSpecialStopsReelsManager::isSpinHasAnticipation()
{
    return machine.hook("isSpinHasAnticipation") ? replacedResult<bool>() : linesUpTo(1);
}

int MechanicSpecialStopsReelsManager::firstAnticipationReel()
{
    return machine.hook("firstAnticipationReel") ? replacedResult<int>() : 0;
}

int MechanicSpecialStopsReelsManager::lastAnticipationReel()
{
    return machine.hook("lastAnticipationReel") ? replacedResult<int>() : LAST_REEL;
}

bool MechanicSpecialStopsReelsManager::isAnticipationFrameDisplayed(int reelNumber)
{
    return machine.hook("isAnticipationFrameDisplayed", reelNumber) && replacedResult<bool>();
}

void MechanicSpecialStopsReelsManager::performExtraAnticipationHighlight(
    int reelNumber, Ref<ReelStoppingActions> actions)
{
    if (machine.hook("performExtraAnticipationHighlight", reelNumber, actions))
        return;
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::Anticipation);
    anticipationStarted()->dispatch();
    MechanicRoom::instance->frameAnimationManager->playOnAnticipation(reelNumber);
    showOwnAnticipation();
}

void MechanicSpecialStopsReelsManager::clearAnticipationEffects()
{
    if (machine.hook("clearAnticipationEffects"))
        return;
    ReelsManagerBase::clearAnticipationEffects();
    MechanicRoom::instance->frameAnimationManager->stopAnticipation();
}
