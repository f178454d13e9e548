#pragma once

#include "runtime/Runtime.h"

class OrvixRPC;
class OrvixRPCError;
class OrvixRPCObject;
class SlotMachineSpinRequestMessage;
class SpinRequestExtraData;
class SpinResponse;

// Asks the server for a spin, and tells the application and the room of its answer. An answer may bring the results of
// further spins; these are served one by one without a call.
class SlotRoomCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "roomFacade";
    // The slot model's, as long as it lives: called last, whichever receiver failed.
    static inline Function<void(Ref<SpinResponse>)> onSpinResponseDispatchedToAllMessageHandlers;

    // The call that spins in the current room.
    static inline const char* spinEndpoint = "roomFacade.performSpin";

    explicit SlotRoomCommand(bool isFullSpin = false);
    ON_DESTROY void destroy();

    INJECT Function<void(Ref<Object>)> dispatchMessage;

    HANDLES void onSpinRequestMessage(Ref<SlotMachineSpinRequestMessage> message);
    void handleSlotMachineSpinResult(Ref<SpinResponse> response, Ref<OrvixRPCObject> request = nullptr);

private:
    void showReconnecting();
    void onSpinAnswer(Value answer);
    bool onSpinError(Ref<OrvixRPCError> error);
    void takeUnseenWins(SpinResponse& response);

    const bool _isFullSpin;
    // Null unless its answer is awaited.
    Ref<OrvixRPC> _call;
    Ref<SpinResponse> _queuedResponse;
    // Those of spins that were served from the queue wait here for the next call.
    Ref<List<Ref<SpinRequestExtraData>>> _unsentExtraData = make<List<Ref<SpinRequestExtraData>>>();
};
