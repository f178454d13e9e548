/*
 * Registers the classes whose objects a roulette room shares, some of them with an id. Modules and
 * scripts can then add their own through a signal.
 */
#include "v00/ui/roulette/RouletteRoomContextBase.h"

#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"

void RouletteRoomContextBase::createContextBeans()
{
    addContextClass(RouletteRoomSignals::record().ref());
    addContextClass(RoomLayoutManager::record().ref(), "layoutManager");
    addContextClass(MainStageLayoutComponent::record().ref(), "mainStageLayoutComponent");
    addContextClass(RouletteRoomPm::record().ref());
    // RouletteRoomManagerBase asks for this id and for "rouletteResultHandler" by the same
    // strings, so a change has to be made in both places.
    addContextClass(RouletteMainStage::record().ref(), "rouletteMainStage");
    addContextClass(RouletteResultHandler::record().ref(), "rouletteResultHandler");
    addContextClass(RouletteSpinAnimationLinkages::record().ref());
    addContextClass(RouletteSounds::record().ref());
    addContextClass(RouletteResultHistoryEntryFactory::record().ref());
    // Comes last, so that listeners find the classes above already registered.
    createContextBeansSignal()->dispatch(this);
}
