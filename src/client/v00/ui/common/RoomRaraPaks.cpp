/*
 * Collects the names of the room's packages in one static list without duplicates, so that leaving
 * the room can unregister them. Names from several addAll() calls add up until unregisterAllPaks()
 * starts a new list.
 */
#include "v00/ui/common/RoomRaraPaks.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(RoomRaraPaks::record);

Ref<List<Text>> RoomRaraPaks::pakNames()
{
    if (!_pakNames)
        _pakNames = make<List<Text>>();
    return _pakNames;
}

void RoomRaraPaks::add(Text name)
{
    if (name.isNull() || pakNames()->contains(name))
        return;
    logger.debug("Adding Room RaraPak: {0}", name);
    // The call of pakNames() above has created the list if there was none.
    _pakNames->push(name);
}

void RoomRaraPaks::addAll(Ref<RemoteAssets> assets)
{
    for (auto asset : assets)
        add(asset->url);
}

void RoomRaraPaks::unregisterAllPaks()
{
    auto names = pakNames();
    // Detached before the loop, so that a name added meanwhile goes into a new list.
    _pakNames = nullptr;
    if (logger.isDebugEnabled()) {
        Text line = "The following Room RaraPaks will be unregistered:";
        for (auto name : names)
            line += "\n          " + name;
        logger.debug("{0}", line);
    }
    for (auto name : names) {
        logger.debug("Unregistering Room Pak: {0}", name);
        RaraPakLibrary::unregisterLibrary(name);
    }
    // Resets the request even if deleteFromCache() then ignores it, so it never carries over to
    // the next room.
    if (std::exchange(OrvantaCommons::deleteCacheOnRoomExit, false))
        deleteFromCache(names);
}

void RoomRaraPaks::deleteFromCache(Ref<List<Text>> names)
{
    if (!ApplicationPm::isDevModeOrTestPlayer())
        return;
    logger.info("== Requested to delete room's paks from cache ==");
    for (auto name : names)
        GameSignals::instance->deletePakFromCacheRequest->dispatch(name);
}
