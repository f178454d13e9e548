/*
 * Writes messages and values from the frames of a clip to one shared logger, on which the level
 * decides what appears.
 */
#include "starpak/definition/starclip/commands/LogCommands.h"

#include "platform/log/Log.h"
#include "starpak/utils/ObjectPaths.h"

static constinit Log logger(LogCommand::record);

// Unlike LogCommand, this leaves out the name of the clip.
void TraceCommand::invoke(Ref<RaraClip>) { logger.debug("{0}", text); }

void LogCommand::invoke(Ref<RaraClip> clip)
{
    // The level is matched exactly, so an unknown one such as "Warn" is logged as info.
    Text line = clip->getFullyQualifiedName() + ": " + text;
    if (level == "error")
        logger.error("{0}", line);
    else if (level == "warn")
        logger.warn("{0}", line);
    else if (level == "debug")
        logger.debug("{0}", line);
    else
        logger.info("{0}", line);
}

void LogVarCommand::invoke(Ref<RaraClip> clip)
{
    logger.info("{0}: {1} = {2}", clip->getFullyQualifiedName(), path,
        ObjectPaths::fetchObjectByPath(clip, path)->fetchLastMember());
}
