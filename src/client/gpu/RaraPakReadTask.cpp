/*
 * Turns the bytes of a package file into a registered library or, if a library of that name is
 * registered already, copies fresh binary definitions into it. Both paths run inside attempt,
 * which turns an exception into the error of the task and a result of true into its completion.
 * With a priority, reading ends in a later callback that goes through attempt again. The bytes are
 * given away when reading starts, so a task can't read them twice.
 */
#include "gpu/RaraPakReadTask.h"

#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationExecution.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPakAsyncReader.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(RaraPakReadTask::record);

constexpr int kOldestVersionInUse = 6;

RaraPakReadTask::RaraPakReadTask(
    Text pakName, Text id, Ref<Bytes> byteArray, Ref<GreenThreadPriority> greenThreadPriority)
    : _pakName(pakName), _id(id), _byteArray(byteArray), _greenThreadPriority(greenThreadPriority)
{
}

template <class F> void RaraPakReadTask::attempt(F&& work)
{
    try {
        if (!work())
            return;
    } catch (const std::exception& error) {
        fail(Error::from(error));
        return;
    }
    // Outside the try block, so an exception thrown from here isn't reported as a failure to load
    // the package.
    dispatchComplete();
}

void RaraPakReadTask::fail(const Error& error)
{
    logger.error("Error loading RaraPak: {0} {1}", _pakName, error.stackText());
    dispatchError("Error loading RaraPak: " + _pakName);
}

void RaraPakReadTask::executeImpl(Ref<ExecutionContext>)
{
    _startTime = CoreUtils::getTimer2();
    if (RaraPakLibrary::containsLibrary(_pakName))
        attempt([this] { return loadPakBinaryDefinitions(); });
    else
        readPak();
}

void RaraPakReadTask::readPak()
{
    logger.debug("Building and registering RaraPak: {0}", _pakName);
    attempt([this] {
        auto bytes = std::exchange(_byteArray, nullptr);
        if (!_greenThreadPriority) {
            registerPak(RaraPak::readPak(bytes, PakReadLevel::Full));
            return true;
        }
        // Called when the reading over several frames is done, outside the attempt that started
        // it, so it needs one of its own to catch errors and complete the task.
        auto onRead = [this](Ref<RaraPak> pak) {
            // After a restart, the library belongs to the new run of the application.
            if (!ApplicationExecution::isTaskOutdated(this))
                attempt([&] {
                    registerPak(pak);
                    return true;
                });
        };
        RaraPak::readPak(bytes, PakReadLevel::Full,
            make<RaraPakAsyncReadConfig>(_pakName, _greenThreadPriority, Function<void(Ref<RaraPak>)>(this, onRead),
                Function<void(Error)>(this, &RaraPakReadTask::fail)));
        return false;
    });
}

void RaraPakReadTask::registerPak(Ref<RaraPak> pak)
{
    // registerLibrary gets only the package, so the name must be set before.
    pak->setName(_pakName);
    pak->init();
    int duration = CoreUtils::getTimer2() - _startTime;
    // Shared by all tasks: after reads of 30 ms and 50 ms, the log shows t=80, c=2.
    _totalTime += duration;
    ++_count;
    logger.info("RaraPak definition decoded {0} in {1} ms   (t={2}, c={3}) #definition - {1}", _pakName, duration,
        _totalTime, _count);
    logger.info("{0}",
        JsonLogger::format(
            "RaraPak definition decoded", {"name", _pakName, "duration", duration, "readTime", duration, "id", _id}));
    // With x at 5 the notice appears and the package is still registered; with 6 there is no
    // notice.
    if (pak->version()->x < kOldestVersionInUse)
        NativeStageMessage::showNotification("PAK version below 6.0.0 --- " + pak->shortName());
    RaraPakLibrary::registerLibrary(pak);
}

bool RaraPakReadTask::loadPakBinaryDefinitions()
{
    // If the hook returns true, the bytes stay untouched and attempt dispatches no completion.
    if (notifyAspect<"PakRAMLoadTask.loadPakBinaryDefinitions">(this))
        return false;
    logger.debug("Reading only PAK binary definitions: {0}", _pakName);
    auto binaries = RaraPak::readBinaryDefinitions(std::exchange(_byteArray, nullptr));
    int duration = CoreUtils::getTimer2() - _startTime;
    _totalBinariesTime += duration;
    ++_binariesCount;
    logger.debug("RaraPak binaries loaded {0} in {1} ms   (t={2}, c={3}) #binaries - {1}", _pakName, duration,
        _totalBinariesTime, _binariesCount);
    RaraPakLibrary::getLibrary(_pakName)->copyBinaryDefinitionsData(binaries);
    // True from this hook also holds back the completion, but the data is already copied.
    return !notifyAspect<"PakRAMLoadTask.loadPakBinaryDefinitions.after">(this);
}
