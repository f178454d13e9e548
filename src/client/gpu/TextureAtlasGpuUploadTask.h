#pragma once

#include "common/tasks/AbstractTask.h"

class Texture;
class TextureAtlasData;

// Creates the texture for one picture of an atlas. Does nothing if the texture already exists, or if the package isn't
// in memory.
class TextureAtlasGpuUploadTask : public AbstractTask {
    CLASS()
public:
    TextureAtlasGpuUploadTask(Text id, Ref<TextureAtlasData> textureAtlasData, bool async);

    PROPERTY Ref<TextureAtlasData> textureAtlasData() const { return _textureAtlasData; }
    PROPERTY Text name() const;
    PROPERTY bool async() const { return _async; }
    // Returns true if the upload takes more than one frame.
    bool isAsync() const;
    // The texture that the task has created; null until the task has completed.
    PROPERTY Ref<Texture> texture() const { return _texture; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void start();
    bool waitsForGpu();
    void uploadPng();
    void uploadCtex();
    void onUploaded(Ref<Texture> texture, Text error);
    void onTexture(Ref<Texture> texture);
    void fail(Text reason);
    // Calls `work`. The task fails if it throws an error.
    template <class F> void attempt(F&& work);

    Text _id;
    Ref<TextureAtlasData> _textureAtlasData;
    bool _async;
    Ref<Texture> _texture;
    int _startTime = 0;
};
