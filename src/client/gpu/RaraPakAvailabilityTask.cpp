#include "gpu/RaraPakAvailabilityTask.h"

#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/GreenThreadManager.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationExecution.h"
#include "common/ApplicationRestartSignal.h"
#include "common/retry/RetryManager.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashSet.h"
#include "gpu/PakGPULoadTask.h"
#include "gpu/PakRAMLoadTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"

static constinit Log logger(RaraPakAvailabilityTask::record);

// ---- Steps, which all requests for a package share ---------------------------------------------------------

using Task = RaraPakAvailabilityTask;

struct Task::Step {
    const char* name;
    // Returns the running tasks of this step, by the names of their packages.
    Ref<Steps> (*running)();
    Ref<ITask> (Task::*create)();
    void (Task::*completed)();
    void (Task::*failed)(Text);
};

const Task::Step Task::kDisk{"Download to Disk", downloadMediaToDiskTasks, &Task::createDownload,
    &Task::onMediaDownloaded, &Task::onMediaDownloadError};
const Task::Step Task::kRam{
    "Load to RAM", ramTasks, &Task::createRamTask, &Task::onMediaLoadedToRAM, &Task::onMediaLoadToRAMError};
const Task::Step Task::kGpu{
    "Load to GPU", gpuTasks, &Task::createGpuTask, &Task::onMediaLoadedToGPU, &Task::onMediaLoadedToGPUError};

// Returns an empty list of tasks that is cleared when the application restarts, because tasks from before a restart
// don't report their end.
static Ref<RaraPakAvailabilityTask::Steps> emptiedByRestarts()
{
    auto steps = make<RaraPakAvailabilityTask::Steps>();
    ApplicationRestartSignal::signal()->add(steps, &RaraPakAvailabilityTask::Steps::clear);
    return steps;
}

Ref<RaraPakAvailabilityTask::Steps> RaraPakAvailabilityTask::downloadMediaToDiskTasks()
{
    static auto& steps = *new Ref(emptiedByRestarts());
    return steps;
}

Ref<RaraPakAvailabilityTask::Steps> RaraPakAvailabilityTask::ramTasks()
{
    static auto& steps = *new Ref(emptiedByRestarts());
    return steps;
}

Ref<RaraPakAvailabilityTask::Steps> RaraPakAvailabilityTask::gpuTasks()
{
    static auto& steps = *new Ref(emptiedByRestarts());
    return steps;
}

bool RaraPakAvailabilityTask::isInProgress(Text pakName)
{
    return downloadMediaToDiskTasks()->has(pakName) || ramTasks()->has(pakName) || gpuTasks()->has(pakName);
}

// Removes the task, and returns whether it was there. After a restart, another task may have the same package name.
static bool forget(RaraPakAvailabilityTask::Steps& steps, const Text& pakName, const Object* task)
{
    return steps.get(pakName).object() == task && steps.remove(pakName);
}

// The retry sessions of the requests that try again automatically.
static Ref<HashSet> automaticSessions()
{
    static auto& sessions = *new Ref(make<HashSet>()->clearOnApplicationRestart());
    return sessions;
}

static bool isAutomatic(int session) { return session > 0 && automaticSessions()->contains(session); }

void RaraPakAvailabilityTask::startOrJoin(const Step& step)
{
    auto steps = step.running();
    auto task = steps->get(_pakName);
    bool joins = bool(task);
    if (joins)
        log("Joining existing '", step.name, "' task");
    else
        log("Creating '", step.name, "' task and listening to its completion");
    try {
        if (!joins) {
            task = (this->*step.create)();
            steps->set(_pakName, task);
        }
        task->getErrorSignal()->addOnce(this, &RaraPakAvailabilityTask::onStepFailed);
        task->getCompleteSignal()->addOnce(this, &RaraPakAvailabilityTask::onStepCompleted);
        _step = task;
        // The latest retry session decides what happens if the network fails, because the player may be waiting for
        // this request, and not for the earlier ones. But an automatic session never ends by itself, so it only decides
        // until another request joins.
        bool asksPlayer = retryId() > 0 && !isAutomatic(retryId());
        if (!joins || asksPlayer || isAutomatic(task->retryId()))
            task->setRetryId(retryId());
        if (!joins)
            task->execute();
    } catch (const std::exception& exception) {
        Error error = Error::from(exception);
        logger.error("Could not start '{0}' of {1}: {2}", step.name, _pakName, error.stackText());
        if (!task)
            (this->*step.failed)(error.message());
        else if (forget(*steps, _pakName, task.object()))
            task->getErrorSignal()->dispatch(error.message());
        else
            // The task had already ended, so the error comes from one of its listeners.
            throw;
    }
}

