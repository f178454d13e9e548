#pragma once

#include "common/gui/IPlayable.h"

class RaraClip;

// A clip as something to play. It tells of every "complete" of the clip, whatever was played last. The clip is not
// its own: it stays as it is when this one is destroyed.
class ClipPlayable : public Object, public virtual IPlayable {
    CLASS()
public:
    explicit ClipPlayable(Ref<RaraClip> clip);
    PROPERTY Ref<RaraClip> clip() const { return _clip; }

    void play() override;
    void stop() override;
    // Labels only; one that the clip lacks changes nothing.
    void gotoAndStop(Value frameOrLabel) override;
    void gotoAndPlay(Value frameOrLabel, Value frameOrLabelTo = nullptr) override;
    void playTo(Value frameOrLabel) { gotoAndPlay(frameOrLabel); }
    bool hasLabel(Text label) override;

    PROPERTY int totalFrames() override;
    // From 0.
    PROPERTY int currentFrame() const;
    PROPERTY Text currentLabel() const;
    PROPERTY Ref<DisplayObject> displayObject() override;
    PROPERTY Value displayObjectAny() override;
    // Null after destroy().
    PROPERTY Ref<Signal<>> animationComplete() override { return _animationComplete; }
    // Takes the clip from its parent the next time that it completes.
    void removeOnComplete();

    void destroy() override;

private:
    void onComplete();

    Ref<RaraClip> _clip;
    Ref<Signal<>> _animationComplete = make<Signal<>>();
};

class PlayableUtils : public Object {
    CLASS()
public:
    // By linkage name.
    static Ref<IPlayable> createPlayable(Text fqdn) { return createClip(fqdn); }
    static Ref<ClipPlayable> createClip(Text fqdn);
    // Null for what has no frames.
    static Ref<IPlayable> determinePlayable(Ref<DisplayObject> displayObject);
};
