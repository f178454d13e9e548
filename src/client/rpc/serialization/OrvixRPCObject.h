#pragma once

#include "runtime/Runtime.h"

class BaseOrvixRPCObject;
class JSONObject;

// What travels between the program and its server, known there by its type id.
class OrvixRPCObject : public Interface {
    INTERFACE()
    virtual Ref<JSONObject> toJSONObject() = 0;
    // Fills the object, and answers it.
    virtual Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) = 0;
    virtual Text getOrvixId() = 0;
};

// An answer that wants to see the request that it came for.
class IRequestAware : public Interface {
    INTERFACE()
    virtual void processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject) = 0;
};
