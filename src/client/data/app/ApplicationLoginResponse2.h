#pragma once

#include "rpc/serialization/JSONObject.h"

// The part of the login response that only the modules read. Modules are packages with the code of some features.
class ApplicationLoginResponse2 : public Object {
    CLASS()
public:
    // Returns this part of the latest login response, or null if no modules are loaded.
    PROPERTY static Ref<ApplicationLoginResponse2> instance();

    void processJSONObject(Ref<JSONObject> json);

    Ref<OrvixRPCObject> dailyBonus;
    bool deviceModelTestRequired = false;
    // The sets of asset files (patches) that testers can use instead of the published ones.
    Ref<List<Ref<OrvixRPCObject>>> patches;
};
