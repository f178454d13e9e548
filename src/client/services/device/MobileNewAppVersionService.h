#pragma once

#include "runtime/Runtime.h"

class INewAppVersionService : public Interface {
    INTERFACE()
    // Whether there is a newer version that the player may want.
    virtual bool shouldShowUpgradePopup() = 0;
};

// It knows of no newer one yet.
class MobileNewAppVersionService : public Object, public virtual INewAppVersionService {
    CLASS()
public:
    bool shouldShowUpgradePopup() override { return false; }
};
