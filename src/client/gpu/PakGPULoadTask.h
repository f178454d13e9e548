#pragma once

#include "common/tasks/AbstractTask.h"

class RaraPak;
class TextureAtlasGpuUploadTask;

// Which atlases a whole package brings to the GPU at once.
class TextureGpuUpload : public Enum {
    CLASS()
public:
    static Constant<TextureGpuUpload> UploadNothing, UploadSkipLazy, UploadForceLazy;
};

// Brings the atlases of a registered package to the GPU, or the one of that name: at once, or one picture after the
// other, as those of all packages. If nobody waits any more at the end, it releases what it has brought.
class PakGPULoadTask : public AbstractTask {
    CLASS()
public:
    // With a name, that atlas is brought though it is lazy.
    PakGPULoadTask(Text id, Text pakName, bool skipLazyDefinitions, bool async, Text atlasName = nullptr);

    // With the name of the package, before the signals. Whoever keeps a list of these tasks listens here: a listener
    // of the signals is one who waits.
    Function<void(Text)> onCompleteSpecialCallback, onErrorSpecialCallback;

    void cancel() override { throw Error("Cancel is not supported"); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    using Uploads = List<Ref<TextureAtlasGpuUploadTask>>;

    Ref<Uploads> createTaskList(RaraPak& pak);
    void uploadLater();
    void uploadNow();
    void onUploadError(Text text) { _errors = (_errors.isNull() ? Text("") : _errors) + text + "\n\n"; }
    void onUploadEnded();
    void onAllUploadTaskCompleted();
    void finish();
    void updatePak();
    void logSuccess() const;
    void disposeAllUploadedData();
    void fail(Text text);

    static inline double _totalDuration = 0;
    static inline int _count = 0;

    Text _id;
    Text _pakName;
    bool _skipLazyDefinitions;
    bool _async;
    Text _atlasName;
    Ref<Uploads> _tasks;
    int _unfinished = 0;
    // Null as long as all goes well.
    Text _errors;
    int _startTime = 0;
};
