/*
 * Reacts to the stop of each reel and runs the anticipation, the teaser over reels that are still
 * turning. onReelStopping() gets the effects of a stop from computeReelStoppingActions() and plays
 * them; a stop with highlighted symbols also leads to anticipateAfter(). The first such stop
 * starts the sound and a timer, and only when the timer fires do the frame and the new spin speed
 * come; later stops move the frame at once. clearAnticipationEffects() takes it all back.
 * _isAnticipationFrameActive and the timer handle tell these stages apart, and many steps can be
 * replaced by an aspect hook.
 */
#include "v00/ui/slot/reels/ReelsManagerBase.h"

#include "common/gui/GuiUtils.h"
#include "common/tweens/EasingMethod.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/SymbolLocation.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"

static constinit Log logger(ReelsManagerBase::record);

// The delay between the stop of a reel and the appearance of the frame over the next one.
static constexpr int kFirstAnticipationDelayMs = 252;
static constexpr double kFadeOutSeconds = 0.5;

// ---- When one reel stops ----

void ReelsManagerBase::onReelStopping(int reelNumber)
{
    // The old frame fades out at every stop, not just the last one; if the anticipation goes on,
    // anticipateAfter() puts a new frame over the next reel.
    if (shouldClearAnticipationWithLastReelStopping())
        removeAnticipationFrameIfVisible();
    // Listeners hear of every stop, including those that have no actions.
    _reelStopping->dispatch(reelNumber);

    auto actions = computeReelStoppingActions(reelNumber);
    if (!actions)
        return;
    if (actions->stopSound) {
        logger.debug("Reel Number {0}, about to play Stop Sound: {1}", reelNumber, actions->stopSound);
        SlotSoundPlayer::instance()->playSound(actions->stopSound);
    }
    if (actions->shouldVibrateOnStop)
        vibrate(VibrationEvent::SpecialSymbolStop);
    if (actions->stopAnimationSymbolLocations)
        playReelSymbolStopAnimation(actions->stopAnimationSymbolLocations);

    // The end of the anticipation wins over a highlight: symbols to highlight on the last reel are
    // ignored here. Without a hook lastAnticipationReel() is -1, which matches no reel counted
    // from 0.
    if (actions->reelNumber == lastAnticipationReel() && shouldClearAnticipationWithLastReelStopping()) {
        clearAnticipationEffects();
    } else if (auto highlighted = actions->anticipationHighlightSymbolLocations) {
        anticipateAfter(actions->reelNumber);
        showAnticipationHighlight(highlighted);
        performExtraAnticipationHighlight(reelNumber, actions);
        vibrateOnAnticipation();
    }
}

// An override may return null for a stop without effects; onReelStopping() then ends after telling
// its listeners.
Ref<ReelStoppingActions> ReelsManagerBase::computeReelStoppingActions(int)
{
    throw Error("Abstract operation: " + classOf().simpleName() + " must override computeReelStoppingActions");
}

void ReelsManagerBase::playReelSymbolStopAnimation(Ref<SymbolLocations> locations)
{
    // Locations where the reels give no symbol are skipped.
    for (auto location : locations)
        if (auto symbol = getReelSymbol(location))
            symbol->playStopWhenAnticipationPossible();
}

// ---- Anticipation ----

bool ReelsManagerBase::isSpinHasAnticipation()
{
    return notifyAspect<"ReelsManagerBase.isSpinHasAnticipation", bool>(named("manager", this)).value_or(false);
}

int ReelsManagerBase::firstAnticipationReel()
{
    // -1 stands for no anticipation, here and in lastAnticipationReel().
    return notifyAspect<"ReelsManagerBase.firstAnticipationReel", int>(named("manager", this)).value_or(-1);
}

int ReelsManagerBase::lastAnticipationReel()
{
    return notifyAspect<"ReelsManagerBase.lastAnticipationReel", int>(named("manager", this)).value_or(-1);
}

