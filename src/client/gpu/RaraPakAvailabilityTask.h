#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/IRaraPakAvailabilityHelper.h"

class GreenThreadPriority;
class TaskRace;
class TaskSequence;

// Loads a package into the cache, into memory or to the GPU (see AvailabilityLevel), and also the packages to which it
// refers. Requests for the same package share their work: however many screens need it at the same time, it is
// downloaded, read and uploaded once.
//
//     tasks->appendTask(make<RaraPakAvailabilityTask>("gpu/core/shop.starpak", AvailabilityLevel::GPU));
class RaraPakAvailabilityTask : public AbstractTask, public virtual IRaraPaksLoadingTask {
    CLASS()
public:
    // `helper` knows where the files of packages come from. If it is null, `defaultHelper` is used.
    RaraPakAvailabilityTask(
        Text pakName, Ref<AvailabilityLevel> targetLevel, Ref<IRaraPakAvailabilityHelper> helper = nullptr);
    static Ref<List<Ref<RaraPakAvailabilityTask>>> getMultiple(Ref<List<Text>> pakNames, Ref<AvailabilityLevel> level);
    static Ref<TaskRace> getTaskRace(Ref<List<Text>> pakNames, Ref<AvailabilityLevel> level, int throttle = 0x7fffffff);

    static inline Ref<IRaraPakAvailabilityHelper> defaultHelper;

    // Returns a name under which a file can be loaded as a package of its own, even if others use the same file.
    static Text createPrivatePakName(Text url, Text privateId) { return "|" + privateId + "|" + url; }

    // The downloads, the loading into memory and the uploads that are running at the moment for all requests, by the
    // name of the package.
    using Steps = Map<Text, Ref<ITask>>;
    PROPERTY static Ref<Steps> downloadMediaToDiskTasks();
    PROPERTY static Ref<Steps> ramTasks();
    PROPERTY static Ref<Steps> gpuTasks();
    static bool isInProgress(Text pakName);

    PROPERTY const Text& pakName() const { return _pakName; }
    PROPERTY Ref<AvailabilityLevel> targetLevel() const { return _targetLevel; }
    PROPERTY Ref<IRaraPakAvailabilityHelper> helper() const { return _helper; }
    // Identifies this request in the log.
    PROPERTY const Text& id() const { return _id; }
    PROPERTY const Text& taskLog() const { return _taskLog; }
    // The ordinal of the AvailabilityLevel that the task is working on.
    PROPERTY int currentTaskIndex() const { return _currentTaskIndex; }
    // True if the task has completed or was cancelled.
    PROPERTY bool disabled() const { return _disabled; }
    PROPERTY int startTime() const { return _startTime; }
    // Loads the packages to which this one refers. Null while none are being loaded.
    PROPERTY Ref<TaskSequence> externalPaksTasks() const { return _externalPaksTasks; }
    Ref<List<Text>> raraPakUrls() override { return make<List<Text>>(std::initializer_list<Text>{_pakName}); }

    // The priority with which the package is read over several frames. If it is null, the package is read at once.
    PROPERTY Ref<GreenThreadPriority> greenThreadPriority() const { return _greenThreadPriority; }
    PROPERTY void setGreenThreadPriority(Ref<GreenThreadPriority> priority) { _greenThreadPriority = priority; }
    Ref<RaraPakAvailabilityTask> applyAsyncRead(Ref<GreenThreadPriority> priority);
    // If the network fails, tries again until it is back or the task is cancelled. Use this for what appears on the
    // screen by itself, and not for what the player waits for.
    Ref<RaraPakAvailabilityTask> retryAutomatically();

    // Cancels this request. Steps that are running continue, because other requests may share them. What nobody needs
    // is released at the end. If the network fails, the player isn't asked about it.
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

    // Waits for the same step (such as the download) of another request for the package, or starts the step if none is
    // running.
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
    // The running step for which this request waits.
    Ref<ITask> _step;
    int _startTime = 0;
    Text _taskLog;
    Ref<GreenThreadPriority> _greenThreadPriority;
    Ref<TaskSequence> _externalPaksTasks;
    // The packages because of which this one is loaded: each refers to the next one. They may refer to each other in a
    // circle.
    Ref<List<Text>> _askedFor = make<List<Text>>();
};
