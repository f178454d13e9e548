#pragma once

#include "rpc/OrvixRPCError.h"

class ApplicationLoginResponse;
class PaymentSuccessMessage;
class OrvixRPC;
class PaymentType;
class PushNotificationMessage;
class Room;
class RoomLoginResponse;
class SpinResponse;
class UpdatedUserBalanceMessage;

// Signals through which parts of the program notify each other without knowing each other. Every start of the
// application creates new ones, without the previous listeners. Some are only used by scripts.
class GameSignals : public Object {
    CLASS()
public:
    static inline Ref<GameSignals> instance;

    GameSignals();

    // Creates the signals, now and at every restart.
    static void init();
    // Logs the number of listeners of each signal.
    static void printStatus();

    Ref<Signal<>> applicationVersionNotSupported = make<Signal<>>();
    Ref<Signal<Ref<ApplicationLoginResponse>>> applicationLoginResponseArrived;
    Ref<Signal<>> allEagerAssetsLoaded = make<Signal<>>();
    Ref<Signal<>> applicationModelsInitialized = make<Signal<>>();
    Ref<Signal<Value>> pakLoaded = make<Signal<Value>>();
    Ref<Signal<>> hidePopupsRequest = make<Signal<>>();
    Ref<Signal<>> destroyRoom = make<Signal<>>();
    Ref<Signal<Ref<RoomLoginResponse>>> loadingRoom;
    Ref<Signal<Ref<Room>>> roomLoginRequest;
    Ref<Signal<Ref<RoomLoginResponse>>> roomLoginResponse;
    Ref<Signal<Ref<SpinResponse>>> spinResponse;
    Ref<Signal<>> lobbyFullyInitialized = make<Signal<>>();
    Ref<Signal<>> lobbyBecameVisible = make<Signal<>>();
    Ref<Signal<>> lobbyBecameHidden = make<Signal<>>();
    Ref<Signal<Value>> giftsOutboxRequest = make<Signal<Value>>();
    Ref<Signal<Ref<UpdatedUserBalanceMessage>>> updateUserBalanceRequest;
    Ref<Signal<Value>> facebookDialogWillBecomeVisible = make<Signal<Value>>();
    Ref<Signal<Ref<PaymentType>>> paymentProcessing;
    Ref<Signal<Ref<PaymentSuccessMessage>>> paymentSuccess;
    Ref<Signal<>> paymentError = make<Signal<>>();
    Ref<Signal<>> paymentCanceled = make<Signal<>>();
    Ref<Signal<>> showPayTableRequest = make<Signal<>>();
    // Dispatched during start-up. Carries its progress, from 0 to 100.
    Ref<Signal<int>> applicationStartupProgress = make<Signal<int>>();
    // Dispatched to change the text on the splash screen. Carries the new text.
    Ref<Signal<Text>> loadPhase = make<Signal<Text>>();
    // Dispatched when a server call has failed and none of its callbacks has handled the error. Carries the error.
    Ref<Signal<Ref<OrvixRPCError>>> rpcError = make<Signal<Ref<OrvixRPCError>>>();
    // Dispatched when a server call is sent for the first time, and after its last callback.
    Ref<Signal<Ref<OrvixRPC>>> callSent, callEnded;
    Ref<Signal<Value>> showErrorPopup = make<Signal<Value>>();
    Ref<Signal<>> demoHookPopupToggle = make<Signal<>>();
    // Dispatched when the player has reached a new level. Carries that level.
    Ref<Signal<int>> leveledUp = make<Signal<int>>();
    Ref<Signal<>> beep = make<Signal<>>();
    Ref<Signal<Ref<PushNotificationMessage>>> pushNotificationMessageReceived;
    // Sends a message to the objects in the main context (see Context.h). Carries the message.
    Ref<Signal<Ref<Object>>> iocMessage = make<Signal<Ref<Object>>>();
    Ref<Signal<>> roomReadyForView = make<Signal<>>();
    Ref<Signal<>> roomAddedToStage = make<Signal<>>();
    Ref<Signal<>> gameViewChanged = make<Signal<>>();
    Ref<Signal<>> stopLobbyIdleAnimation = make<Signal<>>();
    Ref<Signal<>> resumeLobbyIdleAnimation = make<Signal<>>();
    Ref<Signal<Value>> sendLogFileRequest = make<Signal<Value>>();
    Ref<Signal<>> vipLevelChanged = make<Signal<>>();
    // Dispatched when the application becomes active or inactive. Carries true if it is active now.
    Ref<Signal<bool>> appActivationStateChanged = make<Signal<bool>>();
    // Dispatched to delete packages from the cache. Carries the path of the package, or "<Unused>" for all packages
    // that are not in use.
    Ref<Signal<Text>> deletePakFromCacheRequest = make<Signal<Text>>();
    Ref<Signal<Ref<PaymentSuccessMessage>>> paymentFlowEnded;
    Ref<Signal<Value>> exitLotteryGame = make<Signal<Value>>();
    Ref<Signal<>> reconnectingMessage = make<Signal<>>();
    Ref<Signal<>> closeInboxPopup = make<Signal<>>();
    // Dispatched when a clip asks to disable the game's controls. Carries that clip.
    Ref<Signal<Value>> disableGameControls = make<Signal<Value>>();
    // Dispatched when a clip asks to enable the game's controls. Carries that clip.
    Ref<Signal<Value>> enableGameControls = make<Signal<Value>>();
    Ref<Signal<Value>> prizeQuestButtonClicked = make<Signal<Value>>();
    Ref<Signal<>> gameBecameVisible = make<Signal<>>();

private:
    static void rebuild();
};
