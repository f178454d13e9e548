#pragma once

#include "common/tasks/AbstractTask.h"

class GreenThreadPriority;
class IRaraPakBytesLoadTask;
class RaraPak;

// Brings a package into memory: its file, what it defines, its sounds and pictures. All requests for the package share
// one. If nobody waits any more at the end, it releases the media again.
class PakRAMLoadTask : public AbstractTask {
    CLASS()
public:
    // Without a priority the package is read at once.
    PakRAMLoadTask(Text pakName, Ref<IRaraPakBytesLoadTask> loadBytesTaskFactory, Text id,
        Ref<GreenThreadPriority> greenThreadPriority = nullptr);

    // With the name of the package, before the signals. Whoever keeps a list of these tasks listens here: a listener
    // of the signals is one who waits.
    Function<void(Text)> onCompleteSpecialCallback, onErrorSpecialCallback;

    // Raises the priority of the reading, if there is one that is lower.
    void changeGreenThreadPriority(Ref<GreenThreadPriority> priority);
    void cancel() override { throw Error("Cancel is not supported"); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void performLoadBytesTask();
    void onPakBytesLoaded();
    void readRaraPak();
    void loadBinaryDataToMediaObjects();
    void loadSounds(RaraPak& pak) const;
    void loadPictures(RaraPak& pak);
    void onMediaLoaded();
    void release();
    void fail(Text text);

    static inline double _totalDuration = 0, _totalSoundTime = 0;
    static inline int _count = 0, _soundCount = 0;

    Text _pakName;
    Ref<IRaraPakBytesLoadTask> _loadBytesTask;
    Text _id;
    Ref<GreenThreadPriority> _greenThreadPriority;
    int _attempt = 0;
    int _startTime = 0;
    int _bytesLoadedTime = 0;
};
