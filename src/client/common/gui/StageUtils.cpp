#include "common/gui/StageUtils.h"

static constinit Ref<Stage> gpuStage;
static constinit Ref<NativeStageHolder> nativeStage;

void StageUtils::init(Ref<Stage> stage, Ref<NativeStageHolder> nativeStageHolder)
{
    gpuStage = stage;
    nativeStage = nativeStageHolder;
}

Ref<Stage> StageUtils::stage() { return gpuStage; }
Ref<NativeStageHolder> StageUtils::nativeStageHolder() { return nativeStage; }