bool ReelsManagerBase::isPartOfAnticipationReels(int reelNumber)
{
    int first = firstAnticipationReel(), last = lastAnticipationReel();
    // Both ends belong to the range: with first 2 and last 4, reels 2, 3 and 4 count, while 1 and
    // 5 don't. The check for first >= 0 matters when only the last reel is known: with -1 and 4,
    // reel 0 would otherwise count.
    return first >= 0 && first <= reelNumber && reelNumber <= last;
}

void ReelsManagerBase::anticipateAfter(int reelNumber)
{
    // The reel just before the first anticipated one has to pass, since the frame goes over the
    // reel after the stopped one. With a first reel of 2, reel 0 is turned away (0 < 1), and reel
    // 1 brings the frame over reel 2. The default of -1 holds no reel back.
    if (!isAnticipationFrameDisplayed(reelNumber) || reelNumber < firstAnticipationReel() - 1)
        return;
    // The anticipation is already on, so the frame moves without a delay and the speed isn't
    // changed again.
    if (_isAnticipationFrameActive) {
        if (shouldPlaySoundFromStartOnEveryAnticipatedReel())
            SlotSoundPlayer::instance()->playSound(SlotSoundRole::Anticipation);
        installAnticipationFrame(reelNumber);
        return;
    }
    // Updated even while the timer is running, so the frame appears after the newest stop. If reel
    // 1 stops and reel 2 follows 100 ms later, the frame comes over reel 3, still 252 ms after the
    // stop of reel 1.
    _reelBeforeAnticipation = reelNumber;
    if (installAnticipationOnFirstTimeTimeout)
        return;
    // The sound doesn't wait for the frame; it starts with the stop itself.
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::Anticipation);
    installAnticipationOnFirstTimeTimeout =
        invokeLaterInRoom({this, &ReelsManagerBase::onFirstAnticipationDue}, kFirstAnticipationDelayMs);
}

void ReelsManagerBase::onFirstAnticipationDue()
{
    // A handle left here would make anticipateAfter() believe that a first frame is still on its
    // way.
    installAnticipationOnFirstTimeTimeout = nullptr;
    installAnticipationOnFirstTime(_reelBeforeAnticipation);
}

void ReelsManagerBase::installAnticipationOnFirstTime(int reelNumber)
{
    _anticipationStarted->dispatch();
    // From here on, anticipateAfter() takes its short path for the reels that stop next.
    _isAnticipationFrameActive = true;
    changeSpinSpeedOnAnticipation();
    installAnticipationFrame(reelNumber);
}

void ReelsManagerBase::showAnticipationHighlight(Ref<SymbolLocations> locations)
{
    if (notifyAspect<"ReelsManagerBase.showAnticipationHighlight">(this, locations))
        return;
    for (auto location : locations)
        if (auto symbol = getReelSymbol(location))
            symbol->gotoAnticipation();
}

void ReelsManagerBase::performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions)
{
    // The result is ignored because there is no default behaviour to replace.
    notifyAspect<"ReelsManagerBase.performExtraAnticipationHighlight">(
        named("manager", this, "reelNumber", reelNumber, "actions", actions));
}

void ReelsManagerBase::vibrateOnAnticipation()
{
    if (notifyAspect<"ReelsManagerBase.vibrateOnAnticipation">(this))
        return;
    vibrate(VibrationEvent::Anticipation);
}

void ReelsManagerBase::vibrate(Ref<VibrationEvent> event)
{
    if (auto helper = SlotVibrationHelper::instance)
        helper->vibrate(event);
}

bool ReelsManagerBase::shouldClearAnticipationWithLastReelStopping()
{
    // By default the frame goes at each stop and the last anticipated reel ends all effects. A
    // hook that answers false keeps them until something else clears them, such as
    // onAllReelsStopped().
    return notifyAspect<"ReelsManagerBase.shouldClearAnticipationWithLastReelStopping", bool>(this).value_or(true);
}

