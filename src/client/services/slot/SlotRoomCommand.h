#pragma once

#include "runtime/Runtime.h"

class OrvixRPC;
class OrvixRPCError;
class OrvixRPCObject;
class SlotMachineSpinRequestMessage;
class SpinRequestExtraData;
class SpinResponse;

// Asks the server for a spin, and passes the answer to the application and the room. An answer may contain the results
// of further spins. These are then used one by one, without a call.
class SlotRoomCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "roomFacade";
    // Called with the response to a spin after all other recipients, even if one of them has failed. Set by the slot
    // machine's model.
    static inline Function<void(Ref<SpinResponse>)> onSpinResponseDispatchedToAllMessageHandlers;

    // The endpoint for spins in the current room.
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

    const bool _isFullSpin;
    // The call that is waiting for the server's answer, or null.
    Ref<OrvixRPC> _call;
    Ref<SpinResponse> _queuedResponse;
    // The extra data of spins that needed no call. The next call sends them.
    Ref<List<Ref<SpinRequestExtraData>>> _unsentExtraData = make<List<Ref<SpinRequestExtraData>>>();
};
