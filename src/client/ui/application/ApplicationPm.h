#pragma once

#include "OrvixEnvironment.h"
#include "ui/application/IApplicationPm.h"

// Gives access to the application's model from anywhere. The model provides what the server sent at login.
class ApplicationPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<IApplicationPm> instance;

    // Returns whether the tools for developers and testers are available. Also works while there is no model.
    static bool isDevModeOrTestPlayer()
    {
        return OrvixEnvironment::current->isForDevelopers() || (instance && instance->devModeOrTestPlayer());
    }
    // Hides a button or display object from everybody except developers and test players. Can only be called while
    // `instance` is set.
    static void onlyForTestUsers(Value object);
};
