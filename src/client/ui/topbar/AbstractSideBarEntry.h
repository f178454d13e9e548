#pragma once

#include "ui/topbar/SideBarEntry.h"

// The base of the scripts' entries.
class AbstractSideBarEntry : public Object, public virtual SideBarEntry {
    CLASS(scriptable)
public:
    void processTopBar(Ref<RaraClip>) override {}
    PROPERTY void setPreClickTask(Ref<ITask>) override {}
    void destroy() override {}
};
