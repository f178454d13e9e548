#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;

// A button that can be part of different clips: the top bar, the side bar, the lobby's control panel.
class SideBarEntry : public virtual Destroyable {
    INTERFACE()
    // Connects the entry to its button in this clip. Does nothing if the clip has no such button.
    virtual void processTopBar(Ref<RaraClip> container) = 0;
    // A task that runs at every click, before the button does its work.
    PROPERTY virtual void setPreClickTask(Ref<ITask> task) = 0;
};
