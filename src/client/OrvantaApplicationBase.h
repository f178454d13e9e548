#pragma once

#include "platform/display/Stage.h"
#include "runtime/Turn.h"

class IApplicationContextBuilder;
class VectorFontLoaderHelper;
class ITask;
class TaskSequence;

// The entry object: it stands on the native stage, finds out what this run is, and brings the program up to the game
// controller; then it only waits for a restart. What depends on the kind of build is supplied by a subclass.
class OrvantaApplicationBase : public Container {
    CLASS()
public:
    PROPERTY static Ref<OrvantaApplicationBase> instance() { return _instance; }
    OrvantaApplicationBase();

    PROPERTY Ref<Stage> nativeStage() const { return _nativeStage; }
    // As Clock::milliseconds().
    PROPERTY int addedToStageTime() const { return _addedToStageTime; }
    void onRestartRequested(Text reason);

    // Read by name from the object that carries the boot splash.
    Ref<Signal<Error>> UNCAUGHT_ERROR_EVENTS;

protected:
    // ---- Once, before the first start ----
    virtual void initHostVarsManager();
    virtual Ref<Record> getHostVarsObject() = 0;
    virtual void initDeviceLayoutHelper() = 0;
    virtual Ref<ITask> createPreLaunchTask() = 0;
    // The start can't even begin: there are no screens yet to say so.
    virtual void onLaunchFailed(const Error& error) = 0;

    // ---- At the first start ----
    virtual void firstTimeInit() = 0;
    virtual void initMailService() {}
    virtual void checkGpuQuickTest() = 0;
    virtual void initEnvironment();
    virtual Ref<VectorFontLoaderHelper> createVectorFontLoaderHelper(Text fontPak) = 0;

    // ---- At every start ----
    virtual void initLogging() = 0;
    virtual void initScreenOptimalSize() {}
    virtual void initFileCache();
    virtual void onInitSequenceStarts() {}
    virtual void isClientLoggingEnabled_queryStatus() = 0;
    virtual Ref<IApplicationContextBuilder> createMainApplicationContext() = 0;

    virtual void onApplicationVersionNotSupported() {}

private:
    void onAddedToStage();
    void prepareDevice();
    void startApplication();
    void prepareStart();
    void initOthers();
    Ref<TaskSequence> createStartTasks();
    void initStageHelper();
    void initContextAndAddTandivo();
    void addNotchMask();
    void addVirtualStageBoundsMask();
    void onBootError(Text failureText);
    void onNotifyError(Text message);

    static inline Ref<OrvantaApplicationBase> _instance;
    Ref<Stage> _nativeStage;
    int _addedToStageTime = 0;
    // Those of the present start.
    Ref<TaskSequence> _startTasks;
};
