/*
 * Puts together the Atlantic room: the context registers the room manager, which names the paks to
 * load, adds a hook for choosing the spin animation and builds the stage. From then on, game data
 * that arrives goes from the room's signal to the result handler, which shows it.
 */
#include "v00/ui/roulette/rooms/atlantic/RouletteRoomAtlantic.h"

#include "common/gui/GuiUtils.h"
#include "data/lobby/DemoHook.h"
#include "data/roulette/RouletteResponses.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteRoomSignals.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"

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

Ref<List<Ref<DemoHook>>> RouletteRoomManagerAtlantic::getDemoHooks()
{
    auto hooks = RouletteRoomManagerBase::getDemoHooks();
    // Added to the base class's hooks, which stay available.
    hooks->push(make<DemoHook>("Fixate Spin Animation Index")
            ->setCallback({RouletteSpinAnimationLinkages::instance, &RouletteSpinAnimationLinkages::promptFixateHook}));
    return hooks;
}

void RouletteRoomManagerAtlantic::initializeRoom()
{
    RouletteResultHistoryEntryFactory::instance->setFactoryFunction(make<AmericanRouletteSymbolFactory>());
    createChips("com.orvanta.roulette.Chip");
    rouletteMainStage()->processClip(GuiUtils::createClip("com.orvanta.roulette.atlantic.RouletteMainStage"));
    // Connected last, so that no answer reaches the result handler through this signal before the
    // stage has its clip.
    signals()->gameDataArrived()->add(
        this, [this](Ref<RouletteProcessedObject> answer) { resultHandler->processGameData(answer); });
}
