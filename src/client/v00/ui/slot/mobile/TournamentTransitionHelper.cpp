/*
 * Queues a tournament's introduction as a row of steps and hands it to runIntroduction, so the
 * sounds don't start while the row is being built. The introduction clip is created first, because
 * the steps refer to it and to its labels.
 */
#include "v00/ui/slot/mobile/TournamentTransitionHelper.h"

#include "common/tasks/ITask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

void TournamentTransitionHelper::gotoIntroduction()
{
    auto steps = beginIntroduction();
    createAndAddIntroductionOnStage("com.orvanta.tournaments.TournamentIntroduction");
    if (introductionClip)
        introductionClip->gotoAndStopFrame(0);

    steps->appendMethod([] { TournamentSounds::instance()->Intro1->play(); });
    steps->appendClipPlay(introductionClip, "#Intro1");
    steps->appendClipPlay(introductionClip, "#Intro2");
    steps->appendMethod({this, &TournamentTransitionHelper::enableSpinButton});
    // The list of controls is made now, not when this step's turn comes.
    steps->appendTask(ClipUtils::createVisibilityTask(stage->createTournamentControlsList(), true, true));
    steps->appendMethod([] { TournamentSounds::instance()->Intro3->play(); });
    steps->appendClipPlay(introductionClip, "#Intro3");
    runIntroduction(steps);
}
