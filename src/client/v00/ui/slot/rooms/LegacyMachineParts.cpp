/*
 * Connects small room objects to the signals of the reels. SpinFollower subscribes once and passes
 * the start and the stop of a spin on to its subclasses, which show held wilds, darken the reels
 * or time an idle animation. Another subclass turns the stop into a share of the free spins
 * played, and a view outside that hierarchy turns the share into a frame of a clip.
 */
#include "v00/ui/slot/rooms/LegacyMachineParts.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

void SpinFollower::init()
{
    // A spin counts as a respin if the one before it hasn't been acknowledged when it starts.
    reelsManager->spinStarted()->add(this, [this] { onSpinStarted(!slotPm->roomState()->wasLastSpinAcknowledged()); });
    reelsManager->allSlotReelsStopped()->add(this, &SpinFollower::onReelsStopped);
}

void HeldWildsBoard::onSpinStarted(bool isRespin)
{
    // Takes away the wilds of an earlier respin first, so two starts without a stop in between
    // don't leave two containers on the overlay.
    onReelsStopped();
    if (!isRespin)
        return;
    reelsManager->reelsFrameView()->dimmerOverlay()->addChild(_held = make<Container>());
    // The reels have moved already.
    slotPm->roomState()->getCurrentSpinResult()->scanResult(
        {this, [this](Ref<SymbolId> symbol, int reel, int line) {
             if (symbol->type == SymbolType::Wild)
                 GuiUtils::addChildAtLocation(_held,
                     SymbolBitmapRepository::getInstance()->getSymbolDefinitionById(symbol)->asBitmap(),
                     reelsManager->getSymbolLocation(reel, line));
         }});
}

void HeldWildsBoard::onReelsStopped() { GuiUtils::removeFromParent(std::exchange(_held, nullptr)); }

void FunkyBlockerBoard::onSpinStarted(bool isRespin)
{
    if ((_dims = isRespin))
        reelsManager->installDimmer(0.2);
}

void FunkyBlockerBoard::onReelsStopped()
{
    // Uninstalls the dimmer only if this object installed it. The flag is reset in the same step,
    // so a second stop does nothing.
    if (std::exchange(_dims, false))
        reelsManager->uninstallDimmer();
}

void FunkyIdleSymbolManager::onSpinStarted(bool)
{
    if (auto waiting = std::exchange(_nextDance, nullptr))
        waiting->cancel();
}

void FunkyIdleSymbolManager::onReelsStopped()
{
    _nextDance = invokeLaterInRoom({this, &FunkyIdleSymbolManager::dance}, 4000);
}

void FunkyIdleSymbolManager::dance()
{
    if (!slotPm->roomState()->getCurrentSpinResult()->hasAnyWin())
        CollectionUtils::randomValue(reelsManager->getReelSymbols())
            .as<ReelSymbol>()
            ->playStopWhenAnticipationPossible();
    // Plans the next dance even if a win has suppressed this one. The chain ends only when a spin
    // starts and cancels the waiting call.
    onReelsStopped();
}

void JungleRoomSignals::onReelsStopped()
{
    // With 3 spins played and 9 remaining this gives 3 / 12 = 0.25. A negative remainder counts as
    // 0, and the check for played spins keeps the divisor above 0.
    if (auto data = slotPm->roomState()->freeSpinsData; data && data->totalSpinsPlayed > 0)
        freeSpinPlayed->dispatch(
            double(data->totalSpinsPlayed) / (data->totalSpinsPlayed + std::max(data->spinsRemaining, 0)));
}

void FreeSpinsVineView::init()
{
    jungleSignals->freeSpinPlayed->add(this, &FreeSpinsVineView::grow);
    roomSignals->regularSpinModeRestored()->add(this, &FreeSpinsVineView::grow, 0.);
}

void FreeSpinsVineView::grow(double part)
{
    // Frames count from 0 here: with 101 frames, a part of 0.25 shows frame 25, and a part of 1
    // shows the last one, 100.
    if (auto vine = SlotRoomManager::instance->getMainStageClip()->fishRaraClip("freeSpinsVine"))
        vine->gotoAndStopFrame(toInt32(part * (vine->totalFrames() - 1)));
}
