#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class OrvixRPC;

// A response from the server: whether the call has succeeded, and its data or an error (the envelope).
class OrvixRPCResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* ORIGINAL_REQUEST_YET_COMPLETED = "###ORIGINAL_REQUEST_YET_COMPLETED###";

    bool success = false;
    Text errorMessage;
    Text errorCode;
    Ref<OrvixRPCObject> data;

    // Reads the response from JSON. Listeners of the hooks "OrvixRPCResponse.before" and "OrvixRPCResponse.after" can
    // replace it with another one.
    Ref<OrvixRPCResponse> parseJSON(Ref<OrvixRPC> orvixRPC, Ref<JSONObject> jsonObject);
    // Always throws an error. Use parseJSON().
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

    // True if the server is still working on an earlier attempt, whose response will count.
    bool isCanceled() const { return !success && errorCode == ORIGINAL_REQUEST_YET_COMPLETED; }
};
