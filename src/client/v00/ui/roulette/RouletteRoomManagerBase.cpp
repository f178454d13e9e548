/*
 * Supplies the general table manager with what is specific to roulette: the model, the stage, the
 * popup and the hooks.
 */
#include "v00/ui/roulette/RouletteRoomManagerBase.h"

#include "common/utils/AspectHooks.h"
#include "data/lobby/DemoHook.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"

Ref<List<Ref<DemoHook>>> RouletteRoomManagerBase::getDemoHooks() { return make<List<Ref<DemoHook>>>(); }
Ref<TablePm> RouletteRoomManagerBase::driver() { return roomPm; }
Ref<ITableMainStage> RouletteRoomManagerBase::tableStage() { return _mainStage; }

Ref<TableKickedOutPopup> RouletteRoomManagerBase::createKickedOutPopup()
{
    return make<RoulettePlayerKickedOutPopup>();
}

bool RouletteRoomManagerBase::isBuildingHalted(bool after)
{
    // The name of a hook is a template argument and can't be chosen at run time, hence the two
    // calls.
    return after ? notifyAspect<"RouletteRoomManagerBase.initializeRoom.after">()
                 : notifyAspect<"RouletteRoomManagerBase.initializeRoom.before">();
}

void RouletteRoomManagerBase::onRoomDestroyed()
{
    // Undoes what the constructor has set, so that nobody reaches a closed room through it.
    RouletteRoomManager::instance = nullptr;
    TableRoomManagerBase::onRoomDestroyed();
}
