#pragma once

#include "ui/application/OptionalFileTask.h"

// Tells packages where the bitmap fonts are that they share. There are none, unless a script asks for their list.
class SharedBitmapFontsTask : public OptionalFileTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void use(Ref<Bytes> file) override;
};
