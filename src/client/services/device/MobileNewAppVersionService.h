#pragma once

#include "common/tasks/NoOpTask.h"
#include "services/device/MobileWebServices.h"

// It knows of no newer version yet.
class MobileNewAppVersionService : public Object, public virtual INewAppVersionService {
    CLASS()
public:
    bool shouldShowUpgradePopup() override { return false; }
    Ref<ITask> getPopup() override { return make<NoOpTask>(); }
};
