#pragma once

#include "rpc/serialization/JSONObject.h"

// What the module entry reads of the login's answer.
class ApplicationLoginResponse2 : public Object {
    CLASS()
public:
    // Of the last login; null without modules.
    PROPERTY static Ref<ApplicationLoginResponse2> instance();

    void processJSONObject(Ref<JSONObject> json);

    Ref<OrvixRPCObject> dailyBonus;
    bool deviceModelTestRequired = false;
    // For testers.
    Ref<List<Ref<OrvixRPCObject>>> patches;
};
