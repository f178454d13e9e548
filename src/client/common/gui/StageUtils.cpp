/*
 * Keeps the two stages that init() receives, and converts between frames and time at the current
 * frame rate of the loop.
 */
#include "common/gui/StageUtils.h"

#include "platform/loop/Loop.h"

static constinit Ref<Stage> gpuStage;
static constinit Ref<NativeStageHolder> nativeStage;

void StageUtils::init(Ref<Stage> stage, Ref<NativeStageHolder> nativeStageHolder)
{
    gpuStage = stage;
    nativeStage = nativeStageHolder;
}

Ref<Stage> StageUtils::stage() { return gpuStage; }
Ref<NativeStageHolder> StageUtils::nativeStageHolder() { return nativeStage; }

double StageUtils::frameRate() { return Loop::the().frameRate(); }
int StageUtils::getMillisForFrames(int numFrames) { return toInt32(numFrames * (1000 / frameRate())); }
// Inherits the rounding to whole milliseconds: at 60 frames per second, one frame gives 16 ms and
// thus 0.016.
double StageUtils::getSecondsForFrames(int numFrames) { return getMillisForFrames(numFrames) / 1000.0; }
int StageUtils::getFramesForSeconds(double seconds) { return toInt32(seconds * frameRate()); }
