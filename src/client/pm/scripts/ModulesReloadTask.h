#pragma once

#include "common/tasks/AbstractTask.h"

class IRaraPakBytesLoadTask;
class RaraPak;

// Replaces the code of the modules' running script classes by that in a package file. Existing objects keep their
// values and listeners, and use the new code from their next call on. The functions "main" don't run again, and the
// artwork isn't replaced.
class ModulesReloadTask : public AbstractTask {
    CLASS()
public:
    // `url` leads to the package file. It is a web address, or a path on this computer.
    explicit ModulesReloadTask(Text url) : _url(std::move(url)) {}

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void load();
    void onLoaded();
    void reload(Ref<RaraPak> newPak);

    Text _url;
    Ref<IRaraPakBytesLoadTask> _loader;
};
