#pragma once

#include "common/tasks/AbstractTask.h"

// Loads the package with the outline fonts of the application.
class IFontLoaderHelper : public Interface {
    INTERFACE()
};

// The package is not there yet.
class VectorFontMobileLoaderHelper : public Object, public virtual IFontLoaderHelper {
    CLASS()
public:
    explicit VectorFontMobileLoaderHelper(Text path)
        : path(std::move(path))
    {
    }
    const Text path;
};

// Makes the application's fonts known to the texts of packages: for now those that are built into the program.
class VectorFontLoadTask : public AbstractTask {
    CLASS()
public:
    explicit VectorFontLoadTask(Ref<IFontLoaderHelper> loader)
        : _loader(std::move(loader))
    {
    }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<IFontLoaderHelper> _loader;
};
