#pragma once

#include "rpc/serialization/JSONObject.h"

// The part of the login response that only the modules read.
class ApplicationLoginResponse2 : public Object {
    CLASS()
public:
    // Returns the part of the latest login, or null if no modules are loaded.
    PROPERTY static Ref<ApplicationLoginResponse2> instance();

    void processJSONObject(Ref<JSONObject> json);

    Ref<OrvixRPCObject> dailyBonus;
    bool deviceModelTestRequired = false;
    // Asset patches that testers can choose.
    Ref<List<Ref<OrvixRPCObject>>> patches;
};
