/*
 * Ties the general manager of table rooms to roulette. The overrides give the base class the
 * injected roulette objects, and the constructor publishes the manager for code outside the room.
 */
#pragma once

#include "v00/ui/roulette/RouletteRoomManager.h"
#include "v00/ui/table/TablePopups.h"
#include "v00/ui/table/TableRoomManagerBase.h"

class IRouletteResultHandler;
class RouletteRoomPm;

// Changes nothing in its base, but gives the roulette popup a type of its own.
class RoulettePlayerKickedOutPopup : public TableKickedOutPopup {
    CLASS()
};

// The base class for the managers of roulette rooms.
class RouletteRoomManagerBase : public TableRoomManagerBase, public virtual IRouletteRoomManager {
    CLASS()
public:
    // Replaces any earlier manager. onRoomDestroyed() sets the instance back to null.
    RouletteRoomManagerBase() { RouletteRoomManager::instance = this; }

    PROPERTY Ref<RouletteRoomSignals> signals() override { return _signals; }
    PROPERTY Ref<IRouletteMainStage> rouletteMainStage() override { return _mainStage; }
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;

protected:
    Ref<TablePm> driver() override;
    Ref<ITableMainStage> tableStage() override;
    Ref<TableKickedOutPopup> createKickedOutPopup() override;
    bool isBuildingHalted(bool after) override;
    void onRoomDestroyed() override;

    INJECT Ref<RouletteRoomPm> roomPm;
    // The id must match the one registered in RouletteRoomContextBase::createContextBeans().
    INJECT_ID("rouletteResultHandler") Ref<IRouletteResultHandler> resultHandler;

private:
    INJECT Ref<RouletteRoomSignals> _signals;
    INJECT_ID("rouletteMainStage") Ref<IRouletteMainStage> _mainStage;
};
