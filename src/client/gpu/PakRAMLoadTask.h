#pragma once

#include "common/tasks/AbstractTask.h"

class GreenThreadPriority;
class IRaraPakBytesLoadTask;
class RaraPak;

// Loads a package into memory: its file, its definitions, its sounds and its pictures. All requests for a package share
// one task. If nobody listens to the complete signal when the package is loaded, its sounds and pictures are released
// again.
class PakRAMLoadTask : public AbstractTask {
    CLASS()
public:
    // If `greenThreadPriority` is given, the package is read over several frames; otherwise it is read at once.
    PakRAMLoadTask(Text pakName, Ref<IRaraPakBytesLoadTask> loadBytesTaskFactory, Text id,
        Ref<GreenThreadPriority> greenThreadPriority = nullptr);

    // Called with the name of the package before the signals are dispatched. Lists of running tasks use this instead of
    // the signals, because a listener of a signal counts as somebody who needs the package.
    Function<void(Text)> onCompleteSpecialCallback, onErrorSpecialCallback;

    // Raises the priority with which the package is read. Does nothing if it is already as high, or if the package is
    // read at once.
    void changeGreenThreadPriority(Ref<GreenThreadPriority> priority);
    void setRetryId(int id) override;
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
    // The package, as soon as it has been read.
    Ref<RaraPak> _pak;
    Ref<IRaraPakBytesLoadTask> _loadBytesTask;
    Text _id;
    Ref<GreenThreadPriority> _greenThreadPriority;
    int _attempt = 0;
    int _startTime = 0;
    int _bytesLoadedTime = 0;
};
