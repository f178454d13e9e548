#pragma once

#include "platform/Service.h"
#include "platform/display/Stage.h"

class Bitmap;

// The window or screen, with two trees on it: the native layer on top, there from the start, and below it the
// GPU stage, made by startGpu(). Touches reach both.
class Window : public Service<Window> {
    CLASS()
public:
    // The native layer. Its events: "resize", "fullScreen", "click", also for clicks on the GPU stage.
    PROPERTY virtual Ref<Stage> nativeStage() = 0;
    // Null until it was started.
    PROPERTY virtual Ref<Stage> stage() = 0;

    // Makes the GPU stage with an object of the class in it, and tells when that stands.
    virtual void startGpu(Function<Ref<DisplayObject>()> makeRoot, Function<void(Ref<DisplayObject>)> rootCreated) = 0;
    // While it is off, no frames are told and nothing is drawn: a phone's program in the background.
    PROPERTY virtual bool rendering() const = 0;
    PROPERTY virtual void setRendering(bool rendering) = 0;

    // Off at first: then only the first finger counts.
    PROPERTY virtual bool multitouch() const = 0;
    PROPERTY virtual void setMultitouch(bool multitouch) = 0;

    // In pixels.
    PROPERTY virtual double width() const = 0;
    PROPERTY virtual double height() const = 0;
    // "normal", "fullScreen" or "fullScreenInteractive".
    PROPERTY virtual Text displayState() const = 0;
    PROPERTY virtual void setDisplayState(Text state) = 0;
    // "portrait" or "landscape": a window takes that shape, and a screen of its own is turned by its owner.
    virtual void setAspectRatio(Text shape) = 0;
    virtual void maximize() = 0;
    PROPERTY virtual Ref<DisplayObject> focus() const = 0;
    // It gets "focusIn", "keyDown", "keyUp" and "textInput"; the one before, "focusOut". Null is the native stage.
    PROPERTY virtual void setFocus(Ref<DisplayObject> object) = 0;
    // The system's keyboard, "default" or "number", beside the field at that place; an empty kind hides it.
    virtual void showKeyboard(Text kind, Rectangle field = {}) = 0;

    // In bytes; -1 when not known.
    PROPERTY virtual double gpuMemory() const = 0;
    // Frame rate and memory in a corner, for testers.
    virtual Ref<DisplayObject> showStatistics(Text horizontal = "left", Text vertical = "top", double scale = 1) = 0;
    virtual void hideStatistics() = 0;
    // Those that were shown last come back as they were.
    virtual void toggleStatistics() = 0;
    PROPERTY virtual bool showsStatistics() const = 0;

    // What is on the screen now.
    virtual Ref<Bitmap> picture() = 0;
};
