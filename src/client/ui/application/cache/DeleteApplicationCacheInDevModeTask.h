#pragma once

#include "common/tasks/AbstractTask.h"

// Empties the file cache at a launch: once when a tester has asked for it, and in the studios always, if not switched
// off.
class DeleteApplicationCacheInDevModeTask : public AbstractTask {
    CLASS()
public:
    // From now on requests of testers are noted for the next launch.
    DeleteApplicationCacheInDevModeTask();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onRequest();
    bool shouldDeleteFileCache();
};

// For testers: deletes the cached files of the registered packages that nobody uses.
class DeleteUnusedMobileCacheHelper : public Object {
    CLASS()
public:
    static void performDelete();
};
