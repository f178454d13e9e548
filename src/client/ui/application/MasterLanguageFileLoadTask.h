#pragma once

#include "ui/application/OptionalFileTask.h"

// Fills the translations that all packages share. There are none, unless a script asks for their file.
class MasterLanguageFileLoadTask : public OptionalFileTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void use(Ref<Bytes> file) override;
};
