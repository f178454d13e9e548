#pragma once

#include "runtime/Runtime.h"

class BaseOrvixRPCObject;
class JSONObject;

// A wire object: an object that is sent between the program and the server. A type id identifies its class.
class OrvixRPCObject : public Interface {
    INTERFACE()
    virtual Ref<JSONObject> toJSONObject() = 0;
    // Reads the fields from the JSON object, and returns this object.
    virtual Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) = 0;
    virtual Text getOrvixId() = 0;
};

// Implemented by responses that need to know the request to which they belong.
class IRequestAware : public Interface {
    INTERFACE()
    virtual void processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject) = 0;
};
