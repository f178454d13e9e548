#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class ABTestGroup : public Enum {
    CLASS()
public:
    static Constant<ABTestGroup> A, B;
    static Ref<ABTestGroup> from(Text name) { return constantNamed<ABTestGroup>(name); }
};

// The group of an A/B test to which the player belongs. Only scripts use it.
class ABTestResult : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ABTestResult(double abTestId = -1, Ref<ABTestGroup> chosenGroup = nullptr)
        : abTestId(abTestId), chosenGroup(std::move(chosenGroup))
    {
    }

    double abTestId;
    Ref<ABTestGroup> chosenGroup;

    // Reads the result from the server's JSON. A group that the client doesn't know is read as null, so that it can't
    // make the login fail.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override
    {
        abTestId = jsonObject->getNumber("abTestId");
        chosenGroup = jsonObject->getConstant<ABTestGroup>("chosenGroup");
        return this;
    }
};
