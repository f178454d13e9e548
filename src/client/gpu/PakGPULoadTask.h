#pragma once

#include "common/tasks/AbstractTask.h"

class RaraPak;
class TextureAtlasGpuUploadTask;

// Says which atlases of a package are uploaded to the GPU. Atlases are large textures that contain its pictures. Lazy
// ones normally wait until a clip shows one of their pictures.
class TextureGpuUpload : public Enum {
    CLASS()
public:
    static Constant<TextureGpuUpload> UploadNothing, UploadSkipLazy, UploadForceLazy;
};

// Uploads the atlases of a registered package to the GPU, or only the atlas named `atlasName`. If `async` is true, they
// wait in a queue with those of all other packages. If nobody listens to the complete signal when the upload is done,
// the textures are released again.
class PakGPULoadTask : public AbstractTask {
    CLASS()
public:
    // Creates a task that uploads all atlases of the package, without the lazy ones if `skipLazyDefinitions` is true.
    // If `atlasName` is given, only this atlas is uploaded, even if it is lazy.
    PakGPULoadTask(Text id, Text pakName, bool skipLazyDefinitions, bool async, Text atlasName = nullptr);

    // Called with the name of the package before the signals are dispatched. Lists of running tasks use this instead of
    // the signals, because a listener of a signal counts as somebody who needs the package.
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
    void onMediaStateChanged() { _wasReleased = true; }
    void onAllUploadTaskCompleted();
    void finish();
    void updatePak(Ref<Uploads> tasks);
    void logSuccess() const;
    // Releases the textures that the tasks have created.
    void disposeAllUploadedData(Ref<Uploads> tasks);
    void fail(Text text);

    static inline double _totalDuration = 0;
    static inline int _count = 0;

    Text _id;
    Text _pakName;
    bool _skipLazyDefinitions;
    bool _async;
    Text _atlasName;
    // The package. Another one may have the same name when the upload ends.
    Ref<RaraPak> _pak;
    // Whether the pictures and sounds of the package were released during the upload.
    bool _wasReleased = false;
    Ref<Uploads> _tasks;
    int _unfinished = 0;
    // The texts of all errors; null if there was none.
    Text _errors;
    int _startTime = 0;
};
