#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/IRaraPakAvailabilityHelper.h"

class GreenThreadPriority;
class TaskRace;
class TaskSequence;

// Brings a package to a level, and the packages that it refers to with it. Requests for one package share each step
// that runs: however many screens ask at once, it is downloaded, read and uploaded once.
//
//     tasks->appendTask(make<RaraPakAvailabilityTask>("gpu/core/shop.starpak", AvailabilityLevel::GPU));
class RaraPakAvailabilityTask : public AbstractTask, public virtual IRaraPaksLoadingTask {
    CLASS()
public:
    // Without a helper it takes the default one.
    RaraPakAvailabilityTask(
        Text pakName, Ref<AvailabilityLevel> targetLevel, Ref<IRaraPakAvailabilityHelper> helper = nullptr);
    static Ref<List<Ref<RaraPakAvailabilityTask>>> getMultiple(Ref<List<Text>> pakNames, Ref<AvailabilityLevel> level);
    static Ref<TaskRace> getTaskRace(Ref<List<Text>> pakNames, Ref<AvailabilityLevel> level, int throttle = 0x7fffffff);

    static inline Ref<IRaraPakAvailabilityHelper> defaultHelper;

    // For a package of one's own from a file that others may use too.
    static Text createPrivatePakName(Text url, Text privateId) { return "|" + privateId + "|" + url; }

    // The steps that run, by the name of the package.
    using Steps = Map<Text, Ref<ITask>>;
    PROPERTY static Ref<Steps> downloadMediaToDiskTasks();
    PROPERTY static Ref<Steps> ramTasks();
    PROPERTY static Ref<Steps> gpuTasks();
    static bool isInProgress(Text pakName);

    PROPERTY const Text& pakName() const { return _pakName; }
    PROPERTY Ref<AvailabilityLevel> targetLevel() const { return _targetLevel; }
    PROPERTY Ref<IRaraPakAvailabilityHelper> helper() const { return _helper; }
    // Ties the log lines of one request together.
    PROPERTY const Text& id() const { return _id; }
    PROPERTY const Text& taskLog() const { return _taskLog; }
    // The level at which it works.
    PROPERTY int currentTaskIndex() const { return _currentTaskIndex; }
    // Completed or cancelled.
    PROPERTY bool disabled() const { return _disabled; }
    PROPERTY int startTime() const { return _startTime; }
    // While it waits for those that the package refers to.
    PROPERTY Ref<TaskSequence> externalPaksTasks() const { return _externalPaksTasks; }
    Ref<List<Text>> raraPakUrls() override { return make<List<Text>>(std::initializer_list<Text>{_pakName}); }

    // With a priority the package is read over several frames; else at once.
    PROPERTY Ref<GreenThreadPriority> greenThreadPriority() const { return _greenThreadPriority; }
    PROPERTY void setGreenThreadPriority(Ref<GreenThreadPriority> priority) { _greenThreadPriority = priority; }
    Ref<RaraPakAvailabilityTask> applyAsyncRead(Ref<GreenThreadPriority> priority);

    // Running steps go on for the others; what nobody waits for is released again.
    void cancel() override;
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    struct Step;
    static const Step kDisk, kRam, kGpu;

    void processNextTask();
    void downloadToDisk();
    void loadToRAM();
    void uploadToGPU(bool skipLazyDefinitions);
    Ref<ITask> createDownload();
    Ref<ITask> createRamTask();
    Ref<ITask> createGpuTask();
    void onMediaDownloaded();
    void onMediaDownloadError(Text text);
    void onMediaLoadedToRAM();
    void onMediaLoadToRAMError(Text text);
    void onMediaLoadedToGPU();
    void onMediaLoadedToGPUError(Text text);
    void completeOrLoadExternalPaks();
    void loadExternalPaks();
    void onExternalPaksLoaded();
    void completeTask();

    // Hears the end of the step that runs, or of the one that is made for it.
    void startOrJoin(const Step& step);
    const Step& currentStep() const;
    void onStepCompleted();
    void onStepFailed(Text text);
    template <class Step> void afterStep(Step next);
    void fail(Text text);
    void onStepProgress(Ref<ITask> step);
    void leave(const Step& step);
    void leaveRetrySession();
    void onRetryResponse(Ref<RetryResponse> response);
    template <class... T> void log(const T&... parts);

    static inline int _runningId = 0;

    Text _pakName;
    Ref<AvailabilityLevel> _targetLevel;
    Ref<IRaraPakAvailabilityHelper> _helper;
    Text _id;
    bool _disabled = false;
    int _currentTaskIndex = -1;
    int _startTime = 0;
    Text _taskLog;
    Ref<GreenThreadPriority> _greenThreadPriority;
    Ref<TaskSequence> _externalPaksTasks;
    // The packages for whose sake it runs: they may refer to each other in a circle.
    Ref<List<Text>> _askedFor = make<List<Text>>();
};
