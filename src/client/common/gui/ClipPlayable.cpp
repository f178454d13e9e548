/*
 * Passes playback calls on to a clip and turns the clip's "complete" event into a signal. The
 * constructor registers the listener; destroy() removes it and drops the signal but keeps the
 * clip, so playback calls still reach the clip afterwards. Since removeOnComplete() uses the
 * signal, it must be called before destroy().
 */
#include "common/gui/ClipPlayable.h"

#include "common/gui/GuiUtils.h"
#include "starpak/ui/RaraClip.h"

ClipPlayable::ClipPlayable(Ref<RaraClip> clip) : _clip(std::move(clip))
{
    _clip->addEventListener("complete", {this, &ClipPlayable::onComplete});
}

void ClipPlayable::onComplete()
{
    // Another listener of the same event may have destroyed this object.
    if (_animationComplete)
        _animationComplete->dispatch();
}

void ClipPlayable::play() { _clip->play(); }
void ClipPlayable::stop() { _clip->stop(); }
void ClipPlayable::gotoAndStop(Value frameOrLabel) { _clip->gotoAndStop(frameOrLabel.to<Text>()); }
// The second argument has no effect here.
void ClipPlayable::gotoAndPlay(Value frameOrLabel, Value) { _clip->gotoAndPlay(frameOrLabel.to<Text>()); }
bool ClipPlayable::hasLabel(Text label) { return _clip->hasLabel(label); }

int ClipPlayable::totalFrames() { return _clip->totalFrames(); }
int ClipPlayable::currentFrame() const { return _clip->currentFrame(); }
Text ClipPlayable::currentLabel() const { return _clip->currentLabel(); }
Ref<DisplayObject> ClipPlayable::displayObject() { return _clip; }
Value ClipPlayable::displayObjectAny() { return _clip; }

void ClipPlayable::removeOnComplete() { _animationComplete->addOnce(GuiUtils::removeFromParentFunction(_clip)); }

void ClipPlayable::destroy()
{
    // Object and method together identify the listener, so they must match those given in the
    // constructor.
    _clip->removeEventListener("complete", {this, &ClipPlayable::onComplete});
    if (_animationComplete)
        _animationComplete->removeAll();
    _animationComplete = nullptr;
}

Ref<ClipPlayable> PlayableUtils::createClip(Text fqdn) { return make<ClipPlayable>(GuiUtils::createClip(fqdn)); }

Ref<IPlayable> PlayableUtils::determinePlayable(Ref<DisplayObject> displayObject)
{
    if (auto playable = as<IPlayable>(displayObject))
        return playable;
    auto clip = as<RaraClip>(displayObject);
    // Each call for a plain clip makes a new wrapper with its own signal, so a caller must keep
    // the wrapper on which it listens.
    return clip ? make<ClipPlayable>(clip) : nullptr;
}
