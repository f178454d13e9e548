#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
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

SlotRoomManagerBase::~SlotRoomManagerBase() = default;

// Must be called before the room's packages are unregistered. A popup that loses its pictures ends, and the task that
// has opened it would continue in a room that is partly destroyed.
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
    // The player keeps a win even if its display is cut short, so the balance shows it now.
    destroyStep([this] {
        CoinLedger::showOutcome();
        userPm->updateVisualBalanceFromModel();
    });
    // From here on, the manager receives no key events and no signals of the room.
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

// Undoes init(), even if the room was never built.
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
