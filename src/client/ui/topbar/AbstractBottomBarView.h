#pragma once

#include "ui/topbar/BottomBarViewHelper.h"

// Base class for bottom bars that are written as scripts.
class AbstractBottomBarView : public Object, public virtual IBottomBarView {
    CLASS(scriptable)
public:
    void init() override;
    double getGlobalTopY() override;
    PROPERTY Ref<RaraClip> view() override;
    void recreateView() override;
};
