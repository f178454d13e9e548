/*
 * Answers whether a native extension is to be left out, from a list of names and a flag that
 * overrides it, both held by one object that the first call of instance creates.
 */
#include "services/device/NexesManager.h"

#include "platform/log/Log.h"

Ref<NexesManager> NexesManager::instance()
{
    if (!_instance)
        _instance = make<NexesManager>();
    return _instance;
}

bool NexesManager::isIgnoreNex(Ref<NexName> nexName)
{
    Text name = nexName->name();
    // Null entries are skipped, and names are compared instead of objects.
    bool isListed = std::ranges::any_of(ignoreList->items(), [&](auto& each) { return each && each->name() == name; });
    Log(record).info("{0}{1}",
        _ignoreAll     ? "Ignoring ALL NEXes. Ignoring following NEX: "
            : isListed ? "Ignoring following NEX: "
                       : "NOT Ignoring following NEX: ",
        name);
    return _ignoreAll || isListed;
}

void NexesManager::ignoreAllNexes()
{
    _ignoreAll = true;
    Log(record).info("Ignoring ALL NEXes");
}
