#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SymbolId.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomContests.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/GenericWinConfiguration.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"

// Before the room's packages go: a popup that loses its pictures ends, and the task that has shown it would go on with
// its next step in a room that is half gone.
void SlotRoomManagerBase::stopFlows()
{
    _duringDestroy = true;
    destroyStep([this] { DestroyUtils::destroy(std::exchange(_onRoomEnterTask, nullptr)); });
    destroyStep([this] {
        if (auto flow = regularSpinHandler())
            flow->stopSpinResultSequence();
    });
    destroyStep([this] {
        if (auto flow = freeSpinsHandler()) {
            flow->clearCurrentResultFlow();
            flow->stop();
        }
    });
}

void SlotRoomManagerBase::destroyRoom()
{
    if (notifyAspect<"SlotRoomManagerBase.destroyRoom">(this))
        return;
    GameSignals::instance->showPayTableRequest->removeAll();
    // A win whose show is cut short is the player's all the same.
    destroyStep([this] {
        CoinLedger::showOutcome();
        userPm->updateVisualBalanceFromModel();
    });
    // From here on it hears nothing: no key and no signal of the room.
    endCallbacks(this);
    destroyStep([] { SlotSoundPlayer::instance()->destroy(); });
    destroyStep([this] { _contests->destroy(); });
    destroyStep([this] { _slotMainStage->destroy(); });
    SlotView::clearWithoutSignals();
    destroyStep([] { SymbolBitmapRepository::getInstance()->clear(); });
    destroyStep(&SymbolId::destroy);
    destroyStep([this] {
        if (auto configuration = std::exchange(_genericWinConfiguration, nullptr))
            configuration->destroy();
    });
    destroyStep([this] {
        if (auto helper = std::exchange(vibrationHelper, nullptr))
            helper->destroy();
    });
    destroyStep([this] { DestroyUtils::destroy(std::exchange(_bigWinAnimationLayer, nullptr)); });
}

// Undoes init(), also for a room that was never built.
void SlotRoomManagerBase::onRoomDestroyed()
{
    if (notifyAspect<"SlotRoomManagerBase.onRoomDestroyed">(this))
        return;
    SlotRoomManager::instance = nullptr;
    OrvantaCommons::computeCenterReelsLocation = nullptr;
    SlotView::clearWithoutSignals();
    SymbolId::destroy();
    SlotSoundPlayer::instance()->destroy();
}
