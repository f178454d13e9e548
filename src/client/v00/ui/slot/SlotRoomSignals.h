#pragma once

#include "ui/rooms/RoomSignalsBase.h"
#include "ui/rooms/load/RemoteAsset.h"

class RoomState;
class SlotGameState;
class SlotMachineSpinRequestMessage;
class SlotView;
class SoundDefinition;
class SymbolId;
class WinDisplayStopReason;

// Through these the controls, the reels, the spin flows and the features of a slot room talk to each other.
class SlotRoomSignals : public RoomSignalsBase {
    CLASS()
public:
    // Those of the last slot room, also after it was left: its signals are null then.
    static inline Ref<SlotRoomSignals> instance;

    void init() override;

    // ---- The spin ----
    // Starts a spin of any kind.
    PROPERTY Ref<Signal<>> spinRequest();
    // With whether the auto-spin button is selected.
    PROPERTY Ref<Signal<bool>> autoSpinRequest();
    // With the request, to add to; whether it is a free spin; whether it begins a spin session.
    PROPERTY Ref<Signal<Ref<SlotMachineSpinRequestMessage>, bool, bool>> beforeDispatchingSpinRequest();
    PROPERTY Ref<Signal<>> spinFailedNotEnoughMoney();
    PROPERTY Ref<Signal<>> requestSpinResult();
    // All models have the answer by now.
    PROPERTY Ref<Signal<Ref<RoomState>>> spinResultArrived();
    PROPERTY Ref<Signal<>> quickStopRequest();
    PROPERTY Ref<Signal<>> quickStopActivated();
    PROPERTY Ref<Signal<Ref<SlotGameState>>> gameStateChanged();
    PROPERTY Ref<Signal<>> reelsClickableLayerClicked();

    // ---- Its result ----
    PROPERTY Ref<Signal<>> spinResultCheckStarted();
    PROPERTY Ref<Signal<>> spinResultCheckEnded();
    // With whether it is a win.
    PROPERTY Ref<Signal<bool>> cancellableTasksStarting();
    PROPERTY Ref<Signal<>> winDisplayStarting();
    PROPERTY Ref<Signal<Ref<WinDisplayStopReason>>> winDisplayStopped();
    PROPERTY Ref<Signal<Ref<SoundDefinition>>> winSoundPlaybackStarting();
    PROPERTY Ref<Signal<>> stopMainGameBackgroundSoundRequest();
    PROPERTY Ref<Signal<Ref<SymbolId>>> symbolShowcaseStarted();
    PROPERTY Ref<Signal<Ref<SymbolId>>> symbolShowcaseFinished();
    PROPERTY Ref<Signal<>> genericWinCanceled();
    // With seconds; -1 for as long as the win deserves.
    PROPERTY Ref<Signal<double>> playBalanceTickupRequest();
    PROPERTY Ref<Signal<bool>> doubleUpButtonVisibilityRequest();

    // ---- Free spins and bonus games ----
    PROPERTY Ref<Signal<Ref<SlotView>>> slotViewChanged();
    PROPERTY Ref<Signal<>> freeSpinsIntroductionBeforeStarting();
    PROPERTY Ref<Signal<>> freeSpinsContinueBeforeStarting();
    PROPERTY Ref<Signal<>> freeSpinsEnded();
    PROPERTY Ref<Signal<>> freeSpinsEndTransitionCompleted();
    PROPERTY Ref<Signal<>> bonusGameIntroductionBeforeStarting();
    PROPERTY Ref<Signal<>> bonusGameEndTransitionCompleted();
    PROPERTY Ref<Signal<>> regularSpinModeRestored();

    // ---- Entering the room ----
    // Features append the packages that they need at once, and those that can come later.
    PROPERTY Ref<Signal<Ref<RemoteAssets>>> addRoomFeatures();
    PROPERTY Ref<Signal<Ref<RemoteAssets>>> getLazyLoadingPakUrls();
    // Features set themselves up here.
    PROPERTY Ref<Signal<>> roomInitProcess();
    // The intro and the popups of the entry are over.
    PROPERTY Ref<Signal<>> roomEnterTasksCompleted();
};
