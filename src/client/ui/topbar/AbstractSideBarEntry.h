#pragma once

#include "ui/topbar/SideBarEntry.h"

// Base class for side bar entries that are written as scripts.
class AbstractSideBarEntry : public Object, public virtual SideBarEntry {
    CLASS(scriptable)
public:
    void processTopBar(Ref<RaraClip>) override {}
    PROPERTY void setPreClickTask(Ref<ITask>) override {}
    void destroy() override {}
};