const Task::Step& RaraPakAvailabilityTask::currentStep() const
{
    if (_currentTaskIndex == AvailabilityLevel::Disk->ordinal())
        return kDisk;
    return _currentTaskIndex == AvailabilityLevel::RAM->ordinal() ? kRam : kGpu;
}

template <class Step> void RaraPakAvailabilityTask::afterStep(Step next)
{
    // After a restart of the application, nobody waits for this any more.
    if (ApplicationExecution::isTaskOutdated(this))
        return;
    // Report errors of those who wait for this request. They must not reach the step, because others wait for it too.
    try {
        next();
    } catch (const std::exception& error) {
        reportUncaught(error);
    }
}

void RaraPakAvailabilityTask::onStepCompleted()
{
    _step = nullptr;
    afterStep([this] { (this->*currentStep().completed)(); });
}

void RaraPakAvailabilityTask::onStepFailed(Text text)
{
    auto step = std::exchange(_step, nullptr);
    int session = step ? step->retryId() : retryId();
    // If the retry session of another request has given up, or if the step had none, this request tries again with its
    // own. But an automatic session only gives up files that can't be used.
    bool triesAgain = session != retryId() && !isAutomatic(session) && &currentStep() != &kGpu;
    afterStep([&] {
        if (triesAgain && !_disabled)
            startOrJoin(currentStep());
        else
            (this->*currentStep().failed)(text);
    });
}

void RaraPakAvailabilityTask::leave(const Step& step)
{
    auto task = step.running()->get(_pakName);
    if (!task)
        return;
    task->getCompleteSignal()->remove(this, &RaraPakAvailabilityTask::onStepCompleted);
    task->getErrorSignal()->remove(this, &RaraPakAvailabilityTask::onStepFailed);
    task->getProgressSignal()->remove(this, &RaraPakAvailabilityTask::onStepProgress);
    log("Unregistered from '", step.name, "' task (now has ", task->getCompleteSignal()->listenerCount(),
        " listener(s))");
    // The player must not be asked about a file for which this request no longer waits. If the download then fails,
    // others try again with their own sessions.
    if (task->retryId() == retryId())
        task->setRetryId(0);
}

// ---- Requests ------------------------------------------------------------------------------------------------

RaraPakAvailabilityTask::RaraPakAvailabilityTask(
    Text pakName, Ref<AvailabilityLevel> targetLevel, Ref<IRaraPakAvailabilityHelper> helper)
    : _pakName(pakName), _targetLevel(targetLevel), _helper(helper ? helper : defaultHelper),
      _id(Text("starpak_") + _runningId++)
{
    if (pakName.isNull())
        throw Error("pakName cannot be null");
    _taskLog = "RaraPak:" + RaraPak::computeShortName(pakName);
    notifyAspect<"RaraPakAvailabilityTask.ctor">(this);
}

Ref<List<Ref<RaraPakAvailabilityTask>>> RaraPakAvailabilityTask::getMultiple(
    Ref<List<Text>> pakNames, Ref<AvailabilityLevel> level)
{
    auto tasks = make<List<Ref<RaraPakAvailabilityTask>>>();
    // The server may schedule content that has no package.
    for (Text name : pakNames)
        if (name)
            tasks->push(make<RaraPakAvailabilityTask>(name, level));
    return tasks;
}

Ref<TaskRace> RaraPakAvailabilityTask::getTaskRace(Ref<List<Text>> pakNames, Ref<AvailabilityLevel> level, int throttle)
{
    auto race = make<TaskRace>(nullptr, throttle);
    race->appendTasks(getMultiple(pakNames, level));
    return race;
}

Ref<RaraPakAvailabilityTask> RaraPakAvailabilityTask::applyAsyncRead(Ref<GreenThreadPriority> priority)
{
    _greenThreadPriority = priority;
    return this;
}

