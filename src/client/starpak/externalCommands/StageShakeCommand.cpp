/*
 * Hands each clip to a new helper, which runs the shake.
 */
#include "starpak/externalCommands/StageShakeCommand.h"

#include "starpak/externalCommands/StageShakeHelper.h"

void StageShakeCommand::invokeImpl(Ref<RaraClip> clip) { make<StageShakeHelper>()->performShake(clip); }
