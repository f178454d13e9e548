#pragma once

#include "common/gui/StageLayer.h"
#include "common/gui/StageOrientation.h"
#include "common/gui/VirtualStage.h"
#include "platform/display/Stage.h"
#include "runtime/Optional.h"

class Dimension;
class Log;
class RaraClip;

// Gives all screens access to the stage. Screens are placed in the layers of the virtual stage, which is the part of
// the display that they may use.
class StageHelper : public Object {
    CLASS()
public:
    static constexpr double PORTRAIT_MIN_SCREEN_RATIO = 1.77;

    // Creates the virtual stage and its layers. Called once in every start.
    static void init(Ref<Stage> stage, Ref<Stage> nativeStage);
    // Removes everything from the stage before a restart.
    static void destroy();

    PROPERTY static Ref<Stage> stage() { return _stage; }
    PROPERTY static Ref<Stage> nativeStage() { return _nativeStage; }
    PROPERTY static Ref<VirtualStage> virtualStage() { return _virtualStage; }
    PROPERTY static int virtualStageWidth() { return _virtualStage->stageWidth(); }
    PROPERTY static int virtualStageHeight() { return _virtualStage->stageHeight(); }

    // ---- Layers ----
    // Puts the child on top of the others in this layer.
    static void addChild(Ref<DisplayObject> child, Ref<StageLayer> layer);
    // Returns the objects in this layer as a new list, ordered from bottom to top.
    static Ref<List<Ref<DisplayObject>>> getLayerChildren(Ref<StageLayer> layer);

    // ---- Orientation of the device ----
    PROPERTY static Ref<StageOrientation> deviceOrientation() { return _deviceOrientation; }
    // Turns the whole display on a phone, and the window in the emulator. Does nothing on other platforms.
    PROPERTY static void setDeviceOrientation(Ref<StageOrientation> orientation);

    // Dispatched when the size of the screen has changed, so that layouts adapt to it. After that, `postResize` is
    // dispatched, for whatever depends on the new layout.
    PROPERTY static Ref<Signal<>> resize() { return _resize; }
    PROPERTY static Ref<Signal<>> postResize() { return _postResize; }
    PROPERTY static Ref<Signal<>> mobileDeviceOrientationChanged() { return _mobileDeviceOrientationChanged; }

    // ---- Objects that enter or leave the stage ----
    // Calls the callback once, when the object is added to the stage, or at once if it is already there.
    // onRemovedFromStage() calls it when the object is removed.
    static void onAddedToStage(Ref<DisplayObject> component, EventDispatcher::Listener callback);
    static void onRemovedFromStage(Ref<DisplayObject> component, EventDispatcher::Listener callback);
    // Calls the functions each time the object is added or removed. Also calls `onAdded_noArg` at once if the object is
    // on the stage.
    static void listenToStage(
        Ref<DisplayObject> displayObject, Function<void()> onAdded_noArg, Function<void()> onRemoved2_noArg);

    // ---- Frames and time ----
    // Sets the frame rate to the original one multiplied by the factor. Ignores results below one frame per second.
    static void applyFrameRateFactor(double factor);
    static void resetFrameRateFactor();
    static void logCurrentFPS(Text msg = "");
    // The frame rate that was set last.
    PROPERTY static double lastFrameRate() { return _lastFrameRate; }
    static int getMillisForFrames(int numFrames);
    static double getSecondsForFrames(int numFrames);
    static int getFramesForSeconds(double seconds);

    // ---- The window ----
    static bool isFullScreen();
    static void setFullScreen(bool fullScreen);
    // Takes the keyboard focus away from any text field.
    static void requestFocus();
    // The place where the player last touched the screen; null before the first touch.
    static inline std::optional<Point> mousePoint;
    // A log to which the place of every touch is written; null if touches aren't logged.
    static inline Log* mousePointLogger = nullptr;

    // ---- Positions; "global" is the GPU stage ----
    static Point virtualToGlobal(Point point);
    static Point globalToVirtual(Point point);
    static Point localToVirtual(Ref<DisplayObject> displayObject, Point localPoint);
    static Point virtualToLocal(Ref<DisplayObject> displayObject, Point virtualPoint);

    // ---- Scaling from the size that screens are designed for ----
    // Sets the size for which the screens are designed. It is given for landscape orientation.
    static void initD(Ref<Dimension> dimension);
    // Returns the size for which the screens are designed, in this orientation. getCurrentOrientationStageSize()
    // returns it for the current one. The result is null before initD() is called.
    static Ref<Dimension> getStageSizeByOrientation(Ref<StageOrientation> orientation);
    static Ref<Dimension> getCurrentOrientationStageSize();
    // Returns the values for scaleX and scaleY at which the clip fills the virtual stage as designed, or null if it has
    // no parent.
    static Ref<Record> computeScaleToOptimalScreenSize(Ref<RaraClip> clip);
    // Scales the clip so that it fills the virtual stage as designed, until it leaves the stage.
    static void adjustScaleToOptimalScreenSize(Ref<RaraClip> clip);

private:
    static void onResize();
    static void onTouch(Ref<Event> event);
    static void setFrameRate(double rate);
    // Turns everything on the screen to match how the device is held.
    static void placeChildren();
    // Tells the art whether the screen is in portrait or landscape orientation. Clips with the label "@switch_by
    // SharedMap().screen_orientation" then show the matching frame.
    static void tellArtOfOrientation();

    static inline Ref<Stage> _stage, _nativeStage;
    static inline Ref<VirtualStage> _virtualStage;
    static inline Ref<StageOrientation> _deviceOrientation;
    static inline Ref<Signal<>> _resize, _postResize, _mobileDeviceOrientationChanged;
    // How far placeChildren() has moved the objects down after turning them; 0 if nothing is turned.
    static inline double _turnedBy = 0;
    static inline double _startingFrameRate = 60, _lastFrameRate = 60;
    static inline Ref<Dimension> _landscapeSize, _portraitSize;
};
