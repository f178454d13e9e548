#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class ABTestGroup : public Enum {
    CLASS()
public:
    static Constant<ABTestGroup> A, B;
    static Ref<ABTestGroup> from(Text name) { return constantNamed<ABTestGroup>(name); }
};

// On which side of an experiment the player is. Scripts ask for it.
class ABTestResult : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ABTestResult(double abTestId = -1, Ref<ABTestGroup> chosenGroup = nullptr)
        : abTestId(abTestId), chosenGroup(std::move(chosenGroup))
    {
    }

    double abTestId;
    Ref<ABTestGroup> chosenGroup;

    // An unknown group is none: it may stand in a login.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override
    {
        abTestId = jsonObject->getNumber("abTestId");
        chosenGroup = jsonObject->getConstant<ABTestGroup>("chosenGroup");
        return this;
    }
};
