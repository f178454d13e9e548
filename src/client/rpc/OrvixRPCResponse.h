#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class OrvixRPC;

// The envelope in which the server answers every call.
class OrvixRPCResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* ORIGINAL_REQUEST_YET_COMPLETED = "###ORIGINAL_REQUEST_YET_COMPLETED###";

    bool success = false;
    Text errorMessage;
    Text errorCode;
    Ref<OrvixRPCObject> data;

    // Reads the envelope; a listener may answer another one.
    Ref<OrvixRPCResponse> parseJSON(Ref<OrvixRPC> orvixRPC, Ref<JSONObject> jsonObject);
    // An error: only parseJSON() reads it.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

    // The server still works on an earlier attempt, whose answer will count.
    bool isCanceled() const { return !success && errorCode == ORIGINAL_REQUEST_YET_COMPLETED; }
};