Ref<RaraPakAvailabilityTask> RaraPakAvailabilityTask::retryAutomatically()
{
    if (retryId() == 0)
        automaticSessions()->add(registerRetry(RetryType::Automatic, "RaraPakAvailabilityTask-" + _pakName,
            {this, &RaraPakAvailabilityTask::onRetryResponse}));
    return this;
}

template <class... T> void RaraPakAvailabilityTask::log(const T&... parts)
{
    if (!logger.isDebugEnabled())
        return;
    Text message = (Text("") + ... + parts);
    logger.debug("pak: {0}: {1}", _pakName, message);
    _taskLog += Text("\n    [") + CoreUtils::getTimer2() + "] " + message;
}

void RaraPakAvailabilityTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"RaraPakAvailabilityTask.executeImpl">(this))
        return;
    _disabled = false;
    _currentTaskIndex = -1;
    _startTime = CoreUtils::getTimer2();
    log("Starting (availability: ", _targetLevel->name(), ")");
    logger.info("{0}",
        JsonLogger::format("RaraPak Start", {"pakName", _pakName, "targetLevel", _targetLevel->name(), "id", _id}));
    // Keeps the package if somebody else releases it meanwhile.
    RaraPakLibrary::markExternalPakUsage(_pakName, _id);
    if (RetryManager::registerDefaultRetry)
        retryAutomatically();
    processNextTask();
}

void RaraPakAvailabilityTask::onRetryResponse(Ref<RetryResponse> response)
{
    if (!response->retry)
        cancel();
}

void RaraPakAvailabilityTask::processNextTask()
{
    if (notifyAspect<"RaraPakAvailabilityTask.processNextTask">(this) || _disabled)
        return;
    ++_currentTaskIndex;
    dispatchProgress(double(_currentTaskIndex) / (_targetLevel->ordinal() + 1));
    if (_currentTaskIndex > _targetLevel->ordinal())
        completeOrLoadExternalPaks();
    else if (_currentTaskIndex == AvailabilityLevel::Disk->ordinal())
        downloadToDisk();
    else if (_currentTaskIndex == AvailabilityLevel::RAM->ordinal())
        loadToRAM();
    else
        uploadToGPU(_currentTaskIndex == AvailabilityLevel::GPU->ordinal());
}

void RaraPakAvailabilityTask::onStepProgress(Ref<ITask> step)
{
    dispatchProgress((_currentTaskIndex + step->getProgress()) / (_targetLevel->ordinal() + 1));
}

void RaraPakAvailabilityTask::fail(Text text)
{
    // A failed step tells everybody who waits for it, and one of those may have cancelled this request.
    if (_disabled)
        return;
    logger.error("{0}", text);
    RaraPakLibrary::endUsageBy(_id);
    leaveRetrySession();
    dispatchError(text);
}

// ---- Downloading to the disk ---------------------------------------------------------------------------------

void RaraPakAvailabilityTask::downloadToDisk()
{
    if (notifyAspect<"RaraPakAvailabilityTask.downloadToDisk">(this))
        return;
    auto pak = RaraPakLibrary::getLibrary(_pakName);
    if (pak && !pak->mediaState()->isBelow(RaraPakMediaState::AvailableToRAM)) {
        log("Pak's media already on disk, moving on");
        processNextTask();
        return;
    }
    if (_targetLevel != AvailabilityLevel::Disk) {
        log("targetLevel is higher than 'disk', moving on");
        processNextTask();
        return;
    }
    startOrJoin(kDisk);
}

Ref<ITask> RaraPakAvailabilityTask::createDownload()
{
    auto task = _helper->createMediaDownloadToDiskTask(_id, _pakName);
    // Forget the task before telling anybody else, even if this request no longer listens.
    auto end = [name = _pakName, ended = task.object()] { forget(*downloadMediaToDiskTasks(), name, ended); };
    task->getCompleteSignal()->addOnce(downloadMediaToDiskTasks(), end);
    task->getErrorSignal()->addOnce(downloadMediaToDiskTasks(), end);
    task->getProgressSignal()->add(this, &RaraPakAvailabilityTask::onStepProgress);
    return task;
}

void RaraPakAvailabilityTask::onMediaDownloaded()
{
    log("Pak's media now on disk, moving on");
    processNextTask();
}

void RaraPakAvailabilityTask::onMediaDownloadError(Text text)
{
    fail("Error on Downloading media to Disk for PAK: " + _pakName + " error: " + text);
}

