/*
 * Puts a roulette room together. The factory turns a room's name into a context, the context
 * registers the classes that live in the room, and the room manager lists the paks and sets up the
 * stage. The views get the first state straight from the model, and later states reach the result
 * handler through a signal.
 */
#include "ApplicationRestartHelper.h"
#include "common/gui/GuiUtils.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/Room.h"
#include "data/roulette/RouletteResponses.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/rooms/RouletteRoomContextFactory.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteRoomAtlantic.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"

Ref<RoomType> RouletteRoomContextFactory::roomType() { return RoomType::Roulette; }

Ref<IRoomContext> RouletteRoomContextFactory::createRoomContext(Text name)
{
    // The name must match exactly. A name that is added to the factory's constructor needs a
    // branch here too, otherwise the room can't be created.
    if (name == "Atlantic")
        return make<RouletteRoomContextAtlantic>();
    throw Error("No " + roomType()->name() + " Room Context Class found for " + name);
}

Ref<Signal<Ref<RouletteRoomContextBase>>> RouletteRoomContextBase::createContextBeansSignal()
{
    // The signal is made on first use and then kept, so the clean-up is registered only once. A
    // restart removes the listeners but not the signal.
    if (!_createContextBeansSignal) {
        _createContextBeansSignal = make<Signal<Ref<RouletteRoomContextBase>>>();
        ApplicationRestartHelper::onEveryRestart({_createContextBeansSignal, &SignalBase::removeAll});
    }
    return _createContextBeansSignal;
}

void RouletteRoomContextBase::createContextBeans()
{
    addContextClass(RouletteRoomSignals::record().ref());
    addContextClass(RoomLayoutManager::record().ref(), "layoutManager");
    addContextClass(MainStageLayoutComponent::record().ref(), "mainStageLayoutComponent");
    addContextClass(RouletteRoomPm::record().ref());
    addContextClass(RouletteMainStage::record().ref(), "rouletteMainStage");
    addContextClass(RouletteResultHandler::record().ref(), "rouletteResultHandler");
    addContextClass(RouletteSpinAnimationLinkages::record().ref());
    addContextClass(RouletteSounds::record().ref());
    addContextClass(RouletteResultHistoryEntryFactory::record().ref());
    // Dispatched after the shared classes have been added, so listeners can build on them. The
    // Atlantic context adds its room manager only after this.
    createContextBeansSignal()->dispatch(this);
}

// ---- Atlantic ----

void RouletteRoomContextAtlantic::createContextBeans()
{
    RouletteRoomContextBase::createContextBeans();
    addContextClass(RouletteRoomManagerAtlantic::record().ref(), "roomManager");
}

Ref<RemoteAssets> RouletteRoomManagerAtlantic::getRoomPakUrls()
{
    auto assets = make<RemoteAssets>();
    for (auto* name : {"main", "roulette", "sounds"})
        assets->push(make<PakRemoteAsset>(getPakWithPath(name)));
    return assets;
}

Ref<RemoteAssets> RouletteRoomManagerAtlantic::getLazyLoadingPakUrls()
{
    auto assets = make<RemoteAssets>();
    assets->push(make<PakRemoteAsset>(getPakWithPath("bet-level-popup"))->downloadToDisk());
    return assets;
}

Ref<List<Ref<DemoHook>>> RouletteRoomManagerAtlantic::getDemoHooks()
{
    // The hooks of the base class are kept, and the one for the spin animation is added to them.
    auto hooks = RouletteRoomManagerBase::getDemoHooks();
    hooks->push(make<DemoHook>("Fixate Spin Animation Index")
            ->setCallback({RouletteSpinAnimationLinkages::instance, &RouletteSpinAnimationLinkages::promptFixateHook}));
    return hooks;
}

void RouletteRoomManagerAtlantic::initializeRoom()
{
    // This comes before the stage gets its clip, because the history needs the function as soon as
    // it creates an entry that no script provides.
    RouletteResultHistoryEntryFactory::instance->setFactoryFunction(make<AmericanRouletteSymbolFactory>());
    auto stage = rouletteMainStage();
    stage->processClip(GuiUtils::createClip("com.orvanta.roulette.atlantic.RouletteMainStage"));
    // The views find their clips in processClip(), so they can be filled only after it.
    stage->playersView()->initView(roomPm->currentGameData());
    stage->rouletteBoard()->initView(roomPm->currentGameData());
    // Connected last, so that no game data reaches the handler before the stage is filled.
    signals()->gameDataArrived()->add(
        {this, [this](Ref<RouletteProcessedObject> answer) { resultHandler->processGameData(answer); }});
}
