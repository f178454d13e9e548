#pragma once

#include "OrvixEnvironment.h"
#include "ui/application/IApplicationPm.h"

// Where everybody finds the application's model.
class ApplicationPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<IApplicationPm> instance;

    // Also before there is a model.
    static bool isDevModeOrTestPlayer()
    {
        return OrvixEnvironment::current->isForDevelopers() || (instance && instance->devModeOrTestPlayer());
    }
    // Hides a button or another part of the screen from everybody else. There must be a model.
    static void onlyForTestUsers(Value object);
};
