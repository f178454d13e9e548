/*
 * Creates a CashRaceView for each race of the room once the slot's main clip is there, and passes
 * the model's signals on to the views. If the room has no active race, no signal is connected and
 * views() stays null, which CashRaceSpinResultTask checks before it does anything. Polled data
 * goes to all views through that task, while a like or an acknowledged race concerns the one view
 * with its definition id.
 */
#include "ui/cashRace/CashRaceViewManager.h"

#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/DestroyUtils.h"
#include "data/cashRace/CashRaceData.h"
#include "data/featurebar/FeatureBar.h"
#include "pm/cashRace/SlotRoomCashRacePm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/cashRace/CashRaceSpinResultTask.h"
#include "ui/cashRace/CashRaceView.h"
#include "v00/ui/slot/SlotMainStage.h"

void CashRaceViewManager::iocInit()
{
    instance = this;
    SlotMainStage::instance->processMainRaraClip()->addOnce(this, &CashRaceViewManager::processClip);
}

void CashRaceViewManager::iocDestroy()
{
    if (instance == this)
        instance = nullptr;
    // The member is emptied first, so code that runs during the destruction finds no views.
    DestroyUtils::destroyAll(std::exchange(_views, nullptr));
}

void CashRaceViewManager::processClip(Ref<RaraClip>)
{
    auto model = SlotRoomCashRacePm::instance;
    if (!model->isActive())
        return;
    model->pollDataArrived()->add(this, &CashRaceViewManager::onPollDataArrived);
    model->winnerLikeArrived()->add(this, &CashRaceViewManager::onWinnerLikeArrived);
    model->gameDefinitionFullyAcked()->add(this, &CashRaceViewManager::onGameDefinitionFullyAcked);
    _views = make<List<Ref<CashRaceView>>>();
    // If the art of a race is faulty, only that race is missing.
    for (auto definition : model->gameDefinitions())
        turn([&] { _views->push(make<CashRaceView>(definition, nullptr, nullptr, false)); });
}

Ref<CashRaceView> CashRaceViewManager::getViewByDefinition(double gameDefinitionId) const
{
    return firstIn(_views, [&](auto& view) { return view.gameDefinitionId() == gameDefinitionId; });
}

void CashRaceViewManager::onPollDataArrived()
{
    auto task = make<CashRaceSpinResultTask>();
    task->sourceIsSpin = false;
    task->execute();
}

void CashRaceViewManager::onWinnerLikeArrived(Ref<CashRaceWinnerLikes> winnerLikes)
{
    if (auto view = getViewByDefinition(winnerLikes->gameData->gameDefinitionId))
        view->processLike(winnerLikes);
}

void CashRaceViewManager::onGameDefinitionFullyAcked(double gameDefinitionId)
{
    auto view = getViewByDefinition(gameDefinitionId);
    if (!view)
        return;
    auto model = SlotRoomCashRacePm::instance;
    // Queued, so that it waits for an update or a result popup that is still running in this view.
    // The model may have no game for the race by now, and then the view goes back to waiting.
    view->updateQueue()->enqueueTask(
        make<CashRaceSpinTask>(view, model->getGameDataByDefinition(gameDefinitionId), false));
    model->scheduleNextDataPolling();
}
