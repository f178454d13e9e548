#pragma once

#include "platform/display/Stage.h"

// Holds the native stage, which lies above the GPU stage.
class NativeStageHolder : public Object {
    CLASS()
public:
    explicit NativeStageHolder(Ref<Stage> stage) : _stage(std::move(stage)) {}
    PROPERTY Ref<Stage> stage() const { return _stage; }

private:
    Ref<Stage> _stage;
};

// Gives access to the stage and its frame rate, for code that needs nothing else from StageHelper.
class StageUtils : public Object {
    CLASS()
public:
    static void init(Ref<Stage> stage, Ref<NativeStageHolder> nativeStageHolder);
    // The GPU stage, which contains all screens; null before init().
    PROPERTY static Ref<Stage> stage();
    PROPERTY static Ref<NativeStageHolder> nativeStageHolder();

    PROPERTY static double frameRate();
    // Returns how long this many frames take, rounded down to whole milliseconds.
    static int getMillisForFrames(int numFrames);
    static double getSecondsForFrames(int numFrames);
    static int getFramesForSeconds(double seconds);
};
