#include "v00/ui/blackjack/rooms/BlackjackRoomContexts.h"

#include "ApplicationRestartHelper.h"
#include "data/lobby/Room.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/blackjack/BlackjackGameProperties.h"
#include "v00/ui/blackjack/BlackjackMainStage.h"
#include "v00/ui/blackjack/BlackjackRoomSignals.h"
#include "v00/ui/blackjack/BlackjackSounds.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"
#include "v00/ui/blackjack/rooms/BlackjackRoomManager.h"

BlackjackRoomContextFactory::BlackjackRoomContextFactory()
{
    _contextClasses->set("Nevada", BlackjackRoomContextNevada::record().ref());
}

Ref<RoomType> BlackjackRoomContextFactory::roomType() { return RoomType::Blackjack; }

Ref<Signal<Ref<RoomContextBase>>> BlackjackRoomContextBase::createContextBeansSignal()
{
    if (!_createContextBeansSignal) {
        _createContextBeansSignal = make<Signal<Ref<RoomContextBase>>>();
        ApplicationRestartHelper::onEveryRestart({_createContextBeansSignal, &SignalBase::removeAll});
    }
    return _createContextBeansSignal;
}

void BlackjackRoomContextBase::createContextBeans()
{
    addContextClass(BlackjackRoomSignals::record().ref());
    addContextClass(BlackjackRoomPm::record().ref());
    addContextClass(RoomLayoutManager::record().ref(), "layoutManager");
    addContextClass(MainStageLayoutComponent::record().ref(), "mainStageLayoutComponent");
    addContextClass(BlackjackMainStage::record().ref(), "blackjackMainStage");
    addContextClass(BlackjackSounds::record().ref());
    addContextClass(BlackjackGameProperties::record().ref());
    createContextBeansSignal()->dispatch(this);
}

void BlackjackRoomContextNevada::createContextBeans()
{
    BlackjackRoomContextBase::createContextBeans();
    addContextClass(BlackjackRoomManagerNevada::record().ref(), "roomManager");
}
