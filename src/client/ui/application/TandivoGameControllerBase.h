#pragma once

#include "platform/display/Container.h"
#include "ui/application/TandivoGameController.h"

// The game controller, which the start hands the screen to.
class TandivoGameControllerBase : public Container, public virtual ITandivoGameController {
    CLASS()
public:
    // It stands on the stage now.
    virtual void afterAdded(bool firstTimeInit) = 0;
};
