/*
 * Shows the moves that were won, with the quest's board if there is one, and lets the player
 * either collect or go on to the board. The buttons stay off until waitForChoice() turns them on.
 * It keeps the choice in _opensQuest, which finish() reads after the view has played its
 * outroduction.
 */
#include "ui/minigame/rewards/PrizeQuestMovesMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskSequence.h"
#include "data/minigame/RewardMiniGameData.h"
#include "data/prizeQuest/PrizeQuest.h"
#include "pm/PrizeQuestPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/prizeQuest/PrizeQuestView.h"

void PrizeQuestMovesMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<PrizeQuestMovesMiniGameData>(data);
}

Ref<MiniGameData> PrizeQuestMovesMiniGameTask::gameData() { return _data; }

void PrizeQuestMovesMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.minigame.prizeQuest.PrizeQuestMovesMiniGamePopup");
    if (!_mainView)
        return;
    auto parts = CustomizedView::create()->numericLabel("quantityLabel", _data->quantity);
    if (auto quest = _data->prizeQuest)
        parts->processRaraClip(
            "prizeQuestView", {this, [quest](Ref<RaraClip> board) { make<PrizeQuestView>(quest)->init(board); }});
    parts->apply(_mainView);
}

void PrizeQuestMovesMiniGameTask::startGameImpl()
{
    allowChoice(false);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendAsyncMethod({this, &PrizeQuestMovesMiniGameTask::waitForChoice});
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &PrizeQuestMovesMiniGameTask::finish});
    steps->execute();
}

void PrizeQuestMovesMiniGameTask::allowChoice(bool allowed)
{
    for (auto* name : {"collectButton", "openQuestButton"})
        if (auto button = _mainView->fishSmartButton(name))
            button->setResponsive(allowed);
}

void PrizeQuestMovesMiniGameTask::waitForChoice(Ref<Signal<>> done)
{
    auto collect = _mainView->fishSmartButton("collectButton"), open = _mainView->fishSmartButton("openQuestButton");
    // A view with neither button offers nothing to click, and the sequence would wait forever. So
    // the step ends here.
    if (!collect && !open)
        return done->dispatch();
    allowChoice(true);
    auto choose = [=, this](Ref<SmartButton> chosen) {
        // Each button has a one-time listener of its own. Turning both off at the first click
        // keeps the other one from dispatching done again and changing _opensQuest.
        allowChoice(false);
        _opensQuest = chosen == open;
        done->dispatch();
    };
    for (auto& button : {collect, open})
        if (button)
            button->clickedWithButton()->addOnce(this, choose);
}

void PrizeQuestMovesMiniGameTask::grantImpl()
{
    if (_data->prizeQuest)
        PrizeQuestPm::instance->updateQuest(_data->prizeQuest);
}

void PrizeQuestMovesMiniGameTask::finish()
{
    // The order matters: grant() hands the new quest to PrizeQuestPm, and the popup then reads it
    // back from there by its id. Opened first, the board would be looked up before the update.
    turn([this] {
        grant();
        if (_opensQuest && _data->prizeQuest)
            PrizeQuestView::showInPopup(PrizeQuestPm::instance->getPrizeQuest(_data->prizeQuest->id));
    });
    dispatchComplete();
}
