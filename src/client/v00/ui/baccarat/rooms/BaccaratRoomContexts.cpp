/*
 * Registers the objects that make up a baccarat room. The factory maps the table name "Macau" to
 * its context class. That context first lets the base class register the shared objects and
 * dispatch the signal for additions, and then adds its own room manager.
 */
#include "v00/ui/baccarat/rooms/BaccaratRoomContexts.h"

#include "data/lobby/Room.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/baccarat/BaccaratGameLog.h"
#include "v00/ui/baccarat/BaccaratGameProperties.h"
#include "v00/ui/baccarat/BaccaratMainStage.h"
#include "v00/ui/baccarat/BaccaratRoomSignals.h"
#include "v00/ui/baccarat/BaccaratSounds.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"
#include "v00/ui/baccarat/rooms/BaccaratRoomManager.h"

BaccaratRoomContextFactory::BaccaratRoomContextFactory()
    : TableRoomContextFactory(RoomType::Baccarat, {{"Macau", BaccaratRoomContextMacau::record().ref()}})
{
}

void BaccaratRoomContextBase::createContextBeans()
{
    // The ids given below must match those that the room manager's injected fields ask for, such
    // as "baccaratMainStage".
    addContextClass(BaccaratRoomSignals::record().ref());
    addContextClass(BaccaratRoomPm::record().ref());
    addContextClass(BaccaratGameLog::record().ref());
    addContextClass(RoomLayoutManager::record().ref(), "layoutManager");
    addContextClass(MainStageLayoutComponent::record().ref(), "mainStageLayoutComponent");
    addContextClass(BaccaratResultHandler::record().ref(), "baccaratResultHandler");
    addContextClass(BaccaratMainStage::record().ref(), "baccaratMainStage");
    addContextClass(BaccaratSounds::record().ref());
    addContextClass(BaccaratGameProperties::record().ref());
    createContextBeansSignal()->dispatch(this);
}

void BaccaratRoomContextMacau::createContextBeans()
{
    // Has to run first: the manager added next has the signals, the model, the result handler and
    // the main stage injected.
    BaccaratRoomContextBase::createContextBeans();
    addContextClass(BaccaratRoomManagerMacau::record().ref(), "roomManager");
}
