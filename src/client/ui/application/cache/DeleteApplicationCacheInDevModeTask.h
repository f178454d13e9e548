#pragma once

#include "common/tasks/AbstractTask.h"

// Empties the file cache at a launch if a tester has asked for it. For designers and local developers, this happens at
// every launch unless it is switched off.
class DeleteApplicationCacheInDevModeTask : public AbstractTask {
    CLASS()
public:
    // Starts to listen for testers' requests to empty the cache. They take effect at the next launch.
    DeleteApplicationCacheInDevModeTask();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onRequest();
    bool shouldDeleteFileCache();
};

// For testers: deletes the cached files of packages that aren't in use.
class DeleteUnusedMobileCacheHelper : public Object {
    CLASS()
public:
    static void performDelete();
};
