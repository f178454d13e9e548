/*
 * Turns the atlas parts of a registered package into GPU textures, with one upload task for each
 * part. Asynchronous uploads go through a queue shared by all packages and are counted down, while
 * synchronous ones run in a loop that stops at the first error. Both ways lead to `finish`, which
 * looks at the listeners, the media state and the collected errors to decide whether to attach the
 * textures, start over, fail or give up. The textures stay with the upload tasks until `updatePak`
 * hands them over, so the other outcomes in `finish` dispose them.
 */
#include "gpu/PakGPULoadTask.h"

#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationExecution.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/AspectHooks.h"
#include "gpu/GpuMemoryEstimationManager.h"
#include "gpu/TextureAtlasGpuUploadTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"

static constinit Log logger(PakGPULoadTask::record);

// All packages share this queue, so that only one upload runs at a time.
static Ref<TaskExecutionQueue> uploads()
{
    // Allocated once and never deleted, so the queue outlives the destruction of other static
    // objects at exit.
    static auto& queue = *new Ref(make<TaskExecutionQueue>("Gpu Upload Queue", 1));
    return queue;
}

PakGPULoadTask::PakGPULoadTask(Text id, Text pakName, bool skipLazyDefinitions, bool async, Text atlasName)
    : _id(id), _pakName(pakName), _skipLazyDefinitions(skipLazyDefinitions && atlasName.isNull()), _async(async),
      _atlasName(atlasName)
{
}

void PakGPULoadTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"PakGPULoadTask.executeImpl">(this))
        return;
    logger.debug("Uploading pak textures to GPU {0}: {1}", _async ? "(async)" : "(sync)", _pakName);
    _pak = RaraPakLibrary::getLibrary(_pakName);
    if (!_pak) {
        fail(_pakName + " is not registered");
        return;
    }
    _tasks = createTaskList(*_pak);
    if (_tasks->isEmpty()) {
        logger.debug("No Textures to Load (either all lazy or no textures) {0}", _pakName);
        // Atlases that are already in the GPU aren't in the list either, so an empty list means
        // that nothing is left to do, and the task succeeds at once.
        if (onCompleteSpecialCallback)
            onCompleteSpecialCallback(_pakName);
        dispatchComplete();
        return;
    }
    _startTime = CoreUtils::getTimer2();
    if (_async)
        uploadLater();
    else
        uploadNow();
    notifyAspect<"PakGPULoadTask.executeImpl.after">(this);
}

Ref<PakGPULoadTask::Uploads> PakGPULoadTask::createTaskList(RaraPak& pak)
{
    // A hook can supply its own list instead of the one built below.
    if (auto replaced =
            notifyAspect<"PakGPULoadTask.createTaskList", Ref<Uploads>>(this, pak.texturesAtlasDefinitions()))
        return *replaced;
    auto tasks = make<Uploads>();
    for (auto atlas : pak.texturesAtlasDefinitions()) {
        // Without a name, an atlas is left out only if it is lazy and lazy ones are skipped. With
        // a name, only an equal name counts.
        bool isWanted = _atlasName.isNull() ? !(atlas->lazy && _skipLazyDefinitions) : atlas->name == _atlasName;
        if (!isWanted || atlas->isUploadedInGpu())
            continue;
        for (auto part : atlas->textureAtlasDatas)
            tasks->push(make<TextureAtlasGpuUploadTask>(_id, part, _async));
    }
    return tasks;
}

void PakGPULoadTask::uploadLater()
{
    // Set the count and add all listeners before the first task is queued, in case one ends while
    // others are still being added.
    _unfinished = _tasks->size();
    _wasReleased = false;
    // Any change of the media state sets `_wasReleased`. The flag is evaluated in `finish`, after
    // all uploads have ended.
    _pak->mediaStateChanged()->add(this, &PakGPULoadTask::onMediaStateChanged);
    auto onError = [this](Text text) {
        // Record the error before counting the end, because the last end evaluates `_errors`.
        onUploadError(text);
        onUploadEnded();
    };
    for (auto task : _tasks) {
        task->getErrorSignal()->addOnce(this, onError);
        task->getCompleteSignal()->addOnce(this, &PakGPULoadTask::onUploadEnded);
    }
    for (auto task : _tasks)
        uploads()->enqueueTask(task, task->isAsync() ? 0 : 1000);
}

void PakGPULoadTask::onUploadEnded()
{
    // Failed uploads count too. With three parts the count goes from 3 to 2 and 1, and the third
    // end brings it to 0 and continues.
    if (--_unfinished > 0)
        return;
    try {
        onAllUploadTaskCompleted();
        notifyAspect<"PakGPULoadTask.after_all">(this);
    } catch (const std::exception& error) {
        // Don't throw, because the queue must still be told that the upload has ended. All other packages wait for
        // that.
        reportUncaught(error);
    }
}

void PakGPULoadTask::uploadNow()
{
    for (auto task : _tasks) {
        task->getErrorSignal()->addOnce(this, &PakGPULoadTask::onUploadError);
        task->execute();
        // One failed part makes the whole upload fail, so the remaining parts aren't started.
        if (!_errors.isNull())
            break;
    }
    onAllUploadTaskCompleted();
}