// ---- Loading into memory -------------------------------------------------------------------------------------

// Lets the task remove itself from the running steps when it ends, before its listeners are told.
template <class T> static Ref<T> registered(Ref<T> task, Ref<RaraPakAvailabilityTask::Steps> steps)
{
    Function<void(Text)> end(steps, [steps, ended = task.object()](Text pakName) { forget(*steps, pakName, ended); });
    task->onCompleteSpecialCallback = end;
    task->onErrorSpecialCallback = end;
    return task;
}

void RaraPakAvailabilityTask::loadToRAM()
{
    if (notifyAspect<"RaraPakAvailabilityTask.loadToRAM">(this))
        return;
    if (RaraPakLibrary::getLibraryMediaState(_pakName) == RaraPakMediaState::InRAM) {
        log("Pak's media already in RAM, moving on");
        processNextTask();
        return;
    }
    if (auto running = as<PakRAMLoadTask>(ramTasks()->get(_pakName)))
        running->changeGreenThreadPriority(_greenThreadPriority);
    startOrJoin(kRam);
}

Ref<ITask> RaraPakAvailabilityTask::createRamTask()
{
    auto task = make<PakRAMLoadTask>(_pakName, _helper->createPakBytesLoadTask(_id), _id, _greenThreadPriority);
    task->getProgressSignal()->add(this, &RaraPakAvailabilityTask::onStepProgress);
    return registered(task, ramTasks());
}

void RaraPakAvailabilityTask::onMediaLoadedToRAM()
{
    if (notifyAspect<"RaraPakAvailabilityTask.onMediaLoadedToRAM">(this))
        return;
    log("Pak's media now in RAM, moving on");
    processNextTask();
}

void RaraPakAvailabilityTask::onMediaLoadToRAMError(Text text)
{
    if (!notifyAspect<"RaraPakAvailabilityTask.onMediaLoadToRAMError">(this, text))
        fail("Error on media loading to RAM for pak: " + _pakName + " error: " + text);
}

// ---- Uploading to the GPU ------------------------------------------------------------------------------------

// Checks every atlas, because a clip can upload some of them alone.
static bool isWholeInGpu(const Ref<RaraPak>& pak, bool skipLazyDefinitions)
{
    auto& atlases = pak->texturesAtlasDefinitions()->items();
    return pak->isInGpu() && std::ranges::all_of(atlases, [&](auto& atlas) {
        return atlas->isUploadedInGpu() || (atlas->lazy && skipLazyDefinitions);
    });
}

void RaraPakAvailabilityTask::uploadToGPU(bool skipLazyDefinitions)
{
    if (notifyAspect<"RaraPakAvailabilityTask.uploadToGPU">(this, skipLazyDefinitions))
        return;
    auto pak = RaraPakLibrary::getLibrary(_pakName);
    if (!pak) {
        // Don't throw an error here. It would reach those who wait for the same step, instead of those who wait for
        // this request.
        fail("RaraPak cannot be null while uploading to GPU " + _taskLog);
        return;
    }
    if (isWholeInGpu(pak, skipLazyDefinitions)) {
        log("Pak's media already in GPU, moving on");
        processNextTask();
        return;
    }
    log("Uploading to GPU ", skipLazyDefinitions ? "(Skipping Lazy)" : "(Force Lazy)");
    startOrJoin(kGpu);
}

Ref<ITask> RaraPakAvailabilityTask::createGpuTask()
{
    bool skipLazyDefinitions = _currentTaskIndex == AvailabilityLevel::GPU->ordinal();
    return registered(make<PakGPULoadTask>(_id, _pakName, skipLazyDefinitions, true), gpuTasks());
}

void RaraPakAvailabilityTask::onMediaLoadedToGPU()
{
    if (notifyAspect<"RaraPakAvailabilityTask.onMediaLoadedToGPU">(this))
        return;
    log("Pak's media now in GPU, moving on");
    processNextTask();
}

void RaraPakAvailabilityTask::onMediaLoadedToGPUError(Text text)
{
    if (!notifyAspect<"RaraPakAvailabilityTask.onMediaLoadedToGPUError">(this, text))
        fail("Error on media loading to GPU for pak: " + _pakName + " error: " + text);
}