// Ends the anticipation at the last anticipated reel, at a quick stop, when all reels have stopped
// and when a spin is cancelled. It also runs when there was no anticipation, so each step has to
// cope with having nothing to undo.
void ReelsManagerBase::clearAnticipationEffects()
{
    // A hook that takes over replaces everything below, including the reset of the flag and the
    // timer.
    if (notifyAspect<"ReelsManagerBase.clearAnticipationEffects">(named("manager", this)))
        return;
    if (auto helper = SlotVibrationHelper::instance)
        helper->stopVibration();
    stopHighlightSymbols();
    dropAnticipationFrame();
    SlotSoundPlayer::instance()->stopSound(SlotSoundRole::Anticipation, kFadeOutSeconds);
    // The reels return to their normal speed over the same time that the change to the
    // anticipation speed takes. A duration of -1 means that there is no speed changer, so there is
    // nothing to take back.
    if (double duration = getAnticipationDuration(); duration >= 0)
        slotReelView()->changeMaxSpinSpeed(getSpinPropertiesForNextSpin()->spinMaxSpeed, duration);
    _isAnticipationFrameActive = false;
    // Without this, a first frame that is still waiting would appear after the effects have been
    // cleared.
    installAnticipationOnFirstTimeTimeout = clearTimeoutInRoom(installAnticipationOnFirstTimeTimeout);
}

void ReelsManagerBase::stopHighlightSymbols()
{
    // Nothing records which symbols were highlighted, so every visible cell is told to stop.
    for (int reel = 0, reelCount = getReelCount(), lineCount = getLineCount(); reel < reelCount; ++reel)
        for (int line = 0; line < lineCount; ++line)
            if (auto symbol = getReelSymbolRL(reel, line))
                symbol->stopAnticipation();
}

// ---- The speed during anticipation ----

void ReelsManagerBase::changeSpinSpeedOnAnticipation()
{
    if (notifyAspect<"ReelsManagerBase.changeSpinSpeedOnAnticipation">(this))
        return;
    double speed = getAnticipationTargetSpeed(), duration = getAnticipationDuration();
    // Missing data shows as -1 and leaves the speed alone. A duration of 0 is valid, but a speed
    // of 0 isn't. Written as a negation, the test also turns NaN away.
    if (!(speed > 0 && duration >= 0))
        return;
    auto easeMethod = getAnticipationEaseMethod();
    slotReelView()->changeMaxSpinSpeed(speed, duration, easeMethod, getAnticipationEaseParams());
}

// The source of the speed, duration and easing below, each of which can also be replaced by its
// own hook. The names of these hooks start with "MainSlotGame", not with the name of this class.
Ref<SpinSpeedChanger> ReelsManagerBase::getDefaultAnticipationChanger()
{
    if (auto replaced = notifyAspect<"MainSlotGame.getDefaultAnticipationChanger", Ref<SpinSpeedChanger>>(this))
        return *replaced;
    return getSpinPropertiesForNextSpin()->getSpinSpeedChanger("Anticipation_Default");
}

double ReelsManagerBase::getAnticipationTargetSpeed()
{
    // Despite the name of the hook, its value is used as the target speed itself and isn't
    // multiplied by anything.
    if (auto replaced = notifyAspect<"MainSlotGame.getAnticipationSpeedFactor", double>(this))
        return *replaced;
    auto changer = getDefaultAnticipationChanger();
    return changer ? changer->targetSpeed : -1;
}

double ReelsManagerBase::getAnticipationDuration()
{
    if (auto replaced = notifyAspect<"MainSlotGame.getAnticipationReachToTargetDuration", double>(this))
        return *replaced;
    auto changer = getDefaultAnticipationChanger();
    return changer ? changer->duration : -1;
}

Ref<EasingMethod> ReelsManagerBase::getAnticipationEaseMethod()
{
    if (auto replaced = notifyAspect<"MainSlotGame.getAnticipationEaseMethod", Ref<EasingMethod>>(this))
        return *replaced;
    auto changer = getDefaultAnticipationChanger();
    // If hooks supply the speed and the duration but there is no changer, this null goes on to
    // changeMaxSpinSpeed().
    return changer ? changer->easeMethod : nullptr;
}

