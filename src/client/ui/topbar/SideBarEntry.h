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

// The base of the scripts' entries.
class AbstractSideBarEntry : public Object, public virtual SideBarEntry {
    CLASS(scriptable)
public:
    void processTopBar(Ref<RaraClip>) override {}
    PROPERTY void setPreClickTask(Ref<ITask>) override {}
    void destroy() override {}
};
