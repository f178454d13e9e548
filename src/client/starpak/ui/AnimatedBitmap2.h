#pragma once

#include "common/gui/IPlayable.h"
#include "common/tasks/AbstractTask.h"
#include "platform/display/Image.h"
#include "starpak/definition/images/ImageDefinitions.h"

class AnimatedBitmapPlayTask;

// Plays the bitmaps of its definition, one a frame, while it is on the stage. It begins by itself.
class AnimatedBitmap2 : public Image, public virtual IPlayable {
    CLASS()
public:
    explicit AnimatedBitmap2(Ref<AnimatedBitmapDefinition> definition = nullptr);

    void play() override;
    void stop() override;
    // It has no labels, and can't go to one frame.
    void gotoAndStop(Value frameOrLabel) override;
    void gotoAndPlay(Value frameOrLabel, Value frameOrLabelTo = nullptr) override;
    bool hasLabel(Text label) override;
    PROPERTY int totalFrames() override { return _definition ? _definition->numTextures() : 0; }
    PROPERTY Ref<DisplayObject> displayObject() override { return this; }
    PROPERTY Value displayObjectAny() override { return Ref<DisplayObject>(this); }
    // At the end of every pass, also when the next one follows.
    PROPERTY Ref<Signal<>> animationComplete() override;
    void destroy() override {}

    PROPERTY Ref<AnimatedBitmapDefinition> definition() const { return _definition; }
    // Another one is shown from its beginning. With none the last picture stays.
    PROPERTY void setDefinition(Ref<AnimatedBitmapDefinition> definition);
    PROPERTY int currentTextureIndex() const { return _currentTextureIndex; }
    PROPERTY bool loops() const { return _loops; }
    PROPERTY void setLoops(bool loops) { _loops = loops; }

    // Ends with the pass. The bitmap stops here, and goes on from where it is when the task is executed.
    Ref<AnimatedBitmapPlayTask> createPlayTask();

protected:
    virtual void onRemovedFromStage();

    Ref<AnimatedBitmapDefinition> _definition;
    int _currentTextureIndex = 0;
    bool _playing = false;
    bool _loops = true;
    Ref<Signal<>> _animationComplete;

private:
    void onEnterFrame();
    void onAddedToStage();
    void show(int index);

    // Its own hold on them: the definition raises an error while they are not on the GPU.
    Ref<List<Ref<Texture>>> _textures;
};

class AnimatedBitmapPlayTask : public AbstractTask {
    CLASS()
public:
    explicit AnimatedBitmapPlayTask(Ref<AnimatedBitmap2> bitmap) : _bitmap(bitmap) {}
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void finish();

    Ref<AnimatedBitmap2> _bitmap;
};
