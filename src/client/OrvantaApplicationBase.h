#pragma once

#include "platform/display/Stage.h"
#include "runtime/Turn.h"

class IApplicationContextBuilder;
class VectorFontLoaderHelper;
class ITask;
class TaskSequence;

// The application's entry point. When it is added to the native stage, it reads the launch configuration and starts
// everything up to the game controller; after that it only handles restarts. Subclasses supply what depends on the kind
// of build.
class OrvantaApplicationBase : public Container {
    CLASS()
public:
    PROPERTY static Ref<OrvantaApplicationBase> instance() { return _instance; }
    OrvantaApplicationBase();

    PROPERTY Ref<Stage> nativeStage() const { return _nativeStage; }
    // The value of Clock::milliseconds() when this object was added to the native stage.
    PROPERTY int addedToStageTime() const { return _addedToStageTime; }
    void onRestartRequested(Text reason);

    // Dispatched with every uncaught error. BootSpriteHelper finds this signal by its name.
    Ref<Signal<Error>> UNCAUGHT_ERROR_EVENTS;

protected:
    // ---- Once, before the first start ----
    virtual void initHostVarsManager();
    virtual Ref<Record> getHostVarsObject() = 0;
    virtual void initDeviceLayoutHelper() = 0;
    virtual Ref<ITask> createPreLaunchTask() = 0;
    // Called if start-up fails before there is any screen that could show the error.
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
    // The steps of the current start.
    Ref<TaskSequence> _startTasks;
};
