#pragma once

#include "services/device/MobileWebServices.h"

// Compares the application's version with the latest one for this platform, which is in the server's answer to the
// login.
class MobileNewAppVersionService : public Object, public virtual INewAppVersionService {
    CLASS()
public:
    // Returns whether the player should be told about a newer version. Returns false if the versions can't be compared.
    bool shouldShowUpgradePopup() override;
    Ref<ITask> getPopup() override;
};
