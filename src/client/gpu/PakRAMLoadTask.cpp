/*
 * Brings a package into memory in a chain of steps, each started when the one before has
 * completed: load the bytes of the file, read them, then load the sounds and decode the PNG
 * pictures. Errors of the steps end in `fail`, except that a broken sound is only logged, and an
 * outdated task stops without a signal. The last step releases the media if nobody waits any more.
 * Otherwise it makes sure that the package is registered, marks it as being in RAM and reports
 * completion.
 */
#include "gpu/PakRAMLoadTask.h"

#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/GreenThreadManager.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationExecution.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "gpu/IRaraPakBytesLoadTask.h"
#include "gpu/LoadBitmapDataBytesTask.h"
#include "gpu/RaraPakReadTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPakMediaState.h"
#include "starpak/definition/images/CtexType.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "starpak/definition/sound/IRaraPakSound.h"
#include "starpak/utils/RaraPakUtils.h"

static constinit Log logger(PakRAMLoadTask::record);

PakRAMLoadTask::PakRAMLoadTask(Text pakName, Ref<IRaraPakBytesLoadTask> loadBytesTaskFactory, Text id,
    Ref<GreenThreadPriority> greenThreadPriority)
{
    // A hook that takes over here replaces the whole constructor body, so the fields below keep
    // their defaults.
    if (notifyAspect<"PakRAMLoadTask.PakRAMLoadTask">(this))
        return;
    _pakName = pakName;
    _loadBytesTask = loadBytesTaskFactory;
    _id = id;
    _greenThreadPriority = greenThreadPriority;
    notifyAspect<"PakRAMLoadTask.PakRAMLoadTask.after">(this);
}

void PakRAMLoadTask::setRetryId(int id)
{
    AbstractTask::setRetryId(id);
    // The task that loads the bytes needs the id too, but it is released once its bytes are handed
    // to the reader or loading fails. After that, only this task keeps the id.
    if (_loadBytesTask)
        _loadBytesTask->setRetryId(id);
}

void PakRAMLoadTask::fail(Text text)
{
    _loadBytesTask = nullptr;
    // `RaraPakAvailabilityTask` removes the task from its running steps here. One of its requests
    // may start the step again as soon as it hears of the error, and must not find this task then.
    if (onErrorSpecialCallback)
        onErrorSpecialCallback(_pakName);
    dispatchError(text);
}

// ---- Loading the bytes ---------------------------------------------------------------------------------------

void PakRAMLoadTask::executeImpl(Ref<ExecutionContext>) { performLoadBytesTask(); }

void PakRAMLoadTask::performLoadBytesTask()
{
    if (notifyAspect<"PakRAMLoadTask.performLoadBytesTask">(this))
        return;
    ++_attempt;
    logger.debug("Loading pak to RAM: {0} (#{1})", _pakName, _attempt);
    logger.info("{0}", JsonLogger::format("Loading pak to RAM", {"name", _pakName, "attempt", _attempt, "id", _id}));
    _startTime = CoreUtils::getTimer2();
    // The package may not be registered yet, and then there is no state to set.
    if (auto pak = RaraPakLibrary::getLibrary(_pakName))
        pak->setMediaState(RaraPakMediaState::LoadingToRAM);

    _loadBytesTask->setPakName(_pakName);
    // Add the listeners before executing the task, because it may complete during the call if the
    // bytes are already at hand.
    _loadBytesTask->getCompleteSignal()->addOnce(this, &PakRAMLoadTask::onPakBytesLoaded);
    // The bytes make up the first three quarters of the progress, so a half-loaded file gives 0.75
    // * 0.5 = 0.375. The later steps report no progress here.
    _loadBytesTask->getProgressSignal()->add(
        this, [this](Ref<ITask> task) { dispatchProgress(0.75 * task->getProgress()); });
    _loadBytesTask->getErrorSignal()->addOnce(this, &PakRAMLoadTask::fail);
    try {
        _loadBytesTask->execute();
    } catch (...) {
        // Release the task, because it holds this one as its listener.
        _loadBytesTask = nullptr;
        throw;
    }
    notifyAspect<"PakRAMLoadTask.performLoadBytesTask.after">(this);
}

void PakRAMLoadTask::onPakBytesLoaded()
{
    if (notifyAspect<"PakRAMLoadTask.onPakBytesLoaded">(this))
        return;
    if (ApplicationExecution::isTaskOutdated(this)) {
        // Release the task, because it holds this one as its listener.
        _loadBytesTask = nullptr;
        return;
    }
    _bytesLoadedTime = CoreUtils::getTimer2();
    readRaraPak();
}

void PakRAMLoadTask::readRaraPak()
{
    if (notifyAspect<"PakRAMLoadTask.readRaraPak">(this))
        return;
    auto readTask = make<RaraPakReadTask>(_pakName, _id, _loadBytesTask->byteArray(), _greenThreadPriority);
    // Release the task now, so that the bytes are freed as soon as they have been read.
    _loadBytesTask = nullptr;
    readTask->getCompleteSignal()->addOnce(this, &PakRAMLoadTask::loadBinaryDataToMediaObjects);
    readTask->getErrorSignal()->addOnce(this, &PakRAMLoadTask::fail);
    if (!notifyAspect<"PakRAMLoadTask.readRaraPak">(this, readTask))
        readTask->execute();
}

