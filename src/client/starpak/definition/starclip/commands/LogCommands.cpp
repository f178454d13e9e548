#include "starpak/definition/starclip/commands/LogCommands.h"

#include "platform/log/Log.h"
#include "starpak/utils/ObjectPaths.h"

static constinit Log logger(LogCommand::record);

void TraceCommand::invoke(Ref<RaraClip>) { logger.debug(text); }

void LogCommand::invoke(Ref<RaraClip> clip)
{
    Text line = clip->getFullyQualifiedName() + ": " + text;
    if (level == "error")
        logger.error(line);
    else if (level == "warn")
        logger.warn(line);
    else if (level == "debug")
        logger.debug(line);
    else
        logger.info(line);
}

void LogVarCommand::invoke(Ref<RaraClip> clip)
{
    logger.info(clip->getFullyQualifiedName() + ": " + path + " = "
        + ObjectPaths::fetchObjectByPath(clip, path)->fetchLastMember());
}