void PakGPULoadTask::onAllUploadTaskCompleted()
{
    if (notifyAspect<"PakGPULoadTask.onAllUploadTaskCompleted">(this))
        return;
    // Stop listening before `finish`, because that may start a second round, which adds the
    // listener again.
    _pak->mediaStateChanged()->remove(this, &PakGPULoadTask::onMediaStateChanged);
    finish();
}

void PakGPULoadTask::finish()
{
    // Release the tasks afterwards, because they hold this one as their listener.
    auto tasks = std::exchange(_tasks, nullptr);
    // Only an asynchronous upload can be abandoned; a synchronous one is kept even if nobody
    // listens.
    bool isAbandoned = _async && getCompleteSignal()->listenerCount() == 0;
    if (isAbandoned || ApplicationExecution::isTaskOutdated(this)) {
        if (onCompleteSpecialCallback)
            onCompleteSpecialCallback(_pakName);
        logger.info("! No listeners for this GPU *Async* Upload task, disposing all media ! including from RAM ! - {0}",
            _pakName);
        disposeAllUploadedData(tasks);
        return;
    }
    bool isInRam = RaraPakLibrary::getLibraryMediaState(_pakName) == RaraPakMediaState::InRAM;
    // The textures were made from pictures that have since been replaced. Discard them together
    // with the errors of this round, and start again with a new lookup of the package and a new
    // task list.
    if (_wasReleased && isInRam) {
        logger.info("{0} was released and loaded again while it was uploaded, uploading it again", _pakName);
        disposeAllUploadedData(tasks);
        _errors = nullptr;
        executeImpl(nullptr);
        return;
    }
    // A package that has left RAM and hasn't come back can't be completed. Adding an error text
    // sends it through the same cleanup as a failed upload.
    if (_errors.isNull() && !isInRam)
        onUploadError(_pakName + " was released while it was uploaded");
    if (!_errors.isNull()) {
        disposeAllUploadedData(tasks);
        // If the package is in the GPU, others have uploaded it, and clips may be using it.
        if (!_pak->isInGpu())
            _pak->disposeAllMediaFromGpuAndRam();
        fail(_errors);
        return;
    }
    if (onCompleteSpecialCallback)
        onCompleteSpecialCallback(_pakName);
    logger.debug("All upload tasks completed, updating PAK with data {0}", _pakName);
    updatePak(tasks);
    logSuccess();
    dispatchComplete();
}

void PakGPULoadTask::updatePak(Ref<Uploads> tasks)
{
    for (auto task : tasks) {
        if (!task->texture())
            continue;
        logger.debug("Updating swd with texture {0}", task->name());
        auto part = task->textureAtlasData();
        // A clip may have uploaded the atlas meanwhile.
        if (part->isInGPU()) {
            task->texture()->dispose();
            continue;
        }
        // Count a texture only after the duplicate check above, so that disposed ones don't enter
        // the estimate. A part with a bitmap counts as a picture, one without as a compressed
        // texture.
        if (!notifyAspect<"PakGPULoadTask.updateGpuMemoryUsage">(this)) {
            if (part->bitmapData())
                GpuMemoryEstimationManager::incPngMemBytes(part->memorySize());
            else
                GpuMemoryEstimationManager::incCtexMemBytes(part->memorySize());
        }
        // Attach the atlas before dispatching the signal, so that the listeners find it.
        part->textureAtlas = make<TextureAtlas>(task->texture(), part->xml);
        part->uploadedToGpu()->dispatchInTurns(part);
    }
}

void PakGPULoadTask::logSuccess() const
{
    // After a second round this covers only that round, because `executeImpl` sets the start time
    // again. The totals are shared by all packages: 300 ms with a count of 3 means 100 ms on
    // average.
    int duration = CoreUtils::getTimer2() - _startTime;
    _totalDuration += duration;
    ++_count;
    logger.debug("PAK in GPU{0}) Uploaded to GPU {1} time:{2}   (total={3}, count={4})   #gpuUpload - {2}",
        _skipLazyDefinitions ? "lazy skipped" : "lazy forced", _pakName, duration, _totalDuration, _count);
    logger.info("{0}", JsonLogger::format("PAK uploaded to GPU", {"name", _pakName, "duration", duration, "id", _id}));
}

void PakGPULoadTask::disposeAllUploadedData(Ref<Uploads> tasks)
{
    if (notifyAspect<"PakGPULoadTask.disposeAllUploadedData">(this))
        return;
    for (auto task : tasks)
        if (task->texture()) {
            logger.debug("Disposing 'just loaded' texture of: {0}", task->name());
            task->texture()->dispose();
        }
}

void PakGPULoadTask::fail(Text text)
{
    // Call this first, so that a listener that requests the package again because of the error
    // doesn't join this failed task.
    if (onErrorSpecialCallback)
        onErrorSpecialCallback(_pakName);
    dispatchError(text);
}
