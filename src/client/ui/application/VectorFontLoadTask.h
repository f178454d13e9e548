#pragma once

#include "common/tasks/AbstractTask.h"

class FontsPackage;

// Loads the package with the outline fonts of the application.
class VectorFontLoaderHelper : public virtual ITask {
    INTERFACE()
    // Once completed.
    PROPERTY virtual Ref<FontsPackage> loader() = 0;
};

// From the folder of the application.
class VectorFontMobileLoaderHelper : public AbstractTask, public virtual VectorFontLoaderHelper {
    CLASS()
public:
    // Developers' tools name any file of the disk, by its whole path.
    explicit VectorFontMobileLoaderHelper(Text path) : _path(std::move(path)) {}
    PROPERTY Ref<FontsPackage> loader() override { return _loader; }
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Text _path;
    Ref<FontsPackage> _loader;
};

// Makes outline fonts known to the texts of packages: those that are built into the program, and the package's.
class VectorFontLoadTask : public AbstractTask {
    CLASS()
public:
    explicit VectorFontLoadTask(Ref<VectorFontLoaderHelper> loader) : _loader(std::move(loader)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onLoaded();
    void onLoadFailed(Text text);
    static void registerFont(FontsPackage& package, Record& record);

    Ref<VectorFontLoaderHelper> _loader;
};
