#pragma once

#include "platform/display/Stage.h"

// Holds the native stage, on which the program shows a few things above all screens of the game, such as notifications
// for testers.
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
    // The stage that contains all screens of the game; null before init().
    PROPERTY static Ref<Stage> stage();
    PROPERTY static Ref<NativeStageHolder> nativeStageHolder();

    PROPERTY static double frameRate();
    // Returns how long this many frames take, rounded down to whole milliseconds.
    static int getMillisForFrames(int numFrames);
    static double getSecondsForFrames(int numFrames);
    static int getFramesForSeconds(double seconds);
};
