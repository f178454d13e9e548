#pragma once

#include "common/tasks/AbstractTask.h"

class Texture;
class TextureAtlasData;

// Makes a texture of one picture of an atlas. Nothing, when that is there already or its package is not in memory.
class TextureAtlasGpuUploadTask : public AbstractTask {
    CLASS()
public:
    TextureAtlasGpuUploadTask(Text id, Ref<TextureAtlasData> textureAtlasData, bool async);

    PROPERTY Ref<TextureAtlasData> textureAtlasData() const { return _textureAtlasData; }
    PROPERTY Text name() const;
    PROPERTY bool async() const { return _async; }
    // Whether it takes more than one frame.
    bool isAsync() const;
    // Once completed.
    PROPERTY Ref<Texture> texture() const { return _texture; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void start();
    bool waitsForGpu();
    void uploadPng();
    void uploadCtex();
    void onTexture(Ref<Texture> texture);
    // An error of the work becomes that of the task.
    template <class F> void attempt(F&& work);

    Text _id;
    Ref<TextureAtlasData> _textureAtlasData;
    bool _async;
    Ref<Texture> _texture;
    int _startTime = 0;
};
