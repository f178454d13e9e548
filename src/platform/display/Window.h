#pragma once

#include "platform/Service.h"
#include "platform/display/Stage.h"

class Bitmap;

// The window or the screen. It shows two display trees: the native layer on top, which exists from the start, and below
// it the GPU stage, which startGpu() creates. Both get all touches.
class Window : public Service<Window> {
    CLASS()
public:
    // The upper one of the two display trees, which covers the game (the native layer). Its events are "resize",
    // "fullScreen" and "click", which is also dispatched for clicks on the GPU stage.
    PROPERTY virtual Ref<Stage> nativeStage() = 0;
    // The GPU stage, which contains the game's screens. Null until startGpu() is called.
    PROPERTY virtual Ref<Stage> stage() = 0;

    // Creates the GPU stage and adds the object that `makeRoot` returns, then calls `rootCreated`.
    virtual void startGpu(Function<Ref<DisplayObject>()> makeRoot, Function<void(Ref<DisplayObject>)> rootCreated) = 0;
    // Whether the window is drawn. If false, no frames are dispatched or drawn; this is used while a phone keeps the
    // program in the background.
    PROPERTY virtual bool rendering() const = 0;
    PROPERTY virtual void setRendering(bool rendering) = 0;

    // Whether several fingers can touch the screen at once. If false, which is the default, only the first finger
    // counts.
    PROPERTY virtual bool multitouch() const = 0;
    PROPERTY virtual void setMultitouch(bool multitouch) = 0;

    // The size of the window in pixels.
    PROPERTY virtual double width() const = 0;
    PROPERTY virtual double height() const = 0;
    // How the window is shown: "normal", "fullScreen" or "fullScreenInteractive".
    PROPERTY virtual Text displayState() const = 0;
    PROPERTY virtual void setDisplayState(Text state) = 0;
    // Sets the orientation, "portrait" or "landscape". A window changes its shape; a device with a screen of its own
    // has to be turned by the player.
    virtual void setAspectRatio(Text shape) = 0;
    virtual void maximize() = 0;
    PROPERTY virtual Ref<DisplayObject> focus() const = 0;
    // Gives the keyboard focus to the object, which gets "focusIn", and from then on "keyDown", "keyUp" and
    // "textInput". The previous one gets "focusOut". Null gives the focus to the native stage.
    PROPERTY virtual void setFocus(Ref<DisplayObject> object) = 0;
    // Shows the keyboard of the system next to this field. The kind is "default" or "number"; an empty text hides the
    // keyboard.
    virtual void showKeyboard(Text kind, Rectangle field = {}) = 0;

    // The GPU memory that the program uses, in bytes; -1 if unknown.
    PROPERTY virtual double gpuMemory() const = 0;
    // Shows the frame rate and the memory in a corner, for testers.
    virtual Ref<DisplayObject> showStatistics(Text horizontal = "left", Text vertical = "top", double scale = 1) = 0;
    virtual void hideStatistics() = 0;
    // Hides the statistics, or shows them again as they were.
    virtual void toggleStatistics() = 0;
    PROPERTY virtual bool showsStatistics() const = 0;

    // Returns a picture of what the window shows now.
    virtual Ref<Bitmap> picture() = 0;
};
