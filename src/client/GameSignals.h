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

// Where parts of the program that do not know each other tell of what happened. Made anew by every start: who
// listened to the ones before is not told any more. Some are told and heard by scripts only.
class GameSignals : public Object {
    CLASS()
public:
    static inline Ref<GameSignals> instance;

    GameSignals();

    // Also at every restart from now on.
    static void init();
    // Logs how many listen to each.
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
    // With how much of the start is done, 0 to 100.
    Ref<Signal<int>> applicationStartupProgress = make<Signal<int>>();
    // With what the splash screen shows.
    Ref<Signal<Text>> loadPhase = make<Signal<Text>>();
    // With a failure that none of the callbacks of a server call handled.
    Ref<Signal<Ref<OrvixRPCError>>> rpcError = make<Signal<Ref<OrvixRPCError>>>();
    // Each server call, at its first attempt and after its last callback.
    Ref<Signal<Ref<OrvixRPC>>> callSent, callEnded;
    Ref<Signal<Value>> showErrorPopup = make<Signal<Value>>();
    Ref<Signal<>> demoHookPopupToggle = make<Signal<>>();
    // With the new level.
    Ref<Signal<int>> leveledUp = make<Signal<int>>();
    Ref<Signal<>> beep = make<Signal<>>();
    Ref<Signal<Ref<PushNotificationMessage>>> pushNotificationMessageReceived;
    // With a message for the main context.
    Ref<Signal<Ref<Object>>> iocMessage = make<Signal<Ref<Object>>>();
    Ref<Signal<>> roomReadyForView = make<Signal<>>();
    Ref<Signal<>> roomAddedToStage = make<Signal<>>();
    Ref<Signal<>> gameViewChanged = make<Signal<>>();
    Ref<Signal<>> stopLobbyIdleAnimation = make<Signal<>>();
    Ref<Signal<>> resumeLobbyIdleAnimation = make<Signal<>>();
    Ref<Signal<Value>> sendLogFileRequest = make<Signal<Value>>();
    Ref<Signal<>> vipLevelChanged = make<Signal<>>();
    // With whether it is active now.
    Ref<Signal<bool>> appActivationStateChanged = make<Signal<bool>>();
    // With the path of a package, or "<Unused>" for all that are not in use.
    Ref<Signal<Text>> deletePakFromCacheRequest = make<Signal<Text>>();
    Ref<Signal<Ref<PaymentSuccessMessage>>> paymentFlowEnded;
    Ref<Signal<Value>> exitLotteryGame = make<Signal<Value>>();
    Ref<Signal<>> reconnectingMessage = make<Signal<>>();
    Ref<Signal<>> closeInboxPopup = make<Signal<>>();
    // With the clip that asked for it.
    Ref<Signal<Value>> disableGameControls = make<Signal<Value>>();
    // With the clip that asked for it.
    Ref<Signal<Value>> enableGameControls = make<Signal<Value>>();
    Ref<Signal<Value>> prizeQuestButtonClicked = make<Signal<Value>>();
    Ref<Signal<>> gameBecameVisible = make<Signal<>>();

private:
    static void rebuild();
};
