#pragma once

#include "common/tasks/AbstractTask.h"

class Bitmap;
class HttpLoad;

// Loads a picture from the web. The task always completes; `success` tells if the picture was loaded.
class GenericImageLoader : public AbstractTask {
    CLASS()
public:
    // `url` is the address of the picture. If a try to load it takes longer than the timeout, the next one begins, up
    // to `maxTries`.
    explicit GenericImageLoader(Text url, Value data = nullptr, double timeoutInSeconds = -1, int maxTries = 1);

    PROPERTY bool success() const { return _success; }
    PROPERTY bool failedOnTimeout() const { return _failedOnTimeout; }
    PROPERTY Ref<Bitmap> bitmapData() const { return _bitmapData; }
    // How long the last try took, in milliseconds.
    PROPERTY int loadingTime() const { return _loadingMs; }
    // Anything that the caller wants to keep with the loader.
    PROPERTY const Value& data() const { return _data; }

    Text description() override { return "Loader for Url: " + url; }
    // Stops loading the picture. The task then never completes.
    void cancel() override;
    void disposeImageLoader();
    // Releases the picture.
    void dispose();

    Text url;
    double tryTimeoutInSeconds;
    int maxTries;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void startTry();
    void onProgress(double loaded, double total);
    void onLoaded();
    void onDecoded(Ref<Bitmap> bitmap, Text failure);
    void onFailed(Text reason);
    void onTimeout();
    void finish();

    Value _data;
    int _tryCount = 0;
    bool _success = false;
    bool _failedOnTimeout = false;
    Ref<Bitmap> _bitmapData;
    int _loadingMs = 0;
    int _tryStart = 0;
    unsigned _timeoutId = 0;
    Ref<HttpLoad> _loader;
};