// ---- Packages that the package refers to -----------------------------------------------------------------------

void RaraPakAvailabilityTask::completeOrLoadExternalPaks()
{
    if (notifyAspect<"RaraPakAvailabilityTask.completeOrLoadExternalPaks">(this))
        return;
    auto pak = RaraPakLibrary::getLibrary(_pakName);
    if (pak && pak->hasExternalMediaDefinitions())
        loadExternalPaks();
    else
        completeTask();
}

void RaraPakAvailabilityTask::loadExternalPaks()
{
    if (notifyAspect<"RaraPakAvailabilityTask.loadExternalPaks">(this))
        return;
    auto pak = RaraPakLibrary::getLibrary(_pakName);
    _externalPaksTasks = make<TaskSequence>("externalPaksTasks-" + _pakName);
    for (Text name : pak->getExternalDefinitionPaks()) {
        if (name.isEmpty() || name == _pakName || _askedFor->contains(name))
            continue;
        log("Loading external pak - ", name);
        RaraPakLibrary::markExternalPakUsage(name, _id);
        // An embedded package can refer to others that aren't embedded.
        auto helper = is<EmbeddedRaraPakAvailabilityHelper>(_helper) ? defaultHelper : _helper;
        if (name.startsWith(
                EmbeddedRaraPakDefinition::registeredName(_pakName, EmbeddedRaraPakDefinition::kPrefix).view()))
            helper = make<EmbeddedRaraPakAvailabilityHelper>(pak, name);
        auto request = make<RaraPakAvailabilityTask>(name, _targetLevel, helper);
        request->_askedFor = _askedFor->copy();
        request->_askedFor->push(_pakName);
        request->getCompleteSignal()->addOnce(this, [this, name] { log("External pak load successfully - ", name); });
        _externalPaksTasks->appendTask(request);
    }
    auto onError = [this](Text text) {
        _externalPaksTasks = nullptr;
        fail(text);
    };
    _externalPaksTasks->getErrorSignal()->addOnce(this, onError);
    _externalPaksTasks->getCompleteSignal()->addOnce(this, &RaraPakAvailabilityTask::onExternalPaksLoaded);
    _externalPaksTasks->execute();
}

void RaraPakAvailabilityTask::onExternalPaksLoaded()
{
    log("All external paks loaded!");
    auto requests = std::exchange(_externalPaksTasks, nullptr)->getTasks();
    if (_targetLevel != AvailabilityLevel::Disk)
        for (auto request : requests)
            RaraPakLibrary::markExternalPakUsage(as<RaraPakAvailabilityTask>(request)->_pakName, _pakName);
    completeTask();
}

// ---- Completion ----------------------------------------------------------------------------------------------

void RaraPakAvailabilityTask::completeTask()
{
    if (notifyAspect<"RaraPakAvailabilityTask.completeTask">(this))
        return;
    _disabled = true;
    if (_askedFor->isEmpty() && _targetLevel != AvailabilityLevel::Disk)
        RaraPakLibrary::markWanted(_pakName);
    RaraPakLibrary::endUsageBy(_id);
    int duration = CoreUtils::getTimer2() - _startTime;
    log("Task completed! duration=", duration, "(pakName=", _pakName, ")");
    logger.debug("Task full log: {0}", _taskLog);
    logger.info("{0}", JsonLogger::format("RaraPak Loaded", {"pakName", _pakName, "duration", duration, "id", _id}));
    leaveRetrySession();
    dispatchComplete();
}

void RaraPakAvailabilityTask::cancel()
{
    if (_disabled)
        return;
    _disabled = true;
    log("Cancel called");
    for (auto* step : {&kGpu, &kRam, &kDisk})
        leave(*step);
    if (_externalPaksTasks)
        _externalPaksTasks->cancel();
    RaraPakLibrary::endUsageBy(_id);
    logger.debug("Canceled Task : {0}", _taskLog);
    leaveRetrySession();
}

void RaraPakAvailabilityTask::leaveRetrySession()
{
    if (retryId() == 0)
        return;
    automaticSessions()->remove(retryId());
    RetryManager::unregisterFromSession(retryId(), {this, &RaraPakAvailabilityTask::onRetryResponse});
}

void RaraPakAvailabilityTask::destroy()
{
    log("Destroy called");
    leaveRetrySession();
    AbstractTask::destroy();
}
