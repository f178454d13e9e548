/*
 * Swaps the placeholder symbols on the reel strips for those of the running jackpot, and plays the
 * machine's sounds. initFireJackpot registers two symbols named after the jackpot and hands their
 * names to the room's reelStripeManager, which needs them before it can change the strips ahead of
 * a spin request. The spin handler's onSpinStarted rearms the wild sound, which the
 * winDisplayStarting signal triggers. Several overrides first offer the call to a hook, which can
 * replace them.
 */
#include "v00/ui/slot/rooms/diamondstrikedeluxe/DiamondStrikeDeluxeMachine.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void DiamondStrikeDeluxeReelStripeManager::updateReelStripesBeforeSpinRequest(bool isFreeSpins)
{
    // Until initFireJackpot has met a jackpot of this machine's program there are no names, and
    // the strips stay as they are.
    if (!_symbolNames)
        return;
    auto zed = SymbolId::getByName((*_symbolNames)[isFreeSpins ? 1 : 0]);
    // The loop has to find placeholders at every spin, so it works on a clone and not on the set
    // that getReelStripes hands out.
    auto set = SlotRoomManager::instance->getReelStripes(isFreeSpins ? "FreeSpins" : "MainGame")->clone();
    for (auto strip : set->strips)
        for (int line = 0; line < strip->size(); ++line)
            if ((*strip)[line] == SymbolId::FireJackpotZed
                || (*strip)[line]->symbolName == DiamondStrikeDeluxeRoom::ZED_WILD)
                strip[line] = zed;
    MachineRoom::reels()->getSlotReelView()->changeStrips(set);
}

void SymbolsSoundsOnPayoutManager::onWinDisplayStarting()
{
    auto result = MachineRoom::state()->getCurrentSpinResult();
    // The order of the conditions matters: _hasPlayed is set only when a wild is found, so winning
    // cells without one do not use up the sound. Further wilds in the same win stay silent until
    // reset().
    for (auto cell : result->getPayoutWinningSymbols())
        if (result->getSymbolIdAtLocation(cell)->type == SymbolType::Wild && !std::exchange(_hasPlayed, true))
            SlotSoundPlayer::instance()->playSound("WildOnPayout");
}

void DiamondStrikeDeluxeRoom::init()
{
    MachineRoom::init();
    reelStripeManager = make<DiamondStrikeDeluxeReelStripeManager>();
    symbolsSoundsOnPayoutManager = make<SymbolsSoundsOnPayoutManager>();
    SlotRoomSignals::instance->winDisplayStarting()->add(
        symbolsSoundsOnPayoutManager, &SymbolsSoundsOnPayoutManager::onWinDisplayStarting);
}

void SlotRoomManagerDiamondStrikeDeluxe::initFireJackpot(Ref<FireJackpot> jackpot)
{
    if (notifyAspect(machine.hook("initFireJackpot"), jackpot))
        return;
    VideoRoomManager::initFireJackpot(jackpot);
    // A jackpot of another program gets the inherited treatment only, and no names reach the
    // reelStripeManager.
    if (jackpot->programName != FIRE_JACKPOT_PROGRAM_NAME)
        return;
    // For a symbol name "ZED" and the jackpot id 7, the names are "ZED_7_" and "ZED_7_Wild". The
    // id keeps the symbols of different jackpots apart.
    Text zed = SymbolId::FireJackpotZed->symbolName + "_" + jackpot->id + "_", wild = zed + "Wild";
    for (auto [name, clip] : {std::pair{zed, "Zed"}, {wild, "Zed_Wild"}}) {
        auto symbol = SymbolId::put(make<SymbolId>(name));
        SymbolBitmapRepository::getInstance()->putSymbolDefinition(
            make<ReelSymbolDefinition>(symbol, machine->linkage(clip)));
    }
    // The order is fixed: index 0 is read for the main game and index 1 for free spins. Both
    // symbols are registered by now, as getByName will look them up by these names.
    DiamondStrikeDeluxeRoom::instance()->reelStripeManager->init(make<List<Text>>(std::vector{zed, wild}));
}

void SlotRoomManagerDiamondStrikeDeluxe::beforeDispatchingSpinRequest(
    Ref<SlotMachineSpinRequestMessage> message, bool isFreeSpins, bool newSpinSession)
{
    if (!notifyAspect(machine.hook("beforeDispatchingSpinRequest"), message, isFreeSpins, newSpinSession))
        DiamondStrikeDeluxeRoom::instance()->reelStripeManager->updateReelStripesBeforeSpinRequest(isFreeSpins);
}

void RegularSpinHandlerDiamondStrikeDeluxe::onSpinStarted()
{
    if (notifyAspect(machine.hook("onSpinStarted")))
        return;
    VideoSpinHandler::onSpinStarted();
    // Without this, the wild sound would play for the first winning spin with a wild and then no
    // more.
    DiamondStrikeDeluxeRoom::instance()->symbolsSoundsOnPayoutManager->reset();
}

void SoundManagerDiamondStrikeDeluxe::onSpinStarted()
{
    if (!notifyAspect(machine.hook("onSpinStarted")) && duringMainGame())
        playReelSpin();
}

void SoundManagerDiamondStrikeDeluxe::playBackground(double)
{
    SlotSoundPlayer::instance()->playSoundInfinitely("GameBackground");
}

void SoundManagerDiamondStrikeDeluxe::stopReelSpin(double)
{
    // The name must be built from the same index as the sound that is playing: index 2 gives
    // "SlotReelsSpin2". The duration passed in is ignored in favour of 0.2.
    if (!notifyAspect(machine.hook("stopReelSpin")))
        SlotSoundPlayer::instance()->stopSound(Text("SlotReelsSpin") + slotReelsSpinIndex, 0.2);
}

void SoundManagerDiamondStrikeDeluxe::makeWay()
{
    // Ends the music as well as the reels, whereas makeWayForWin silences the reels alone.
    silenceReels();
    SlotSoundPlayer::instance()->stopSound("GameBackground");
}
