#pragma once

#include "common/tasks/AbstractTask.h"

// Lets a designer say where the art comes from. Not built yet: the popup; it ends at once.
class AssetServerChooserPopup : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext>) override { dispatchComplete(); }
};
