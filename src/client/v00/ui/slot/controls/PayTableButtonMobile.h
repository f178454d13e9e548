#pragma once

#include "ui/application/layout/VisualAsset.h"

class SmartButton;

// The control panel's "_payTableButton".
class PayTableButtonMobile : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> panel) override;
    PROPERTY Ref<RaraClip> component() override;
    void setEnabled(bool enabled);
    void destroy() override;

private:
    Ref<SmartButton> _button;
};
