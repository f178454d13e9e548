#pragma once

#include "ui/topbar/BottomBarViewHelper.h"

// The base of the scripts' bars.
class AbstractBottomBarView : public Object, public virtual IBottomBarView {
    CLASS(scriptable)
public:
    void init() override;
    double getGlobalTopY() override;
    PROPERTY Ref<RaraClip> view() override;
    void recreateView() override;
};
