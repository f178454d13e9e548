#pragma once

#include "com/kelvark/GreenThreadManager.h"
#include "starpak/definition/starclip/RaraClipFrameReader.h"

class RaraPak;

// Settings for a package that is read over several frames.
class RaraPakAsyncReadConfig : public Object {
    CLASS()
public:
    // The id is the path of the package. It is needed to change the priority of a package that is being read.
    RaraPakAsyncReadConfig(Text id, Ref<GreenThreadPriority> priority,
        Function<void(Ref<RaraPak>)> onAsyncReadCompleted, Function<void(Error)> onAsyncReadFailed = nullptr)
        : id(id), priority(priority), onAsyncReadCompleted(onAsyncReadCompleted), onAsyncReadFailed(onAsyncReadFailed)
    {
    }

    const Text id;
    const Ref<GreenThreadPriority> priority;
    const Function<void(Ref<RaraPak>)> onAsyncReadCompleted;
    // Called if the package can't be read. Without this callback, the error is thrown and not caught.
    const Function<void(Error)> onAsyncReadFailed;
};

// Reads the clips, pictures, texts and other items of a package over several frames of the game, in the first
// milliseconds of each frame.
class RaraPakAsyncReader : public Object, public virtual IGreenThread {
    CLASS()
public:
    // How many records of a clip's timeline are read before the time is checked.
    static inline int BULK_SIZE = 70;
    // How many milliseconds after the beginning of a frame the reading pauses.
    static inline int MAX_LOOP_TIME = 4;

    // Prepares to read a list of records from the stream. The next value in the stream must be the number of records.
    RaraPakAsyncReader(Ref<RaraPakAsyncReadConfig> config, Ref<RaraPakInputStream> stream,
        Function<void(Ref<List<Ref<IRaraPakMediaDefinition>>>)> completed);

    PROPERTY Text id() override { return _config->id; }
    PROPERTY Ref<GreenThreadPriority> priority() override { return _priority; }
    PROPERTY void setPriority(Ref<GreenThreadPriority> priority) override;
    void run() override;

private:
    void readSlice();
    // Continues to read the timeline of the current clip, if there is one. Returns true, like isTimeUp(), if the
    // reading must pause until the next frame.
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
    // The clip whose timeline is being read.
    Ref<RaraClipDefinition> _clip;
    Ref<RaraClipFrameReader> _frameReader;

    int _sliceStart = 0;
    int _lastFrame = 0;
    int _dateCreated, _dateStarted = 0;
    int _frameCount = 0, _framesWaited = 0, _waitCount = 0;
};
