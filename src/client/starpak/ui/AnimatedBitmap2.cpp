/*
 * Advances through a list of textures by one per "enterFrame" event. Setting a definition stops
 * the old animation, shows the first texture and starts the new one. The playing flag and the
 * "enterFrame" listener normally change together; only while the bitmap is off the stage does the
 * flag stay set without the listener, to mark that the animation must continue. The play task
 * starts the bitmap and completes on its signal.
 */
#include "starpak/ui/AnimatedBitmap2.h"

#include "common/utils/ColorKeys.h"

static Ref<Texture> emptyTexture()
{
    static auto& texture = *new Ref(Texture::fromColor(ColorKeys::green));
    return texture;
}

AnimatedBitmap2::AnimatedBitmap2(Ref<AnimatedBitmapDefinition> definition)
    : Image(definition ? nullptr : emptyTexture())
{
    setTouchable(false);
    setDefinition(definition);
}

void AnimatedBitmap2::setDefinition(Ref<AnimatedBitmapDefinition> definition)
{
    if (definition == _definition)
        return;
    // This comes first, because it throws an error if a texture is missing.
    auto textures = definition && definition->numTextures() > 0 ? definition->textures() : nullptr;
    // This must come before the definition changes, because stop() checks the current number of
    // frames. With a new definition of one frame it would return early and leave the old listener
    // in place.
    stop();
    _definition = definition;
    if (!textures)
        return;
    _textures = textures;
    _playing = false;
    _loops = true;
    show(0);
    readjustSize();
    addEventListener("removedFromStage", {this, &AnimatedBitmap2::onRemovedFromStage});
    play();
}

void AnimatedBitmap2::show(int index)
{
    _currentTextureIndex = index;
    setTexture(_textures[index]);
}

void AnimatedBitmap2::play()
{
    if (_playing || totalFrames() <= 1)
        return;
    _playing = true;
    addEventListener("enterFrame", {this, &AnimatedBitmap2::onEnterFrame});
}

void AnimatedBitmap2::stop()
{
    if (!_playing || totalFrames() <= 1)
        return;
    _playing = false;
    removeEventListener("enterFrame", {this, &AnimatedBitmap2::onEnterFrame});
}

void AnimatedBitmap2::onEnterFrame()
{
    // The last bitmap stays for a full frame before the signal. With three textures, the events
    // show index 1, then 2, and the third event dispatches.
    if (_currentTextureIndex < totalFrames() - 1) {
        show(_currentTextureIndex + 1);
        return;
    }
    if (_animationComplete)
        _animationComplete->dispatch();
    // A listener can have stopped the animation or set another definition.
    if (!_playing || _currentTextureIndex < totalFrames() - 1)
        return;
    if (_loops)
        show(0);
    else
        stop();
}

void AnimatedBitmap2::onRemovedFromStage()
{
    if (!_playing)
        return;
    stop();
    // stop() has cleared the flag. It is set again so that onAddedToStage() knows that the
    // animation was running; a call of stop() in the meantime clears it and prevents the restart.
    _playing = true;
    addEventListener("addedToStage", {this, &AnimatedBitmap2::onAddedToStage});
}

void AnimatedBitmap2::onAddedToStage()
{
    removeEventListener("addedToStage", {this, &AnimatedBitmap2::onAddedToStage});
    if (!_playing)
        return;
    // play() returns at once while the flag is set, so it is cleared first.
    _playing = false;
    play();
}

Ref<Signal<>> AnimatedBitmap2::animationComplete()
{
    if (!_animationComplete)
        _animationComplete = make<Signal<>>();
    return _animationComplete;
}

void AnimatedBitmap2::gotoAndStop(Value) { throw Error("Unsupported yet"); }
void AnimatedBitmap2::gotoAndPlay(Value, Value) { throw Error("Unsupported yet"); }
bool AnimatedBitmap2::hasLabel(Text) { throw Error("Unsupported yet"); }

Ref<AnimatedBitmapPlayTask> AnimatedBitmap2::createPlayTask()
{
    stop();
    return make<AnimatedBitmapPlayTask>(this);
}

void AnimatedBitmapPlayTask::executeImpl(Ref<ExecutionContext>)
{
    // A single picture never dispatches the signal.
    if (_bitmap->totalFrames() <= 1) {
        finish();
        return;
    }
    // The task listens only once, so a looping animation doesn't finish it again on the next
    // round.
    _bitmap->animationComplete()->addOnce(this, &AnimatedBitmapPlayTask::finish);
    _bitmap->play();
}

void AnimatedBitmapPlayTask::finish()
{
    _bitmap = nullptr;
    dispatchComplete();
}

void AnimatedBitmapPlayTask::cancel()
{
    // After finish() the bitmap is null, and there is nothing to remove. Cancelling doesn't stop
    // the animation itself.
    if (_bitmap)
        _bitmap->animationComplete()->remove(this, &AnimatedBitmapPlayTask::finish);
}
