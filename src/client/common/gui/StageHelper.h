#pragma once

#include "common/gui/StageLayer.h"
#include "common/gui/StageOrientation.h"
#include "common/gui/VirtualStage.h"
#include "platform/display/Stage.h"
#include "runtime/Optional.h"

class Dimension;
class Log;
class RaraClip;

// The way to the stage for every screen. All screens stand on the virtual stage, in layers.
class StageHelper : public Object {
    CLASS()
public:
    static constexpr double PORTRAIT_MIN_SCREEN_RATIO = 1.77;

    // Builds the virtual stage and its layers; once in every start.
    static void init(Ref<Stage> stage, Ref<Stage> nativeStage);
    // Takes everything off the stage, for a restart.
    static void destroy();

    PROPERTY static Ref<Stage> stage() { return _stage; }
    PROPERTY static Ref<Stage> nativeStage() { return _nativeStage; }
    PROPERTY static Ref<VirtualStage> virtualStage() { return _virtualStage; }
    PROPERTY static int virtualStageWidth() { return _virtualStage->stageWidth(); }
    PROPERTY static int virtualStageHeight() { return _virtualStage->stageHeight(); }

    // ---- Layers ----
    // On top of what the layer holds.
    static void addChild(Ref<DisplayObject> child, Ref<StageLayer> layer);
    // A new list, from the bottom up.
    static Ref<List<Ref<DisplayObject>>> getLayerChildren(Ref<StageLayer> layer);

    // ---- How the device is held ----
    PROPERTY static Ref<StageOrientation> deviceOrientation() { return _deviceOrientation; }
    // Turns the whole display on a phone, and the window of the emulator; elsewhere nothing is ever turned.
    PROPERTY static void setDeviceOrientation(Ref<StageOrientation> orientation);

    // Layouts listen to the first; what adjusts itself after them, to the second.
    PROPERTY static Ref<Signal<>> resize() { return _resize; }
    PROPERTY static Ref<Signal<>> postResize() { return _postResize; }
    PROPERTY static Ref<Signal<>> mobileDeviceOrientationChanged() { return _mobileDeviceOrientationChanged; }

    // ---- Coming and going ----
    // Calls once: now if it is on the stage, else when it comes there.
    static void onAddedToStage(Ref<DisplayObject> component, EventDispatcher::Listener callback);
    static void onRemovedFromStage(Ref<DisplayObject> component, EventDispatcher::Listener callback);
    // Calls each time, and now if it is there.
    static void listenToStage(
        Ref<DisplayObject> displayObject, Function<void()> onAdded_noArg, Function<void()> onRemoved2_noArg);

    // ---- Frames and time ----
    // Of the rate that the program started with. Less than one frame a second is not set.
    static void applyFrameRateFactor(double factor);
    static void resetFrameRateFactor();
    static void logCurrentFPS(Text msg = "");
    // The one that was set last.
    PROPERTY static double lastFrameRate() { return _lastFrameRate; }
    static int getMillisForFrames(int numFrames);
    static double getSecondsForFrames(int numFrames);
    static int getFramesForSeconds(double seconds);

    // ---- The window ----
    static bool isFullScreen();
    static void setFullScreen(bool fullScreen);
    // Takes the keyboard away from any field.
    static void requestFocus();
    // Where the last touch was, on the GPU stage; null before the first one.
    static inline std::optional<Point> mousePoint;
    // Hears of each.
    static inline Log* mousePointLogger = nullptr;

    // ---- Places; "global" is the GPU stage ----
    static Point virtualToGlobal(Point point);
    static Point globalToVirtual(Point point);
    static Point localToVirtual(Ref<DisplayObject> displayObject, Point localPoint);
    static Point virtualToLocal(Ref<DisplayObject> displayObject, Point virtualPoint);

    // ---- The size that screens are designed for ----
    // When the device lies on its long side.
    static void initD(Ref<Dimension> dimension);
    // Null before that.
    static Ref<Dimension> getStageSizeByOrientation(Ref<StageOrientation> orientation);
    static Ref<Dimension> getCurrentOrientationStageSize();
    // With what scaleX and scaleY the clip fills the virtual stage as it was designed to; null without a parent.
    static Ref<Record> computeScaleToOptimalScreenSize(Ref<RaraClip> clip);
    // Keeps it so until the clip leaves the stage.
    static void adjustScaleToOptimalScreenSize(Ref<RaraClip> clip);

private:
    static void onResize();
    static void onTouch(Ref<Event> event);
    static void setFrameRate(double rate);
    // Puts all that stands on the GPU stage the way the device is held.
    static void placeChildren();
    // For "@switch_by SharedMap().screen_orientation".
    static void tellArtOfOrientation();

    static inline Ref<Stage> _stage, _nativeStage;
    static inline Ref<VirtualStage> _virtualStage;
    static inline Ref<StageOrientation> _deviceOrientation;
    static inline Ref<Signal<>> _resize, _postResize, _mobileDeviceOrientationChanged;
    // How far down those were moved that are turned now.
    static inline double _turnedBy = 0;
    static inline double _startingFrameRate = 60, _lastFrameRate = 60;
    static inline Ref<Dimension> _landscapeSize, _portraitSize;
};
