#pragma once

#include "common/tasks/AbstractTask.h"

class Bitmap;
class IBytesLoadedBitmapData;

// Decodes the file of a picture, and hands the bitmap to the object that needs it.
class LoadBitmapDataBytesTask : public AbstractTask {
    CLASS()
public:
    // Tells scripts when pictures are decoded. It is always "onLoad": when they are loaded.
    static inline Text IMAGE_DECODING_POLICY = "onLoad";

    LoadBitmapDataBytesTask(Text id, Ref<IBytesLoadedBitmapData> data, bool clearBytesOnSuccess, Text name = nullptr);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void decode();
    void onDecoded(Ref<Bitmap> bitmap);
    void onFailed(Text reason);
    void use(Ref<Bitmap> bitmap);

    static inline double _totalTime = 0;
    static inline int _count = 0;

    Text _id;
    Ref<IBytesLoadedBitmapData> _data;
    bool _clearBytesOnSuccess;
    Text _name;
    int _startTime = 0;
    int _attempt = 0;
};
