#pragma once

#include "services/device/MobileWebServices.h"

// Compares the program's version with the latest one that the login names for this platform.
class MobileNewAppVersionService : public Object, public virtual INewAppVersionService {
    CLASS()
public:
    // Not when that can't be told.
    bool shouldShowUpgradePopup() override;
    Ref<ITask> getPopup() override;
};