Ref<List<double>> ReelsManagerBase::getAnticipationEaseParams()
{
    if (auto replaced = notifyAspect<"MainSlotGame.getAnticipationEaseParams", Ref<List<double>>>(this))
        return *replaced;
    auto changer = getDefaultAnticipationChanger();
    return changer ? changer->easeParams : nullptr;
}

// ---- The anticipation frame ----

bool ReelsManagerBase::isAnticipationFrameDisplayed(int reelNumber)
{
    // The number is that of the reel that has stopped, not of the reel that would get the frame.
    return notifyAspect<"ReelsManagerBase.isAnticipationFrameDisplayed", bool>(
        named("manager", this, "reelNumber", reelNumber))
        .value_or(true);
}

void ReelsManagerBase::installAnticipationFrame(int reelNumber)
{
    if (notifyAspect<"MainSlotGame.installAnticipationFrame">(reelNumber))
        return;
    if (anticipationReelFrame)
        removeAnticipationFrameIfVisible();
    anticipationReelFrame = createAnticipationFrame(reelNumber);
    // Without a clip there is nothing to place, but the sound, the speed and the highlights still
    // go on.
    if (anticipationReelFrame)
        addAnticipationFrameOnScreen(reelNumber);
}

Ref<DisplayObject> ReelsManagerBase::createAnticipationFrame(int reelNumber)
{
    if (auto replaced = notifyAspect<"ReelsManagerBase.createAnticipationFrame", Ref<DisplayObject>>(this, reelNumber))
        return *replaced;
    return SlotRoomManager::createClip(AssetRole::BonusAnticipationReelFrame, false);
}

void ReelsManagerBase::addAnticipationFrameOnScreen(int reelNumber)
{
    if (notifyAspect<"ReelsManagerBase.addAnticipationFrameOnScreen">(this, reelNumber))
        return;
    auto layout = definition();
    // The frame grows by the padding of every line: a height of 300 with a padding of 4 and 3
    // lines becomes 312.
    if (layout->symbolTopPadding != 0)
        anticipationReelFrame->setHeight(
            anticipationReelFrame->height() + layout->symbolTopPadding * layout->lineCount);
    auto view = _reelsFrameView->view();
    // reelNumber is the stopped reel, hence the + 1. The x is measured within the reels, while the
    // frame is added to the outer view, so the point has to be converted.
    Point location = GuiUtils::convertPoint(slotReelView()->component(), view, {layout->getReelX(reelNumber + 1), 0});
    GuiUtils::addChildAtLocation(view, anticipationReelFrame, location);
    addAnticipationBackgroundIfExists(location);
}

void ReelsManagerBase::addAnticipationBackgroundIfExists(Point location)
{
    if (notifyAspect<"ReelsManagerBase.addAnticipationBackgroundIfExists">(this, location))
        return;
    auto frame = as<Container>(anticipationReelFrame);
    // The background is drawn as a child of the frame but goes below the reels, while the frame
    // stays in the outer view. That's why it has its own field and is removed separately.
    anticipationBackground = frame ? frame->getChildByName("anticipationBackground") : nullptr;
    if (!anticipationBackground)
        return;
    GuiUtils::setLocation(anticipationBackground, location);
    GuiUtils::addChildBelow(slotReelView()->component(), anticipationBackground);
}

void ReelsManagerBase::removeAnticipationFrameIfVisible()
{
    if (notifyAspect<"ReelsManagerBase.removeAnticipationFrameIfVisible">(this))
        return;
    // The fields are emptied before the fade ends, so a new frame can be installed while the old
    // one is still disappearing.
    TweenUtils::dispose(std::exchange(anticipationReelFrame, nullptr), kFadeOutSeconds);
    TweenUtils::dispose(std::exchange(anticipationBackground, nullptr), kFadeOutSeconds);
}

// Removes both parts at once, without a fade and without asking a hook.
void ReelsManagerBase::dropAnticipationFrame()
{
    GuiUtils::removeFromParent(std::exchange(anticipationReelFrame, nullptr));
    GuiUtils::removeFromParent(std::exchange(anticipationBackground, nullptr));
}
