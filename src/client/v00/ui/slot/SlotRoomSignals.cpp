/*
 * Gives a slot room's signals their accessors, which keep no state here: each passes a fixed name
 * and its argument types to signalNamed(). One macro writes them, except where name and property
 * differ. init() publishes the object through the static instance.
 */
#include "v00/ui/slot/SlotRoomSignals.h"

#include "common/sound/SoundDefinition.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SymbolId.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotView.h"

void SlotRoomSignals::init()
{
    RoomSignalsBase::init();
    // Set after the base class's init() has returned, so that code reading the instance doesn't
    // find it before that step. A later room's init() replaces the pointer.
    instance = this;
}

// The name of a signal is that of its property.
#define ROOM_SIGNAL(name, ...)                                                                                         \
    Ref<Signal<__VA_ARGS__>> SlotRoomSignals::name() { return signalNamed<__VA_ARGS__>(#name); }

// The types after the name become the signal's arguments and must match the header, or the
// definition won't compile. For example, autoSpinRequest with bool returns
// signalNamed<bool>("autoSpinRequest"), while spinRequest alone yields Signal<>.
ROOM_SIGNAL(spinRequest)
ROOM_SIGNAL(autoSpinRequest, bool)
ROOM_SIGNAL(beforeDispatchingSpinRequest, Ref<SlotMachineSpinRequestMessage>, bool, bool)
ROOM_SIGNAL(spinFailedNotEnoughMoney)
ROOM_SIGNAL(requestSpinResult)
ROOM_SIGNAL(spinResultArrived, Ref<RoomState>)
ROOM_SIGNAL(quickStopRequest)
ROOM_SIGNAL(quickStopActivated)
ROOM_SIGNAL(gameStateChanged, Ref<SlotGameState>)
ROOM_SIGNAL(reelsClickableLayerClicked)
ROOM_SIGNAL(spinResultCheckStarted)
ROOM_SIGNAL(spinResultCheckEnded)
ROOM_SIGNAL(cancellableTasksStarting, bool)
ROOM_SIGNAL(winDisplayStarting)
ROOM_SIGNAL(winDisplayStopped, Ref<WinDisplayStopReason>)
ROOM_SIGNAL(winSoundPlaybackStarting, Ref<SoundDefinition>)
ROOM_SIGNAL(stopMainGameBackgroundSoundRequest)
ROOM_SIGNAL(symbolShowcaseStarted, Ref<SymbolId>)
ROOM_SIGNAL(symbolShowcaseFinished, Ref<SymbolId>)
ROOM_SIGNAL(genericWinCanceled)
ROOM_SIGNAL(playBalanceTickupRequest, double)
ROOM_SIGNAL(slotViewChanged, Ref<SlotView>)
ROOM_SIGNAL(freeSpinsIntroductionBeforeStarting)
ROOM_SIGNAL(freeSpinsContinueBeforeStarting)
ROOM_SIGNAL(freeSpinsEnded)
ROOM_SIGNAL(freeSpinsEndTransitionCompleted)
ROOM_SIGNAL(bonusGameIntroductionBeforeStarting)
ROOM_SIGNAL(bonusGameEndTransitionCompleted)
ROOM_SIGNAL(regularSpinModeRestored)
ROOM_SIGNAL(addRoomFeatures, Ref<RemoteAssets>)
ROOM_SIGNAL(getLazyLoadingPakUrls, Ref<RemoteAssets>)
ROOM_SIGNAL(roomInitProcess)
ROOM_SIGNAL(roomEnterTasksCompleted)

Ref<Signal<bool>> SlotRoomSignals::doubleUpButtonVisibilityRequest()
{
    // Written out because the macro would pass "doubleUpButtonVisibilityRequest" instead of this
    // name.
    return signalNamed<bool>("doubleUpButtonShowRequest");
}
