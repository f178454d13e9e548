/*
 * Connects two events: the login response brings the jackpots, and the main clip's signal creates
 * their views. The response is stored in between, since createViews takes the jackpots from it.
 * The views live until iocDestroy, and tasks get them by jackpot id through the shared instance.
 */
#include "ui/lingoJackpot/LingoJackpotViewManager.h"

#include "GameSignals.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "pm/SlotRoomLingoJackpotPm.h"
#include "ui/lingoJackpot/LingoJackpotView.h"
#include "v00/ui/slot/SlotMainStage.h"

using View = LingoJackpotView;

void LingoJackpotViewManager::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add(this, &LingoJackpotViewManager::onRoomLoginResponse);
    SlotMainStage::instance->processMainRaraClip()->addOnce(this, &LingoJackpotViewManager::createViews);
}

void LingoJackpotViewManager::iocDestroy()
{
    instance = nullptr;
    DestroyUtils::destroyAll(_views);
    _views->clear();
}

void LingoJackpotViewManager::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    // A response of another type gives null, and createViews then makes no views.
    _roomLoginResponse = as<SlotRoomLoginResponse>(response);
}

void LingoJackpotViewManager::createViews()
{
    if (!_roomLoginResponse)
        return;
    for (auto jackpot : LingoJackpotRoomLoginData::getJackpots(_roomLoginResponse->lingoJackpots)) {
        _views->push(make<View>(jackpot));
        // init comes after the view is in the list, so getView can already find it while it sets
        // itself up.
        _views->last()->init();
    }
}

Ref<View> LingoJackpotViewManager::getView(double jackpotId) const
{
    return firstIn(_views, [&](View& view) { return view.jackpotId() == jackpotId; });
}
