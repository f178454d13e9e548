#pragma once

#include "ui/application/OptionalFileTask.h"

// Loads the translations that all packages share. The file is only loaded if a script asks for it.
class MasterLanguageFileLoadTask : public OptionalFileTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void use(Ref<Bytes> file) override;
};
