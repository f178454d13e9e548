/*
 * Leads from the status of a promotion to its claim, and from there to the mini game with the
 * prize. A promotion that can't be claimed gets an error popup instead, and one without a prize to
 * show ends the task unclaimed. Whatever is shown goes through show(), which completes the task
 * when its sequence ends.
 */
#include "ui/lobby/login/ShowPromotionsOnLoginTask.h"

#include "common/tasks/TaskSequence.h"
#include "data/minigame/MiniGameData.h"
#include "data/promotion/PromotionData.h"
#include "pm/PromotionPm.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/promotions/PromotionErrorPopup.h"

ShowPromotionsOnLoginTask::ShowPromotionsOnLoginTask() : _promotionPm(PromotionPm::instance) {}

bool ShowPromotionsOnLoginTask::wantsToStart(Ref<ExecutionContext>) { return _promotionPm->isPromotionValid(); }

void ShowPromotionsOnLoginTask::executeImpl(Ref<ExecutionContext>)
{
    auto promotion = _promotionPm->promotion();
    if (promotion->status != PromotionClaimStatus::GoodToClaim)
        return show(make<PromotionErrorPopup>(promotion));
    // Doesn't use up the code for a prize that this version can't show.
    auto prize = promotion->miniGameData();
    if (!prize)
        return dispatchComplete();
    _promotionPm->claimPromotion({this, [this, prize](Ref<ClaimPromotionResponse> claimed) {
                                      // The prize was paid by the claim, not by the call that returned the promotion.
                                      if (claimed)
                                          prize->setCallTimes(claimed->callTimes());
                                      // A missing answer is passed on as a missing prize, so the
                                      // task completes without a game.
                                      onClaimEnded(claimed ? prize : nullptr);
                                  }});
}

void ShowPromotionsOnLoginTask::onClaimEnded(Ref<MiniGameData> prize)
{
    Ref<ITask> game;
    // Runs as a turn of its own: if creating the game fails, `game` stays null and the task still
    // completes below.
    if (prize)
        turn([&] { game = MiniGameTaskFactory::createMiniGamePopupOrTask("Promotion", prize); });
    game ? show(game) : dispatchComplete();
}

void ShowPromotionsOnLoginTask::show(Ref<ITask> task)
{
    auto tasks = make<TaskSequence>();
    // A popup or game that fails must not keep the login waiting.
    tasks->setSkipsFailures(true);
    tasks->appendTask(task);
    tasks->getCompleteSignal()->addOnce(this, &ShowPromotionsOnLoginTask::dispatchComplete);
    tasks->execute();
}
