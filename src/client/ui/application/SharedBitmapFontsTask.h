#pragma once

#include "ui/application/OptionalFileTask.h"

// Loads the list of the bitmap fonts that packages share. The list is only loaded if a script asks for it.
class SharedBitmapFontsTask : public OptionalFileTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void use(Ref<Bytes> file) override;
};
