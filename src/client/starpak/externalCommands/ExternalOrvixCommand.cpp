/*
 * Runs label commands between two aspect hooks, and marks clips for commands that run once.
 */
#include "starpak/externalCommands/ExternalOrvixCommand.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "starpak/definition/RaraPakTagId.h"

void ExternalOrvixCommand::invoke(Ref<RaraClip> clip)
{
    // A hook that returns true replaces the command, and the second hook is skipped too.
    if (notifyAspect<"ExternalOrvixCommand.invoke">(this, clip))
        return;
    invokeImpl(clip);
    notifyAspect<"ExternalOrvixCommand.invoke.after">(this, clip);
}

Ref<RaraPakTagId> ExternalOrvixCommand::getPakTagId() { return RaraPakTagId::Tag_RunNativeFunctionCommand; }

bool ExternalOrvixCommand::installed(Ref<RaraClip> clip, Text key)
{
    if (clip->containsClientProperty(key))
        return true;
    // Only the key's presence counts, not its value.
    clip->putClientProperty(key, "1");
    return false;
}

LabelPieces::LabelPieces(const Text& label, const char* mark) : _pieces(CollectionUtils::tokenize(label, mark)) {}
