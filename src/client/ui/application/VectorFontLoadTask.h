#pragma once

#include "common/tasks/AbstractTask.h"

class FontsPackage;

// Loads the package that contains the application's outline fonts.
class VectorFontLoaderHelper : public virtual ITask {
    INTERFACE()
    // The loaded package. Available when the task has completed.
    PROPERTY virtual Ref<FontsPackage> loader() = 0;
};

// Loads the package with the outline fonts from the application's folder.
class VectorFontMobileLoaderHelper : public AbstractTask, public virtual VectorFontLoaderHelper {
    CLASS()
public:
    // `path` names the package file, relative to the folder of installed packages. Developers' tools may also pass an
    // absolute path.
    explicit VectorFontMobileLoaderHelper(Text path) : _path(std::move(path)) {}
    PROPERTY Ref<FontsPackage> loader() override { return _loader; }
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Text _path;
    Ref<FontsPackage> _loader;
};

// Registers outline fonts for the texts in packages: those that are built into the program, and those of the font
// package.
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
