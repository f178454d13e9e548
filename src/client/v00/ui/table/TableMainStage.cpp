/*
 * Hands the table's clip to each view as it is added, and keeps the views in one list with the
 * challenge manager and the room's dynamic views, so that destroy() reaches them all.
 */
#include "v00/ui/table/TableMainStage.h"

#include "common/utils/DestroyUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/table/TableView.h"

void TableMainStage::processClip(Ref<RaraClip> clip)
{
    _mainClip = clip;
    buildViews();
    challengeViewManager = SharedMap::invoke("ChallengeViewManager.processClip", arrayOf(clip));
    _parts->push(challengeViewManager);
    for (auto view : RoomDynamicAssetView::initViews(SharedRoomManager::instance->roomId()))
        _parts->push(view);
}

void TableMainStage::add(Ref<TableView> view)
{
    _parts->push(view);
    view->process(_mainClip);
}

void TableMainStage::destroy()
{
    _mainClip = nullptr;
    challengeViewManager = nullptr;
    // The list is emptied before the views are destroyed, so view() finds none of them meanwhile.
    auto parts = _parts->copy();
    _parts->clear();
    DestroyUtils::destroyAll(parts);
}
