#pragma once

#include "rpc/OrvixRPCError.h"

// Where parts of the program that do not know each other tell of what happened. Made anew by every start: who
// listened to the ones before is not told any more. Some are told and heard by scripts only.
class GameSignals : public Object {
    CLASS()
public:
    static inline Ref<GameSignals> instance;

    // Also at every restart from now on.
    static void init();
    // Logs how many listen to each.
    static void printStatus();

    Ref<Signal<>> applicationVersionNotSupported = make<Signal<>>();
    // With the ApplicationLoginResponse.
    Ref<Signal<Ref<Object>>> applicationLoginResponseArrived = make<Signal<Ref<Object>>>();
    Ref<Signal<>> allEagerAssetsLoaded = make<Signal<>>();
    Ref<Signal<>> applicationModelsInitialized = make<Signal<>>();
    Ref<Signal<Value>> pakLoaded = make<Signal<Value>>();
    Ref<Signal<>> hidePopupsRequest = make<Signal<>>();
    Ref<Signal<>> destroyRoom = make<Signal<>>();
    // With the RoomLoginResponse.
    Ref<Signal<Ref<Object>>> loadingRoom = make<Signal<Ref<Object>>>();
    // With the Room.
    Ref<Signal<Ref<Object>>> roomLoginRequest = make<Signal<Ref<Object>>>();
    // With the RoomLoginResponse.
    Ref<Signal<Ref<Object>>> roomLoginResponse = make<Signal<Ref<Object>>>();
    // With the SpinResponse.
    Ref<Signal<Ref<Object>>> spinResponse = make<Signal<Ref<Object>>>();
    Ref<Signal<>> lobbyFullyInitialized = make<Signal<>>();
    Ref<Signal<>> lobbyBecameVisible = make<Signal<>>();
    Ref<Signal<>> lobbyBecameHidden = make<Signal<>>();
    Ref<Signal<Value>> giftsOutboxRequest = make<Signal<Value>>();
    // With an UpdatedUserBalanceMessage.
    Ref<Signal<Ref<Object>>> updateUserBalanceRequest = make<Signal<Ref<Object>>>();
    Ref<Signal<Value>> facebookDialogWillBecomeVisible = make<Signal<Value>>();
    // With the PaymentType.
    Ref<Signal<Ref<Object>>> paymentProcessing = make<Signal<Ref<Object>>>();
    // With the PaymentSuccessMessage.
    Ref<Signal<Ref<Object>>> paymentSuccess = make<Signal<Ref<Object>>>();
    Ref<Signal<>> paymentError = make<Signal<>>();
    Ref<Signal<>> paymentCanceled = make<Signal<>>();
    Ref<Signal<>> showPayTableRequest = make<Signal<>>();
    // With per cent.
    Ref<Signal<int>> applicationStartupProgress = make<Signal<int>>();
    // With what the splash screen shows.
    Ref<Signal<Text>> loadPhase = make<Signal<Text>>();
    // With a failure that none of the callbacks of a server call handled.
    Ref<Signal<Ref<OrvixRPCError>>> rpcError = make<Signal<Ref<OrvixRPCError>>>();
    Ref<Signal<Value>> showErrorPopup = make<Signal<Value>>();
    Ref<Signal<>> demoHookPopupToggle = make<Signal<>>();
    // With the new level.
    Ref<Signal<int>> leveledUp = make<Signal<int>>();
    Ref<Signal<>> beep = make<Signal<>>();
    // With the PushNotificationMessage.
    Ref<Signal<Ref<Object>>> pushNotificationMessageReceived = make<Signal<Ref<Object>>>();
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
    // With the PaymentSuccessMessage.
    Ref<Signal<Ref<Object>>> paymentFlowEnded = make<Signal<Ref<Object>>>();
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
