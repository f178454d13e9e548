/*
 * Helpers that slot rooms share: they switch background music, play sounds when chosen symbols
 * land, choose how long the balance counts up, log a spin's grid and prepare the layer for big
 * wins. The two install functions only register listeners; the spin result is read when a reel
 * stops, not at installation. Much of the work goes through the shared sound player and the
 * current room's instance.
 */
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"

#include "common/utils/AspectHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(SlotRoomManagerUtils::record);

// ---- Sounds ----

void SlotRoomManagerUtils::forceStopGameBackgroundSounds()
{
    for (auto* role : {SlotSoundRole::FreeSpinsBackground, SlotSoundRole::FreeSpinsIntroduction,
             SlotSoundRole::GameBackground, SlotSoundRole::SlotReelsSpin})
        SlotSoundPlayer::instance()->stopSound(role);
}

void SlotRoomManagerUtils::playBackgroundSoundsIfNeededOnLazyLoading()
{
    auto view = SlotView::currentView();
    // In the main view, or with no view, the running music is left alone.
    if (!view || view == SlotView::Main)
        return;
    // The endless sound below would otherwise play over music that was started earlier.
    forceStopGameBackgroundSounds();
    SlotSoundPlayer::instance()->playSoundInfinitely(
        view == SlotView::FreeSpins ? SlotSoundRole::FreeSpinsBackground : SlotSoundRole::BonusGameBackground);
}

void SlotRoomManagerUtils::installSymbolInReelStopSoundPlayback(
    Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm, Ref<SymbolId> symbolId, Text soundRole)
{
    reelsManager->reelStopping()->add(slotPm, [reelsManager, slotPm, symbolId, soundRole](int reel) {
        auto result = slotPm->roomState()->getCurrentSpinResult();
        for (int line = 0; line < reelsManager->getLineCount(); ++line)
            if (result->getSymbolId(reel, line) == symbolId) {
                // Returning after the first match keeps a reel with three matching symbols to one
                // sound instead of three.
                SlotSoundPlayer::instance()->playSound(soundRole);
                return;
            }
    });
}

void SlotRoomManagerUtils::installSymbolInLocationStopSoundPlayback(Ref<ISlotReelsManager> reelsManager,
    Ref<SlotMachinePm> slotPm, Ref<SymbolId> symbolId, Text soundRole, Ref<SymbolLocation> location)
{
    reelsManager->reelStopping()->add(slotPm, [slotPm, symbolId, soundRole, location](int reel) {
        // The reel is checked first, so the result is looked up only for the reel that contains
        // the location.
        if (reel == location->reel
            && slotPm->roomState()->getCurrentSpinResult()->getSymbolIdAtLocation(location) == symbolId)
            SlotSoundPlayer::instance()->playSound(soundRole);
    });
}

// ---- The balance ----

void SlotRoomManagerUtils::playUserBalanceViewTickup(double durationSeconds)
{
    SlotRoomManager::instance->signals()->playBalanceTickupRequest()->dispatch(durationSeconds);
}

double SlotRoomManagerUtils::computeUserBalanceViewTickupDuration(Ref<RoomState> roomState)
{
    auto result = roomState->getCurrentSpinResult();
    // Without a spin result, the duration is that of a low win, 1.5 seconds.
    return computeUserBalanceViewTickupDurationByWinScale(result ? result->getWinScale() : WinScale::Low.ref());
}

double SlotRoomManagerUtils::computeUserBalanceViewTickupDurationByWinScale(Ref<WinScale> winScale)
{
    if (!winScale)
        throw Error("Unknown winScale: null");
    if (winScale->isBigOrAbove())
        return 8;
    // Big wins have already returned 8, so 5 seconds applies from Medium up to the last scale
    // below them.
    if (winScale->order() >= WinScale::Medium->order())
        return 5;
    // A scale below Medium other than Low gets 0.01 seconds, practically an instant change.
    return winScale == WinScale::Low ? 1.5 : 0.01;
}

// ---- The rest ----

void SlotRoomManagerUtils::printSpinResult(Ref<RoomState> roomState)
{
    // With debug logging off, the result stays null and the text is not built.
    auto result = logger.isDebugEnabled() ? roomState->getCurrentSpinResult() : nullptr;
    if (!result)
        return;
    std::string grid = ".\nSpin Result From Server:\n";
    for (int line = 0; line < result->getLineCount(); ++line) {
        grid += "line" + std::to_string(line + 1) + " = ";
        for (int reel = 0; reel < result->getReelCount(); ++reel) {
            // On some machines, the reels have different numbers of lines.
            auto names = (*result->resultReels)[reel];
            std::string name(line < names->size() ? (*names)[line].orEmpty() : "");
            bool isLast = reel == result->getReelCount() - 1;
            // Pads short names to 15 characters so that the columns line up: a name of 6 gets 9
            // spaces. Longer names are not cut.
            if (!isLast && name.size() < 15)
                name.resize(15, ' ');
            grid += name + (isLast ? "\n" : "    ,    ");
        }
    }
    logger.debug("{0}", grid);
}

Ref<RaraClip> SlotRoomManagerUtils::fishAndHideBigWinAnimationLayer()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerUtils.fishAndHideBigWinAnimationLayer", Ref<RaraClip>>())
        return *replaced;
    auto layer = SlotRoomManager::instance->getMainStageClip()->fishRaraClip("_bigWinAnimationLayer");
    if (layer) {
        // Clips from an earlier win would otherwise reappear when the layer is made visible.
        layer->removeAll();
        layer->setVisible(false);
    }
    return layer;
}
