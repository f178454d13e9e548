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

// The signals with which the controls, reels, spin flows and features of a slot room communicate.
class SlotRoomSignals : public RoomSignalsBase {
    CLASS()
public:
    // The signals of the slot room that was opened last. After the player has left it, the properties are null.
    static inline Ref<SlotRoomSignals> instance;

    void init() override;

    // ---- The spin ----
    // Requests a spin of any kind.
    PROPERTY Ref<Signal<>> spinRequest();
    // Dispatched by the auto-spin button when automatic spins are switched on (true) or off (false).
    PROPERTY Ref<Signal<bool>> autoSpinRequest();
    // Dispatched before the server is asked for a spin. The arguments are the request, to which listeners can add data,
    // whether this is a free spin, and whether it is a new spin instead of a respin.
    PROPERTY Ref<Signal<Ref<SlotMachineSpinRequestMessage>, bool, bool>> beforeDispatchingSpinRequest();
    PROPERTY Ref<Signal<>> spinFailedNotEnoughMoney();
    PROPERTY Ref<Signal<>> requestSpinResult();
    // Dispatched with the new state of the room when all models have handled the response to a spin.
    PROPERTY Ref<Signal<Ref<RoomState>>> spinResultArrived();
    PROPERTY Ref<Signal<>> quickStopRequest();
    PROPERTY Ref<Signal<>> quickStopActivated();
    PROPERTY Ref<Signal<Ref<SlotGameState>>> gameStateChanged();
    PROPERTY Ref<Signal<>> reelsClickableLayerClicked();

    // ---- The result of a spin ----
    PROPERTY Ref<Signal<>> spinResultCheckStarted();
    PROPERTY Ref<Signal<>> spinResultCheckEnded();
    // Dispatched before the steps that the next spin can cancel, such as the display of a win. The value is true if the
    // spin has won.
    PROPERTY Ref<Signal<bool>> cancellableTasksStarting();
    PROPERTY Ref<Signal<>> winDisplayStarting();
    PROPERTY Ref<Signal<Ref<WinDisplayStopReason>>> winDisplayStopped();
    PROPERTY Ref<Signal<Ref<SoundDefinition>>> winSoundPlaybackStarting();
    PROPERTY Ref<Signal<>> stopMainGameBackgroundSoundRequest();
    PROPERTY Ref<Signal<Ref<SymbolId>>> symbolShowcaseStarted();
    PROPERTY Ref<Signal<Ref<SymbolId>>> symbolShowcaseFinished();
    PROPERTY Ref<Signal<>> genericWinCanceled();
    // Requests that the displayed balance is counted up within this many seconds. -1 stands for the duration that suits
    // the win.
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
    // Dispatched with a list to which listeners append the packages that their features need. Those of the first signal
    // are loaded at once, those of the second one can be loaded later.
    PROPERTY Ref<Signal<Ref<RemoteAssets>>> addRoomFeatures();
    PROPERTY Ref<Signal<Ref<RemoteAssets>>> getLazyLoadingPakUrls();
    // Dispatched while the room is being initialized, so that listeners initialize their features.
    PROPERTY Ref<Signal<>> roomInitProcess();
    // Dispatched when the intro and the popups shown on entering the room have ended.
    PROPERTY Ref<Signal<>> roomEnterTasksCompleted();
};
