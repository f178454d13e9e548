/*
 * Reads the records of a package in slices spread over several frames, so that a large package
 * doesn't hold up the loop. Each run() continues where the last one stopped: it first works on the
 * frames of a half-read clip, then takes further records until the time of the frame is used up.
 * Records and clip frames come from one stream, so a clip must be completed before the next record
 * is read. At the end the reader removes itself from GreenThreadManager and hands over the
 * records, or reports the error.
 */
#include "starpak/definition/RaraPakAsyncReader.h"

#include "common/utils/AspectHooks.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "platform/loop/Loop.h"
#include "starpak/definition/RaraPakInputStream.h"

static constinit Log logger(RaraPakAsyncReader::record);

// The stream must stand right before the record count, which is read here.
RaraPakAsyncReader::RaraPakAsyncReader(Ref<RaraPakAsyncReadConfig> config, Ref<RaraPakInputStream> stream,
    Function<void(Ref<List<Ref<IRaraPakMediaDefinition>>>)> completed)
    : _config(config), _priority(config->priority), _originalPriority(config->priority), _stream(stream),
      _completed(completed), _recordCount(stream->readCount(4)), _dateCreated(Clock::the().milliseconds())
{
}

void RaraPakAsyncReader::setPriority(Ref<GreenThreadPriority> priority)
{
    _originalPriority = std::exchange(_priority, priority);
}

void RaraPakAsyncReader::run()
{
    countFrames();
    try {
        readSlice();
    } catch (const std::exception& error) {
        // Lets the next tasks run.
        GreenThreadManager::instance()->removeTask(this);
        // An error thrown by the completed callback also ends up here, because finish() runs
        // inside the try block.
        auto config = _config;
        release();
        if (!config->onAsyncReadFailed)
            throw;
        config->onAsyncReadFailed(Error::from(error));
    }
}

void RaraPakAsyncReader::readSlice()
{
    while (_recordsRead < _recordCount) {
        if (workOnClip())
            return;
        // A record that yields no definition still counts as read, but isn't stored.
        auto definition = _stream->readRecord<IRaraPakMediaDefinition>(true);
        ++_recordsRead;
        if (definition)
            _records->push(definition);
        if (auto clip = as<RaraClipDefinition>(definition); clip && clip->asyncReadData) {
            _clip = clip;
            _frameReader = make<RaraClipFrameReader>(_stream, clip);
        }
        if (workOnClip() || isTimeUp())
            return;
    }
    // Reached when the last record was read in this slice or an earlier one. Its clip may still
    // have frames left.
    if (!workOnClip())
        finish();
}

bool RaraPakAsyncReader::workOnClip()
{
    // The time is checked only after a bulk, so even a late slice makes some progress.
    while (_frameReader) {
        _frameReader->processBulk(BULK_SIZE);
        if (_frameReader->isCompleted()) {
            _clip->readPart3(_stream);
            auto record = std::exchange(_clip->asyncReadData, nullptr);
            _stream->finalizeStreamRead(record->bytesAvailableOnStart, record->tagLength);
            _clip = nullptr;
            _frameReader = nullptr;
        }
        if (isTimeUp())
            return true;
    }
    return false;
}

bool RaraPakAsyncReader::isTimeUp()
{
    int now = Clock::the().milliseconds();
    // Measured from the start of the frame, so time spent before this slice counts too.
    int elapsed = now - Loop::the().frameStart();
    if (elapsed < MAX_LOOP_TIME)
        return false;
    Text clip = _frameReader ? Text("(clip-frame: ") + _frameReader->index() + "/" + _frameReader->numTags() + ")" : "";
    logger.info("{0} - frame: {1} - stopped reading pak at definition {2}/{3} {4} , threadTime: {5}, frameRunTime: {6}",
        id(), Loop::the().frameNumber(), _recordsRead, _recordCount, clip, now - _sliceStart, elapsed);
    return true;
}

void RaraPakAsyncReader::countFrames()
{
    _sliceStart = Clock::the().milliseconds();
    int frame = Loop::the().frameNumber();
    if (_frameCount++ == 0) {
        _dateStarted = _sliceStart;
    } else if (frame - _lastFrame >= 2) {
        // With runs in frames 10 and 13, two frames were waited, in one wait.
        _framesWaited += frame - _lastFrame - 1;
        ++_waitCount;
    }
    _lastFrame = frame;
}

void RaraPakAsyncReader::finish()
{
    logger.info("{0} - frame: {1} - done", id(), Loop::the().frameNumber());
    GreenThreadManager::instance()->removeTask(this);
    // Copied because release() clears both fields before the callback is called.
    auto completed = _completed;
    auto records = _records;
    release();
    completed(records);
    notifyAspect<"RaraPakAsyncReader.completed">(
        named("id", id(), "priority", _priority->name(), "originalPriority", _originalPriority->name(), "dateCreated",
            _dateCreated, "dateStarted", _dateStarted, "dateCompleted", Clock::the().milliseconds(), "frameCount",
            _frameCount, "framesWaited", _framesWaited, "waitCount", _waitCount));
}

void RaraPakAsyncReader::release()
{
    _stream = nullptr;
    _completed = nullptr;
    _records = nullptr;
    _clip = nullptr;
    _frameReader = nullptr;
}