void PakRAMLoadTask::changeGreenThreadPriority(Ref<GreenThreadPriority> priority)
{
    // Only a strictly higher ordering counts: going from 1 to 2 is a change, going from 2 to 2 or
    // to 1 isn't.
    if (!_greenThreadPriority || !priority || priority->ordering() <= _greenThreadPriority->ordering())
        return;
    logger.info("Changing GreenThreadPriority of pak: {0} from {1} to {2}", _pakName, _greenThreadPriority->name(),
        priority->name());
    // The stored value serves a read task that is still to be created, and the call below is for a
    // thread already running under the name of the package.
    _greenThreadPriority = priority;
    GreenThreadManager::instance()->changeThreadPriority(_pakName, priority);
}

// ---- Sounds and pictures --------------------------------------------------------------------------------------

void PakRAMLoadTask::loadBinaryDataToMediaObjects()
{
    if (notifyAspect<"PakRAMLoadTask.loadBinaryDataToMediaObjects">(this) || ApplicationExecution::isTaskOutdated(this))
        return;
    // Keep the package itself from here on, so that the last step can register it again if it is
    // removed from the library while the pictures are decoded.
    _pak = RaraPakLibrary::getLibrary(_pakName);
    if (!_pak) {
        fail(_pakName + " was unregistered while it was loaded");
        return;
    }
    loadSounds(*_pak);
    loadPictures(*_pak);
}

// Loads the sounds one after another during this call. Sounds that fail are left out of the time
// and the count, which are shared by all packages.
void PakRAMLoadTask::loadSounds(RaraPak& pak) const
{
    for (auto sound : pak.sounds()) {
        int start = CoreUtils::getTimer2();
        try {
            sound->loadFromBytes(true);
        } catch (const std::exception& error) {
            // Show the package anyway, even if one of its sounds can't be played.
            logger.error("Sound '{0}' of {1}: {2}", sound->linkageName(), _pakName, Error::from(error).stackText());
            continue;
        }
        int duration = CoreUtils::getTimer2() - start;
        _totalSoundTime += duration;
        ++_soundCount;
        logger.debug("Loaded Sound '{0}' - duration: {1} ms   (total={2}, count={3})", sound->linkageName(), duration,
            _totalSoundTime, _soundCount);
    }
}

void PakRAMLoadTask::loadPictures(RaraPak& pak)
{
    auto pictures =
        make<TaskRace>("PNG Textures > BitmapData load > pak: " + _pakName, RaraPakUtils::CONCURRENT_BITMAP_LOAD);
    // Every part of a PNG atlas gets its own task, so an atlas with two parts adds two. The `true`
    // lets each part drop its encoded bytes once it has the bitmap, so that memory doesn't hold
    // both.
    for (auto atlas : pak.texturesAtlasDefinitions())
        if (atlas->imageFormat == TextureAtlasImageFormat::PNG)
            for (auto part : atlas->textureAtlasDatas)
                pictures->appendTask(make<LoadBitmapDataBytesTask>(_id, part, true, part->fullName));
    pictures->getCompleteSignal()->addOnce(this, &PakRAMLoadTask::onMediaLoaded);
    pictures->getErrorSignal()->addOnce(this, &PakRAMLoadTask::fail);
    pictures->execute();
}

void PakRAMLoadTask::onMediaLoaded()
{
    // Do this before looking at the listeners. A request that arrives later then starts a new task
    // instead of joining one that is about to release its media.
    if (onCompleteSpecialCallback)
        onCompleteSpecialCallback(_pakName);
    // Cancelled requests have removed their listeners, so a count of 0 means that nobody is
    // waiting. No signal is dispatched in that case.
    if (getCompleteSignal()->listenerCount() == 0 || ApplicationExecution::isTaskOutdated(this)) {
        release();
        return;
    }
    // It may have been unregistered meanwhile, for example because the player left a room. Those who wait for it now
    // need it again.
    if (!RaraPakLibrary::containsLibrary(_pakName))
        turn([this] { RaraPakLibrary::registerLibrary(_pak); });
    // Set the state before dispatching, because waiting requests go straight on to the GPU upload,
    // which fails if it ends and the package isn't in RAM.
    _pak->setMediaState(RaraPakMediaState::InRAM);
    // If the bytes arrived 400 ms after the start and the pictures are ready after 1000 ms, the
    // log shows a time of 1000 and 600 since the bytes were loaded.
    int now = CoreUtils::getTimer2();
    _totalDuration += now - _startTime;
    ++_count;
    logger.debug(
        "Pak is now completely in RAM - {0}, time: {1} ,timePassedSinceBytesLoaded: {2}   (total={3}, count={4})",
        _pakName, now - _startTime, now - _bytesLoadedTime, _totalDuration, _count);
    dispatchComplete();
}

void PakRAMLoadTask::release()
{
    logger.debug("! No listeners for this binaries task, disposing all media ! pak:{0}", _pakName);
    // Only the media are dropped; the package isn't removed from the library here.
    _pak->disposeAllTexturesFromRAM();
    for (auto sound : _pak->sounds())
        sound->disposeSound();
    // Set this last, when the media are gone. Later requests then skip the download to disk, but
    // load the package into RAM again.
    _pak->setMediaState(RaraPakMediaState::AvailableToRAM);
}
