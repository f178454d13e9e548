/*
 * Shows the rewards in a message at the XP bar and ends before the message goes. A sequence of
 * delays reveals the rows, lets the coins fly with the first one and starts a separate timer that
 * hides the message. A tap can hide it earlier; whichever comes first clears the message, and the
 * other then finds nothing to do.
 */
#include "ui/levelUp/LevelUpXpBarTask.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/TouchHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/levelUp/LevelUpPresentations.h"
#include "ui/topbar/ITopBarView.h"

constexpr const char* kFanfare = "com.orvanta.levelUp.sounds.LevelUp";
// With three rewards 550 ms apart, the rows take 450 + 3 * 550 = 2100 ms. The task ends 2800 ms
// later, at 4900 ms, and the message begins to hide at 7100 ms.
constexpr int kComingMs = 450, kUntilGameGoesOnMs = 2800, kReadingMs = 5000, kGoingMs = 400;

LevelUpXpBarTask::LevelUpXpBarTask(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter)
    : _rewards(make<LevelUpRewards>(userPm, levelNumberBefore, levelNumberAfter))
{
}

void LevelUpXpBarTask::executeImpl(Ref<ExecutionContext>)
{
    _rewards->moveBarOn();
    auto rows = showMessage();
    // Without a message there is nothing to wait for, so the task ends at once. The bar has
    // already moved on.
    if (!_message)
        return dispatchComplete();

    auto steps = make<TaskSequence>();
    // Otherwise the message would never disappear if the coins can't fly.
    steps->setSkipsFailures(true);
    steps->appendDelay(kComingMs);
    for (auto row : rows) {
        steps->appendMethod({this, [row] { LevelUpRewards::reveal(row); }});
        // Coins are added first to the rewards, so if there are any, the first row is theirs and
        // they fly from its icon. Otherwise pay does nothing.
        if (row == rows->first())
            steps->appendMethod({_rewards, &LevelUpRewards::pay}, {row->fishRaraClip("kind")});
        steps->appendDelay(timeBetweenRewards());
    }
    // The timer runs outside the sequence, which therefore doesn't wait for it.
    steps->appendMethod(
        {this, [this] { TimeoutHelper::invokeLater({this, &LevelUpXpBarTask::hideMessage}, kReadingMs); }});
    steps->appendDelay(kUntilGameGoesOnMs);
    steps->getCompleteSignal()->addOnce(this, &LevelUpXpBarTask::dispatchComplete);
    steps->execute();
}

// Returns null and leaves _message null if there is no top bar, no holder or no clip. Otherwise it
// replaces whatever the holder contains, and returns the rows still hidden.
Ref<List<Ref<RaraClip>>> LevelUpXpBarTask::showMessage()
{
    auto topBar = TopBarViewHelper::getInstance();
    auto holder = topBar ? topBar->getXpLevelView()->getLevelUpMessageHolder() : nullptr;
    _message = holder ? GuiUtils::createClipIfExists("com.orvanta.levelUp.LevelUpMessage") : nullptr;
    if (!_message)
        return nullptr;
    _highlight = topBar->getXpLevelView()->getLevelUpHighlightClip();
    ClipUtils::gotoAndPlayIfExists(_highlight, "#Highlight_Show");
    RaraPakLibrary::playSoundSafely(kFanfare);
    _touches = make<TouchHelper>(_message);
    _touches->clicked()->addOnce(this, &LevelUpXpBarTask::hideMessage);
    GuiUtils::removeAllAndSet(holder, _message);
    _message->gotoAndPlayIfExists("#Show");
    return _rewards->fill(_message);
}

void LevelUpXpBarTask::hideMessage()
{
    // Clearing the field first makes a second call, from the timer after a tap, do nothing.
    auto message = std::exchange(_message, nullptr);
    // The next level's message may have taken its place.
    if (!message || !message->stage())
        return;
    _touches->destroy();
    message->gotoAndPlayIfExists("#Hide");
    // Reached only by a message that is still on the stage, so an old one can't switch off the
    // highlight of its successor.
    ClipUtils::gotoAndPlayIfExists(_highlight, "#Highlight_Hide");
    // Leaves the "#Hide" animation its 400 ms before the clip is removed.
    TimeoutHelper::invokeLater(GuiUtils::removeFromParentFunction(message), kGoingMs);
}
