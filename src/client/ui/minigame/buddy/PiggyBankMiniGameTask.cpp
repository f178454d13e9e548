/*
 * Shows what the broken piggy bank held, pays it, and then hands the new state of the bank to
 * PiggyBankPm. startGameImpl() queues the animations, the payment and updateBank() in this order,
 * so the bank changes only after the payment has been started. setMiniGameData() has to run before
 * the other steps, because they read _data.
 */
#include "ui/minigame/buddy/PiggyBankMiniGameTask.h"

#include "Brand.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/minigame/MiniGameData.h"
#include "data/piggyBanks/PiggyBank.h"
#include "platform/display/DisplayObject.h"
#include "pm/PiggyBankPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"

void PiggyBankMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<PiggyBankBreakMiniGameData>(data); }
Ref<MiniGameData> PiggyBankMiniGameTask::gameData() { return _data; }

Ref<List<Text>> PiggyBankMiniGameTask::getPakUrls()
{
    auto urls = _data->pakUrls();
    if (Brand::Mirtaz->isActive())
        urls->append(*registerChapterArt(chapterBuddyOf(nullptr)));
    return urls;
}

void PiggyBankMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.piggyBank.PiggyBankMiniGamePopup");
    if (!_mainView)
        return;
    CustomizedView::create()
        ->numericLabel("coinsLabel", _data->winAmount())
        ->winAmount(_data->winAmount())
        ->numericLabel("energyLabel", _data->energy)
        ->apply(_mainView);
    notifyAspect<"PiggyBankMiniGameTask">(named("task", this, "mainView", _mainView, "gameData", _data));
}

void PiggyBankMiniGameTask::startGameImpl()
{
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("closeButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    // Without launched coins there is neither a payment nor a delay, but the bank is still updated
    // before the completion.
    if (launchesCoins()) {
        steps->appendMethod({this, &PiggyBankMiniGameTask::pay});
        steps->appendTask(hideOrWait("delayBeforeClose", 500));
    }
    steps->appendMethod({this, &PiggyBankMiniGameTask::updateBank});
    steps->appendMethod({this, &PiggyBankMiniGameTask::dispatchComplete});
    steps->execute();
}

void PiggyBankMiniGameTask::pay()
{
    grantUnseen();
    fly(coinsSourceOr("closeButton"), _data->winAmount(), _data->energy);
}

void PiggyBankMiniGameTask::grantImpl()
{
    // The same condition as in startGameImpl(), so no path credits coins that aren't launched.
    if (!launchesCoins())
        return;
    addCoins(std::max(_data->winAmount(), 0.));
    if (Brand::Mirtaz->isActive())
        addEnergy(_data->energy);
}

void PiggyBankMiniGameTask::updateBank()
{
    // The flag is set first. Whichever comes first, the sequence or destroy(), does the update,
    // and the later call does nothing.
    if (!std::exchange(_isBankUpdated, true) && _data->piggyBank && PiggyBankPm::instance)
        PiggyBankPm::instance->update(_data->piggyBank);
}
