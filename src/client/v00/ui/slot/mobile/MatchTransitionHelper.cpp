/*
 * Builds the changes of the main stage around a match. The introduction and the outroduction are
 * sequences: their steps are queued first and run when the stage gets the finished sequence.
 * Continuing a match skips the show and switches the controls at once. All three swap the main
 * game controls and the other contests for the match controls, or back.
 */
#include "v00/ui/slot/mobile/MatchTransitionHelper.h"

#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"

static constinit Log logger(MatchTransitionHelper::record);

// Appends nothing if there is no top bar or if it offers no task, so the introduction goes on
// without the highlight. The top bar is looked up while the sequence is built, not when the step
// runs.
static void appendTopBarHighlight(const Ref<TaskSequence>& steps, bool visible)
{
    if (auto topBar = TopBarViewHelper::getInstance())
        if (auto highlight = topBar->getHighlightVisibilityTask(visible))
            steps->appendTask(highlight);
}

void MatchTransitionHelper::gotoMatchIntroduction()
{
    auto steps = beginIntroduction();
    logger.debug("createAndAddIntroductionOnStage - begin");
    // This must come before the clip steps below, because they take introductionClip at the time
    // they are appended.
    createAndAddIntroductionOnStage("com.orvanta.matches.MatchIntroduction");
    logger.debug("createAndAddIntroductionOnStage - end");

    // playing() returns a function, so the sound starts when the sequence reaches this step. A
    // call of play() here would sound while the sequence is still being built.
    steps->appendMethod(MatchSoundPlayer::playing(MatchSoundRole::MatchIntroduction1));
    steps->appendClipPlay(introductionClip, "#Intro1");
    appendTopBarHighlight(steps, true);
    steps->appendMethod(MatchSoundPlayer::playing(MatchSoundRole::MatchIntroduction2));
    // The displayed balance and score change between the two highlight steps, while the top bar is
    // emphasized.
    steps->appendMethod([] {
        UserPm::instance->updateVisualBalanceFromModel();
        UserPm::instance->updateVisualUserScore();
    });
    appendTopBarHighlight(steps, false);
    steps->appendClipPlay(introductionClip, "#Intro2");
    // The button is released before the controls appear and "#Intro3" plays, so the player can
    // spin without waiting for the end. The completion of the sequence calls the same method
    // again.
    steps->appendMethod({this, &MatchTransitionHelper::enableSpinButton});
    steps->appendLogMessage("Before Show Controls");
    steps->appendTask(ClipUtils::createVisibilityTask(stage->createMatchControlsList(), true, true));
    steps->appendLogMessage("After Show Controls");
    steps->appendMethod(MatchSoundPlayer::playing(MatchSoundRole::MatchIntroduction3));
    steps->appendClipPlay(introductionClip, "#Intro3");
    runIntroduction(steps);
}

void MatchTransitionHelper::gotoMatchContinue()
{
    // The tasks are executed directly instead of being queued. No clip is created and the spin
    // button is left alone.
    stage->createMainGameControlsVisibilityTask(false, false)->execute();
    setOtherContestsVisible(false);
    ClipUtils::createVisibilityTask(stage->createMatchControlsList(), true, false)->execute();
}

void MatchTransitionHelper::gotoMatchOutroduction()
{
    auto steps = make<TaskSequence>();
    steps->appendTask(ClipUtils::createVisibilityTask(stage->createMatchControlsList(), false, true));
    steps->appendTask(stage->createMainGameControlsVisibilityTask(true, true));
    steps->appendMethod({this, &MatchTransitionHelper::setOtherContestsVisible, true});
    // The view drops its signals before it gives its side back, and both happen only after the
    // main controls and the other contests have returned.
    steps->appendMethod({stage->matchPlayersView(), &MatchPlayersView::clearSignals});
    steps->appendMethod({stage->matchPlayersView(), &MatchPlayersView::giveSideBack});
    stage->runTransition(steps);
}

// Adds the jackpot view to the contests that the base class switches. The step queued by
// beginIntroduction() ends up here too.
void MatchTransitionHelper::setOtherContestsVisible(bool visible)
{
    ContestTransitionHelper::setOtherContestsVisible(visible);
    stage->raraJackpotDataView()->setVisible(visible);
}

void MatchTransitionHelper::onFirstSpinRequest()
{
    logger.debug("onFirstSpinRequest");
    // The base call is essential: it marks that a spin has begun and fades out the introduction
    // clip.
    ContestTransitionHelper::onFirstSpinRequest();
}
