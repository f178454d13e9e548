/*
 * Loads a picture over HTTP, decodes it and completes, whether that worked or not. A try runs from
 * startTry() through onLoaded() to onDecoded(), and may leave that path through onFailed() or
 * onTimeout(). Only a timeout leads to another try; an error ends the task at once. _loader stands
 * for the current try, which is how a late result of an earlier one is recognised. Every run that
 * isn't cancelled ends in finish().
 */
#include "common/loaders/GenericImageLoader.h"

#include "common/utils/TimeoutHelper.h"
#include "common/utils/UrlUtils.h"
#include "platform/clock/Clock.h"
#include "platform/display/Bitmap.h"
#include "platform/http/Http.h"
#include "platform/log/Log.h"

static constinit Log logger(GenericImageLoader::record);

// This is more than any player's picture needs, and a modest phone can still take it.
static constexpr int kMostBytes = 8 << 20;
// Limited apart from the bytes, because a small compressed file can hold a very large picture. The
// decoder is given this limit.
static constexpr double kMostPixels = 4096 * 4096;

GenericImageLoader::GenericImageLoader(Text url, Value data, double timeoutInSeconds, int maxTries)
    : url(url), tryTimeoutInSeconds(timeoutInSeconds), maxTries(maxTries), _data(data)
{
}

void GenericImageLoader::executeImpl(Ref<ExecutionContext>)
{
    logger.debug("Starting to load to Image at: {0}", url);
    // Reset here, since the same loader can be executed more than once.
    _tryCount = 0;
    _success = _failedOnTimeout = false;
    startTry();
}

void GenericImageLoader::startTry()
{
    ++_tryCount;
    // Closes the load of the previous try, if there was one, before _loader is replaced.
    disposeImageLoader();
    Text address = UrlUtils::convertHttpToHttps(url);
    if (!UrlUtils::isTrusted(address)) {
        // The failure is reported through a timer, so that the task doesn't complete while
        // execute() is still running. cancel() can still clear it by its id.
        _timeoutId =
            TimeoutHelper::invokeLater({this, &GenericImageLoader::onFailed}, 0, {"the address isn't encrypted"});
        return;
    }
    _loader = Http::the().get(address);
    _loader->progressed->add(this, &GenericImageLoader::onProgress);
    _loader->completed->add(this, &GenericImageLoader::onLoaded);
    _loader->failed->add(this, &GenericImageLoader::onFailed);
    _tryStart = Clock::the().milliseconds();
    // The default of -1 sets no timer. `maxTries` then has no effect, because only onTimeout()
    // starts another try.
    if (tryTimeoutInSeconds > 0)
        _timeoutId = TimeoutHelper::invokeLater({this, &GenericImageLoader::onTimeout}, tryTimeoutInSeconds * 1000);
}

void GenericImageLoader::onProgress(double loaded, double total)
{
    // Either number can exceed the limit of 8388608 bytes first: the announced size at the start,
    // or the bytes received if the announced size was too low.
    if (std::max(loaded, total) <= kMostBytes)
        return;
    _loader->close();
    onFailed("the file is too large");
}

void GenericImageLoader::onLoaded()
{
    // The timeout keeps running while the picture is decoded, since only finish() and cancel()
    // clear it. After cancel(), _loader is null, so the result is ignored then too.
    Bitmap::decodeLater(_loader->answer,
        {this,
            [this, loader = _loader](Ref<Bitmap> bitmap, Text failure) {
                // Ignore the picture if the attempt has timed out meanwhile.
                if (_loader == loader)
                    onDecoded(bitmap, failure);
            }},
        kMostPixels);
}

void GenericImageLoader::onDecoded(Ref<Bitmap> bitmap, Text failure)
{
    if (!bitmap) {
        onFailed(failure);
        return;
    }
    logger.debug("Successfully loaded Image at: {0}", url);
    _bitmapData = bitmap;
    _success = true;
    // Counted from the start of the last try, and includes the decoding.
    _loadingMs = Clock::the().milliseconds() - _tryStart;
    finish();
}

void GenericImageLoader::onFailed(Text reason)
{
    logger.debug("Failed to load Symbol Image  at URL {0}({1}", url, reason);
    _loadingMs = Clock::the().milliseconds() - _tryStart;
    finish();
}

void GenericImageLoader::onTimeout()
{
    logger.debug("onTimeout. {0}, try count={1}", url, _tryCount);
    _timeoutId = 0;
    // With `maxTries` at 3, the first two timeouts each start another try, and the third gives up.
    if (_tryCount < maxTries) {
        startTry();
        return;
    }
    _loader->close();
    _failedOnTimeout = true;
    finish();
}

void GenericImageLoader::finish()
{
    // Must happen before the signal is dispatched: afterwards, _timeoutId could belong to a new
    // run that a listener has started.
    TimeoutHelper::clearTimeoutById(std::exchange(_timeoutId, 0));
    auto loader = _loader;
    dispatchComplete();
    // A listener may have started the loader again.
    if (_loader == loader)
        disposeImageLoader();
}

void GenericImageLoader::cancel()
{
    TimeoutHelper::clearTimeoutById(std::exchange(_timeoutId, 0));
    disposeImageLoader();
}

void GenericImageLoader::disposeImageLoader()
{
    if (_loader)
        _loader->close();
    // This also makes onLoaded()'s callback drop a picture that is still being decoded.
    _loader = nullptr;
}

void GenericImageLoader::dispose()
{
    disposeImageLoader();
    // The address goes as well as the picture, so the loader needs a new `url` before it can load
    // again.
    url = nullptr;
    _bitmapData = nullptr;
}
