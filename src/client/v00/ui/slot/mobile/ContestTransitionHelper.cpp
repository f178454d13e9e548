#include "v00/ui/slot/mobile/ContestTransitionHelper.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/ClipUtils.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/mobile/MatchTransitionHelper.h"
#include "v00/ui/slot/mobile/TournamentTransitionHelper.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"
#include "v00/ui/slot/tournaments/TournamentSounds.h"

static constinit Log logger(MatchTransitionHelper::record);

ContestTransitionHelper::ContestTransitionHelper(Ref<SlotMainStage> stage) : stage(stage) {}

Ref<TaskSequence> ContestTransitionHelper::beginIntroduction()
{
    stage->spinButton()->setEnabled(false);
    stage->spinButton()->showEnabled(false);
    auto steps = make<TaskSequence>();
    steps->appendTask(stage->createMainGameControlsVisibilityTask(false, false));
    steps->appendMethod({this, &ContestTransitionHelper::setOtherContestsVisible, false});
    return steps;
}

void ContestTransitionHelper::createAndAddIntroductionOnStage(Text linkageBeginning)
{
    Text linkage = linkageBeginning + (Platform::current->isMobile() ? "Mobile" : "Web");
    introductionClip = GuiUtils::createClipIfExists(linkage);
    auto layer = stage->slotReelsManager->getWinPaintLayer();
    layer->clear();
    if (!introductionClip) {
        logger.error("The contest begins without its introduction: no package has " + linkage);
        return;
    }
    layer->addOnCenter(introductionClip);
    // The next spin clears the layer at once, but the clip is to fade out. So it moves to just above the layer.
    introductionClip->setTouchable(false);
    GuiUtils::setLocation(introductionClip, GuiUtils::convertPoint(introductionClip, layer->parent()));
    layer->parent()->addChildAt(introductionClip, GuiUtils::getIndexInParent(layer) + 1);
}

void ContestTransitionHelper::runIntroduction(Ref<TaskSequence> introduction)
{
    introduction->getCompleteSignal()->addOnce({this, &ContestTransitionHelper::enableSpinButton});
    stage->runTransition(introduction);
    stage->slotRoomSignals->spinRequest()->addOnce({this, &ContestTransitionHelper::onFirstSpinRequest});
}

void ContestTransitionHelper::setOtherContestsVisible(bool visible)
{
    stage->slotLeaderboardDataView()->setVisible(visible);
    stage->betLeaderboardViewManager()->setVisible(visible);
}

void ContestTransitionHelper::enableSpinButton()
{
    stage->spinButton()->showEnabled(true);
    // A spin that began meanwhile has the button in its own hands.
    if (!_hasSpun)
        stage->spinButton()->setEnabled(true);
}

void ContestTransitionHelper::onFirstSpinRequest()
{
    _hasSpun = true;
    stage->spinButton()->showEnabled(true);
    if (introductionClip)
        TweenUtils::hide(introductionClip, 0.5, {this, &ContestTransitionHelper::removeIntroduction});
}

void ContestTransitionHelper::removeIntroduction() { std::exchange(introductionClip, nullptr)->removeFromParent(); }

// ---- Matches ----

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
    createAndAddIntroductionOnStage("com.orvanta.matches.MatchIntroduction");
    logger.debug("createAndAddIntroductionOnStage - end");

    steps->appendMethod(MatchSoundPlayer::playing(MatchSoundRole::MatchIntroduction1));
    steps->appendClipPlay(introductionClip, "#Intro1");
    appendTopBarHighlight(steps, true);
    steps->appendMethod(MatchSoundPlayer::playing(MatchSoundRole::MatchIntroduction2));
    steps->appendMethod([] {
        UserPm::instance->updateVisualBalanceFromModel();
        UserPm::instance->updateVisualUserScore();
    });
    appendTopBarHighlight(steps, false);
    steps->appendClipPlay(introductionClip, "#Intro2");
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
    steps->appendMethod({stage->matchPlayersView(), &MatchPlayersView::clearSignals});
    steps->appendMethod({stage->matchPlayersView(), &MatchPlayersView::giveSideBack});
    stage->runTransition(steps);
}

void MatchTransitionHelper::setOtherContestsVisible(bool visible)
{
    ContestTransitionHelper::setOtherContestsVisible(visible);
    stage->raraJackpotDataView()->setVisible(visible);
}

void MatchTransitionHelper::onFirstSpinRequest()
{
    logger.debug("onFirstSpinRequest");
    ContestTransitionHelper::onFirstSpinRequest();
}

// ---- Tournaments ----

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
    steps->appendTask(ClipUtils::createVisibilityTask(stage->createTournamentControlsList(), true, true));
    steps->appendMethod([] { TournamentSounds::instance()->Intro3->play(); });
    steps->appendClipPlay(introductionClip, "#Intro3");
    runIntroduction(steps);
}

Ref<TournamentSounds> TournamentSounds::instance()
{
    if (!_instance)
        _instance = make<TournamentSounds>();
    return _instance;
}

void TournamentSound::play() { RaraPakLibrary::playSoundSafely(_linkage); }
