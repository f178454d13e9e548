/*
 * Runs the part of a contest introduction that its kinds share. A derived class calls
 * beginIntroduction(), creates the clip, appends its own steps and passes the sequence to
 * runIntroduction(). The spin button is locked at the start and released at the end or by a step
 * in between. The first spin then fades the clip out and removes it.
 */
#include "v00/ui/slot/mobile/ContestTransitionHelper.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/TweenUtils.h"
#include "platform/display/DisplayObject.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/betleaderboard/BetLeaderboardGameViewManager.h"
#include "v00/ui/slot/leaderboards/SlotLeaderboardDataView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"

static constinit Log logger(ContestTransitionHelper::record);

ContestTransitionHelper::ContestTransitionHelper(Ref<SlotMainStage> stage) : stage(stage) {}

Ref<TaskSequence> ContestTransitionHelper::beginIntroduction()
{
    stage->spinButton()->setEnabled(false);
    stage->spinButton()->showEnabled(false);
    auto steps = make<TaskSequence>();
    steps->appendTask(stage->createMainGameControlsVisibilityTask(false, false));
    // The method is virtual, so this step also hides what a derived class adds in its override.
    steps->appendMethod({this, &ContestTransitionHelper::setOtherContestsVisible, false});
    return steps;
}

void ContestTransitionHelper::createAndAddIntroductionOnStage(Text linkageBeginning)
{
    Text linkage = linkageBeginning + (Platform::current->isMobile() ? "Mobile" : "Web");
    // The name depends on the platform: "Intro" becomes "IntroMobile" or "IntroWeb". If no clip is
    // found, the field stays null, and onFirstSpinRequest() has nothing to fade.
    introductionClip = GuiUtils::createClipIfExists(linkage);
    auto layer = stage->slotReelsManager->getWinPaintLayer();
    layer->clear();
    if (!introductionClip) {
        logger.error("The contest begins without its introduction: no package has {0}", linkage);
        return;
    }
    layer->addOnCenter(introductionClip);
    // The next spin clears the layer at once, but the clip has to fade out. So it is moved to a place just above the
    // layer.
    introductionClip->setTouchable(false);
    // The position is converted while the clip is still in the layer. After the move it is
    // measured from the layer's parent, so without this the clip would jump if the layer is
    // offset.
    GuiUtils::setLocation(introductionClip, GuiUtils::convertPoint(introductionClip, layer->parent()));
    layer->parent()->addChildAt(introductionClip, GuiUtils::getIndexInParent(layer) + 1);
}

void ContestTransitionHelper::runIntroduction(Ref<TaskSequence> introduction)
{
    // This is connected before the transition starts, so that even a sequence that completes at
    // once releases the button.
    introduction->getCompleteSignal()->addOnce(this, &ContestTransitionHelper::enableSpinButton);
    stage->runTransition(introduction);
    stage->slotRoomSignals->spinRequest()->addOnce(this, &ContestTransitionHelper::onFirstSpinRequest);
}

void ContestTransitionHelper::setOtherContestsVisible(bool visible)
{
    stage->slotLeaderboardDataView()->setVisible(visible);
    stage->betLeaderboardViewManager()->setVisible(visible);
}

// This can run twice, as a step of the sequence and again on its completion. The look is restored
// both times, but a spin that began in between keeps the button as the spin has set it.
void ContestTransitionHelper::enableSpinButton()
{
    stage->spinButton()->showEnabled(true);
    // If a spin has begun in the meantime, it controls the button.
    if (!_hasSpun)
        stage->spinButton()->setEnabled(true);
}

void ContestTransitionHelper::onFirstSpinRequest()
{
    // This is set even without a clip, because enableSpinButton() depends on it.
    _hasSpun = true;
    stage->spinButton()->showEnabled(true);
    if (introductionClip)
        TweenUtils::hide(introductionClip, 0.5, {this, &ContestTransitionHelper::removeIntroduction});
}

// The field is cleared together with the removal, so the helper keeps no reference to a clip that
// has left the stage.
void ContestTransitionHelper::removeIntroduction() { std::exchange(introductionClip, nullptr)->removeFromParent(); }
