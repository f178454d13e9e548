#pragma once

#include "common/tasks/AbstractTask.h"

class DynamicAssetType;
class PakLogBuilder;
class TaskRace;

// Loads the packages whose scripts run as long as the application does.
class AppLaunchScriptTask : public AbstractTask {
    CLASS()
public:
    AppLaunchScriptTask();
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual void onRaraPakLoadComplete();
    virtual void onLoadError(Text text);

private:
    void addDynamicAssets(Ref<DynamicAssetType> type);
    void addScriptPaks();
    void addRaraPak(Text url);

    Ref<TaskRace> _loading;
    Ref<PakLogBuilder> _list;
};
