/*
 * Builds the two sequences that the base flow plays for a win and for no win, using only the
 * ready-made steps of the win display helper and the message area.
 */
#include "v00/ui/slot/flow/RegularSpinHandlerDefault.h"

#include "common/tasks/TaskSequence.h"
#include "data/slot/SpinResult.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"

Ref<TaskSequence> RegularSpinHandlerDefault::createWinTaskSequence()
{
    auto display = createWinDisplayHelper();
    // Counting up the amount doesn't hold up the sequence, so the sound and the symbols follow
    // while the number still rises.
    display->installMethod({this, &RegularSpinHandlerDefault::showDoubleUpButton});
    display->installMethod({this, &RegularSpinHandlerDefault::tickupSlotViewsWithWinAmount});
    display->installSoundPlayback();
    display->installIntroductions();
    display->installShowCase();
    display->installToggle(currentSpinResult()->getPayoutSpinResultFeatures()->size() > 1, false, toggleDelay());
    return display->getSequence();
}

Ref<TaskSequence> RegularSpinHandlerDefault::createNoWinTaskSequence()
{
    auto tasks = make<TaskSequence>();
    tasks->appendAsyncMethod({this, &RegularSpinHandlerDefault::updateMessageAreaOnNoWin});
    return tasks;
}
