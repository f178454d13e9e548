/*
 * Serves a package out of the library that embeds it. The constructor searches the definitions
 * once for the registered name and keeps the matching bytes, and the load task later gets these
 * same bytes, so the ids and names passed to the two methods are ignored.
 */
#include "gpu/IRaraPakAvailabilityHelper.h"

#include "common/tasks/NoOpTask.h"
#include "starpak/definition/BinaryDataDefinition.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"
#include "ui/application/loaders/RaraPakBytesLoadTask_CachedBytes.h"

EmbeddedRaraPakAvailabilityHelper::EmbeddedRaraPakAvailabilityHelper(Ref<RaraPak> library, Text externalPakName)
{
    // If several definitions have the same name, use the last one.
    for (auto definition : library->definitions())
        if (auto embedded = as<EmbeddedRaraPakDefinition>(definition);
            embedded && EmbeddedRaraPakDefinition::registeredName(library->name(), embedded->name) == externalPakName)
            if (auto binary = as<BinaryDataDefinition>(library->getDefinition(embedded->binaryDataDefinitionId)))
                _bytes = binary->bytes();
}

// The bytes come with the outer package, so there is nothing to fetch.
Ref<ITask> EmbeddedRaraPakAvailabilityHelper::createMediaDownloadToDiskTask(Text, Text) { return make<NoOpTask>(); }

Ref<IRaraPakBytesLoadTask> EmbeddedRaraPakAvailabilityHelper::createPakBytesLoadTask(Text)
{
    return make<RaraPakBytesLoadTask_CachedBytes>(_bytes);
}
