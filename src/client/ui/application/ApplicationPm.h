#pragma once

#include "OrvixEnvironment.h"
#include "ui/application/IApplicationPm.h"

class ApplicationPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<IApplicationPm> instance;

    static bool isDevModeOrTestPlayer()
    {
        return OrvixEnvironment::current->isLabMode() || (instance && instance->devModeOrTestPlayer());
    }
};
