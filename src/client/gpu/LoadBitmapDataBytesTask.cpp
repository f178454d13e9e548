/*
 * Decodes the bytes of one picture asynchronously and lets the object that needs the bitmap check
 * it. A rejected bitmap is decoded again from the same bytes for a limited number of rounds, while
 * missing bytes or a decoder error end the task at once. On success the bitmap is stored, the
 * bytes are cleared if requested, and completion is reported last.
 */
#include "gpu/LoadBitmapDataBytesTask.h"

#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/ApplicationExecution.h"
#include "common/graphics/IBytesLoadedBitmapData.h"
#include "common/utils/ColorKeys.h"
#include "platform/log/Log.h"
#include "starpak/utils/NativeStageMessage.h"

static constinit Log logger(LoadBitmapDataBytesTask::record);

// Retries come on top of the first attempt: a rejection in attempts 1 to 3 starts another round,
// and one in attempt 4 fails the task.
constexpr int kMostRetries = 3;

LoadBitmapDataBytesTask::LoadBitmapDataBytesTask(
    Text id, Ref<IBytesLoadedBitmapData> data, bool clearBytesOnSuccess, Text name)
    : _id(id), _data(data), _clearBytesOnSuccess(clearBytesOnSuccess), _name(name)
{
}

void LoadBitmapDataBytesTask::executeImpl(Ref<ExecutionContext>)
{
    _startTime = CoreUtils::getTimer2();
    decode();
}

void LoadBitmapDataBytesTask::decode()
{
    ++_attempt;
    auto bytes = _data->byteArray();
    if (!bytes) {
        onFailed("the picture has no bytes");
        return;
    }
    auto onEnd = [this](Ref<Bitmap> bitmap, Text error) {
        // Drop the result without a signal if the task became outdated while the decoder ran.
        if (ApplicationExecution::isTaskOutdated(this))
            return;
        if (bitmap)
            onDecoded(bitmap);
        else
            onFailed(error);
    };
    Bitmap::decodeForGpuLater(bytes, {this, onEnd});
}

void LoadBitmapDataBytesTask::onDecoded(Ref<Bitmap> bitmap)
{
    if (!_data->validate(bitmap)) {
        logger.debug("Invalid BitmapData On attempt #{0}", _attempt);
        NativeStageMessage::showNotification("Invalid Bitmap " + _name + "  (#" + _attempt + ")", ColorKeys::blue);
        if (_attempt <= kMostRetries) {
            logger.debug("Invalid BitmapData - going for another round");
            decode();
        } else {
            onFailed("the picture was decoded wrongly");
        }
        return;
    }
    use(bitmap);
}

void LoadBitmapDataBytesTask::onFailed(Text reason)
{
    logger.error("Error occurred {0}", reason);
    // Don't retry, because the same bytes would fail again.
    dispatchError(_name + ": " + reason);
}

void LoadBitmapDataBytesTask::use(Ref<Bitmap> bitmap)
{
    if (_attempt >= 2)
        logger.error("BitmapData Loaded successfully in attempt #{0}", _attempt);
    // Take the length before the bytes are cleared, because the log entry below needs it.
    int length = _data->byteArray() ? _data->byteArray()->size() : 0;
    _data->setBitmapData(bitmap);
    if (_clearBytesOnSuccess)
        _data->clearByteArray();
    int duration = CoreUtils::getTimer2() - _startTime;
    _totalTime += duration;
    ++_count;
    logger.debug("BitmapData loaded from bytes for {0}, time:{1} , (total={2}, count={3}) #BitmapDataLoad - {1}", _name,
        duration, _totalTime, _count);
    logger.info("{0}",
        JsonLogger::format("BitmapData loaded", {"name", _name, "duration", duration, "length", length, "id", _id}));
    // Let go of the object before the listeners run, so that a finished task doesn't keep it
    // alive.
    _data = nullptr;
    dispatchComplete();
}
