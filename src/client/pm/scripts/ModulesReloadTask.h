#pragma once

#include "common/tasks/AbstractTask.h"

class IRaraPakBytesLoadTask;
class RaraPak;

// Gives the running script classes of the modules the code of a package file. Objects, their values and whatever they
// have registered stay, and run the new code from their next call on; no "main" runs again. Art is not replaced.
class ModulesReloadTask : public AbstractTask {
    CLASS()
public:
    // An address, or a path on this computer.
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
