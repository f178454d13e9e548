#pragma once

#include "ui/application/layout/VisualAsset.h"

class SmartButton;

// The button "_payTableButton" in the control panel, which opens the pay table.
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
