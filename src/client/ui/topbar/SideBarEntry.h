#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;

// A button that can stand in any clip: the top bar, the side bar, the lobby's control panel.
class SideBarEntry : public virtual Destroyable {
    INTERFACE()
    // It looks for its own part there, and does nothing without it.
    virtual void processTopBar(Ref<RaraClip> container) = 0;
    // Runs at every click, before the button acts.
    PROPERTY virtual void setPreClickTask(Ref<ITask> task) = 0;
};
