#pragma once

#include "common/gui/IPlayable.h"

class RaraClip;

// Plays a clip through the IPlayable interface. `animationComplete` is dispatched at every "complete" event of the
// clip, whatever was played. Destroying this object leaves the clip as it is.
class ClipPlayable : public Object, public virtual IPlayable {
    CLASS()
public:
    explicit ClipPlayable(Ref<RaraClip> clip);
    PROPERTY Ref<RaraClip> clip() const { return _clip; }

    void play() override;
    void stop() override;
    // Stops the clip at a label; gotoAndPlay() plays it from there. Frame numbers aren't accepted. Nothing happens if
    // the clip lacks the label.
    void gotoAndStop(Value frameOrLabel) override;
    void gotoAndPlay(Value frameOrLabel, Value frameOrLabelTo = nullptr) override;
    void playTo(Value frameOrLabel) { gotoAndPlay(frameOrLabel); }
    bool hasLabel(Text label) override;

    PROPERTY int totalFrames() override;
    // The number of the frame that is shown, counted from 0.
    PROPERTY int currentFrame() const;
    PROPERTY Text currentLabel() const;
    PROPERTY Ref<DisplayObject> displayObject() override;
    PROPERTY Value displayObjectAny() override;
    // Dispatched whenever an animation of the clip ends. Null after destroy().
    PROPERTY Ref<Signal<>> animationComplete() override { return _animationComplete; }
    // Removes the clip from its parent the next time that an animation completes.
    void removeOnComplete();

    void destroy() override;

private:
    void onComplete();

    Ref<RaraClip> _clip;
    Ref<Signal<>> _animationComplete = make<Signal<>>();
};

// Creates IPlayable objects.
class PlayableUtils : public Object {
    CLASS()
public:
    // Creates the clip that a loaded package contains under this full name, such as "com.orvanta.TheEmptyClip".
    static Ref<IPlayable> createPlayable(Text fqdn) { return createClip(fqdn); }
    static Ref<ClipPlayable> createClip(Text fqdn);
    // Returns an IPlayable that plays this object, or null if the object can't be played.
    static Ref<IPlayable> determinePlayable(Ref<DisplayObject> displayObject);
};
