#pragma once

#include "common/tasks/AbstractTask.h"

class DynamicAssetType;
class TaskRace;

// Loads the packages whose scripts run in the whole application.
class AppLaunchScriptTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual void onRaraPakLoadComplete();
    virtual void onLoadError(Text text);

private:
    void addDynamicAssets(Ref<DynamicAssetType> type);
    void addScriptPaks();
    void addRaraPak(Text url);

    Ref<TaskRace> _tasks;
    // For the log.
    Text _list;
};
