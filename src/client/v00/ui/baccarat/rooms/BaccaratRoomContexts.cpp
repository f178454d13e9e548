#include "v00/ui/baccarat/rooms/BaccaratRoomContexts.h"

#include "ApplicationRestartHelper.h"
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
{
    _contextClasses->set("Macau", BaccaratRoomContextMacau::record().ref());
}

Ref<RoomType> BaccaratRoomContextFactory::roomType() { return RoomType::Baccarat; }

Ref<Signal<Ref<RoomContextBase>>> BaccaratRoomContextBase::createContextBeansSignal()
{
    if (!_createContextBeansSignal) {
        _createContextBeansSignal = make<Signal<Ref<RoomContextBase>>>();
        ApplicationRestartHelper::onEveryRestart({_createContextBeansSignal, &SignalBase::removeAll});
    }
    return _createContextBeansSignal;
}

void BaccaratRoomContextBase::createContextBeans()
{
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
    BaccaratRoomContextBase::createContextBeans();
    addContextClass(BaccaratRoomManagerMacau::record().ref(), "roomManager");
}
