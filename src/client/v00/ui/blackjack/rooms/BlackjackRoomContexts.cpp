/*
 * Assembles the objects of a blackjack room: the factory maps the "Nevada" variant to its context
 * class, the base context adds what variants share, and the Nevada context then adds its room
 * manager.
 */
#include "v00/ui/blackjack/rooms/BlackjackRoomContexts.h"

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
    : TableRoomContextFactory(RoomType::Blackjack, {{"Nevada", BlackjackRoomContextNevada::record().ref()}})
{
}

void BlackjackRoomContextBase::createContextBeans()
{
    addContextClass(BlackjackRoomSignals::record().ref());
    addContextClass(BlackjackRoomPm::record().ref());
    addContextClass(RoomLayoutManager::record().ref(), "layoutManager");
    addContextClass(MainStageLayoutComponent::record().ref(), "mainStageLayoutComponent");
    // The id must match the one in the INJECT_ID of BlackjackRoomManagerBase, which gets its main
    // stage by it.
    addContextClass(BlackjackMainStage::record().ref(), "blackjackMainStage");
    addContextClass(BlackjackSounds::record().ref());
    addContextClass(BlackjackGameProperties::record().ref());
    createContextBeansSignal()->dispatch(this);
}

void BlackjackRoomContextNevada::createContextBeans()
{
    // The base class goes first, so the signals, model and stage that the manager has injected are
    // registered before the manager itself.
    BlackjackRoomContextBase::createContextBeans();
    addContextClass(BlackjackRoomManagerNevada::record().ref(), "roomManager");
}
