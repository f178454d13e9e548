#pragma once

#include "common/tasks/AbstractTask.h"

class File;

// Keeps the log of the previous run, replacing the one before. Always completes, even if that fails.
class MobileBackupLogFileTask : public AbstractTask {
    CLASS()
public:
    void doBackup();
    static void backup() { make<MobileBackupLogFileTask>()->doBackup(); }

protected:
    void executeImpl(Ref<ExecutionContext>) override { doBackup(); }

private:
    void onMoved();
    void copy(Ref<File> file, Ref<File> previous);
};
