#pragma once

#include "common/gui/IPlayable.h"
#include "common/tasks/AbstractTask.h"
#include "platform/display/Image.h"
#include "starpak/definition/images/ImageDefinitions.h"

class AnimatedBitmapPlayTask;

// Plays the bitmaps of its definition, one per frame, while it is on the stage. It starts by itself.
class AnimatedBitmap2 : public Image, public virtual IPlayable {
    CLASS()
public:
    explicit AnimatedBitmap2(Ref<AnimatedBitmapDefinition> definition = nullptr);

    void play() override;
    void stop() override;
    // Throws an error, because an animated bitmap has no labels and can't go to a frame. The same applies to
    // gotoAndPlay() and hasLabel().
    void gotoAndStop(Value frameOrLabel) override;
    void gotoAndPlay(Value frameOrLabel, Value frameOrLabelTo = nullptr) override;
    bool hasLabel(Text label) override;
    PROPERTY int totalFrames() override { return _definition ? _definition->numTextures() : 0; }
    PROPERTY Ref<DisplayObject> displayObject() override { return this; }
    PROPERTY Value displayObjectAny() override { return Ref<DisplayObject>(this); }
    // Dispatched each time the last bitmap has been shown, also if the animation then repeats.
    PROPERTY Ref<Signal<>> animationComplete() override;
    void destroy() override {}

    PROPERTY Ref<AnimatedBitmapDefinition> definition() const { return _definition; }
    // Sets the animation, and plays it from its first bitmap. If it is null, the last picture stays.
    PROPERTY void setDefinition(Ref<AnimatedBitmapDefinition> definition);
    PROPERTY int currentTextureIndex() const { return _currentTextureIndex; }
    PROPERTY bool loops() const { return _loops; }
    PROPERTY void setLoops(bool loops) { _loops = loops; }

    // Stops the animation, and returns a task that plays it from there to the last bitmap.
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

    // The textures of the animation. They are stored here because the definition throws an error while they are not on
    // the GPU.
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
