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
    if (auto replaced = notifyAspect<Ref<ISlotReelView>>(machine.hook("createDefaultSlotReelView")))
        return *replaced;
    return make<SlotReelView_MechanicalSlot>();
}

bool MechanicReelsManager::hasSwappableReels()
{
    return notifyAspect<bool>(machine.hook("hasSwappableReels")).value_or(true);
}

void MechanicReelsManager::onSpinStarting()
{
    if (notifyAspect(machine.hook("onSpinStarting")))
        return;
    _isQuickStopSoundProcessed = false;
}

Ref<ReelStoppingActions> MechanicReelsManager::computeReelStoppingActions(int reelNumber)
{
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeReelStoppingActions"), reelNumber))
        return *replaced;
    auto actions = computeActions(reelNumber);
    if (actions && quickStopping()) {
        replaceStopSoundOnQuickStop(actions);
        actions->anticipationHighlightSymbolLocations = nullptr;
    }
    return actions;
}

Ref<ReelStoppingActions> MechanicReelsManager::computeActions(int reelNumber)
{
    if (auto replaced = notifyAspect<Ref<ReelStoppingActions>>(machine.hook("computeActions"), reelNumber))
        return *replaced;
    Text role = SlotSoundRole::StoppingReel;
    auto actions = make<ReelStoppingActions>(reelNumber, machine->reelsHaveOwnStopSounds ? role + reelNumber : role);
    addOwnActions(actions);
    return actions;
}

void MechanicReelsManager::replaceStopSoundOnQuickStop(Ref<ReelStoppingActions> actions)
{
    if (notifyAspect(machine.hook("replaceStopSoundOnQuickStop"), actions))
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
    if (auto replaced = notifyAspect<bool>(machine.hook("isSpinHasAnticipation")))
        return *replaced;
    return linesUpTo(1);
}

int MechanicSpecialStopsReelsManager::firstAnticipationReel()
{
    return notifyAspect<int>(machine.hook("firstAnticipationReel")).value_or(0);
}

int MechanicSpecialStopsReelsManager::lastAnticipationReel()
{
    return notifyAspect<int>(machine.hook("lastAnticipationReel")).value_or(LAST_REEL);
}

bool MechanicSpecialStopsReelsManager::isAnticipationFrameDisplayed(int reelNumber)
{
    return notifyAspect<bool>(machine.hook("isAnticipationFrameDisplayed"), reelNumber).value_or(false);
}

void MechanicSpecialStopsReelsManager::performExtraAnticipationHighlight(
    int reelNumber, Ref<ReelStoppingActions> actions)
{
    if (notifyAspect(machine.hook("performExtraAnticipationHighlight"), reelNumber, actions))
        return;
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::Anticipation);
    anticipationStarted()->dispatch();
    MechanicRoom::instance->frameAnimationManager->playOnAnticipation(reelNumber);
    showOwnAnticipation();
}

void MechanicSpecialStopsReelsManager::clearAnticipationEffects()
{
    if (notifyAspect(machine.hook("clearAnticipationEffects")))
        return;
    ReelsManagerBase::clearAnticipationEffects();
    MechanicRoom::instance->frameAnimationManager->stopAnticipation();
}
