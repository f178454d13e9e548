#pragma once

#include "com/kelvark/GreenThreadManager.h"
#include "starpak/definition/starclip/RaraClipFrameReader.h"

class RaraPak;

// How a package is read beside other work.
class RaraPakAsyncReadConfig : public Object {
    CLASS()
public:
    // The id is the package's path: by it the priority of a running read is changed.
    RaraPakAsyncReadConfig(Text id, Ref<GreenThreadPriority> priority,
        Function<void(Ref<RaraPak>)> onAsyncReadCompleted, Function<void(Error)> onAsyncReadFailed = nullptr)
        : id(id), priority(priority), onAsyncReadCompleted(onAsyncReadCompleted), onAsyncReadFailed(onAsyncReadFailed)
    {
    }

    const Text id;
    const Ref<GreenThreadPriority> priority;
    const Function<void(Ref<RaraPak>)> onAsyncReadCompleted;
    // Without it the error is one that nobody caught.
    const Function<void(Error)> onAsyncReadFailed;
};

// Reads the media section of a package in the first milliseconds of each frame.
class RaraPakAsyncReader : public Object, public virtual IGreenThread {
    CLASS()
public:
    // Steps of a clip's timeline between two looks at the clock.
    static inline int BULK_SIZE = 70;
    // Milliseconds of a frame after which a slice ends.
    static inline int MAX_LOOP_TIME = 4;

    // The stream stands before the number of records.
    RaraPakAsyncReader(Ref<RaraPakAsyncReadConfig> config, Ref<RaraPakInputStream> stream,
        Function<void(Ref<List<Ref<IRaraPakMediaDefinition>>>)> completed);

    PROPERTY Text id() override { return _config->id; }
    PROPERTY Ref<GreenThreadPriority> priority() override { return _priority; }
    PROPERTY void setPriority(Ref<GreenThreadPriority> priority) override;
    void run() override;

private:
    void readSlice();
    // Both answer whether the slice is over.
    bool workOnClip();
    bool isTimeUp();
    void countFrames();
    void finish();
    void release();

    Ref<RaraPakAsyncReadConfig> _config;
    Ref<GreenThreadPriority> _priority, _originalPriority;
    Ref<RaraPakInputStream> _stream;
    Function<void(Ref<List<Ref<IRaraPakMediaDefinition>>>)> _completed;
    Ref<List<Ref<IRaraPakMediaDefinition>>> _records = make<List<Ref<IRaraPakMediaDefinition>>>();
    int _recordCount;
    int _recordsRead = 0;
    // The clip that is half read.
    Ref<RaraClipDefinition> _clip;
    Ref<RaraClipFrameReader> _frameReader;

    int _sliceStart = 0;
    int _lastFrame = 0;
    int _dateCreated, _dateStarted = 0;
    int _frameCount = 0, _framesWaited = 0, _waitCount = 0;
};
