#pragma once

#include "common/gui/Destroyable.h"

class DisplayObject;

// Anything with frames that can be played: a clip, or another animated object.
class IPlayable : public virtual Destroyable {
    INTERFACE()
    virtual void play() = 0;
    virtual void stop() = 0;
    // Shows a frame, given by its label or its number, and stops there.
    virtual void gotoAndStop(Value frameOrLabel) = 0;
    // Plays from one frame to another, each given by its label or its number. Some implementations ignore
    // `frameOrLabelTo`.
    virtual void gotoAndPlay(Value frameOrLabel, Value frameOrLabelTo = nullptr) = 0;
    virtual int totalFrames() = 0;
    virtual Ref<DisplayObject> displayObject() = 0;
    virtual Value displayObjectAny() = 0;
    virtual Ref<Signal<>> animationComplete() = 0;
    virtual bool hasLabel(Text label) = 0;
};
