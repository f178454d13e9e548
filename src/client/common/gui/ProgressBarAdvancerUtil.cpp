/*
 * Moves a progress bar with one object per movement. While the clip plays, the object is kept in a
 * client property of the bar and checks at each frame whether the target is reached. A new
 * movement finds the former object there, detaches it and dispatches its complete signal, so
 * whoever waits for the former movement isn't left waiting.
 */
#include "common/gui/ProgressBarAdvancerUtil.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "starpak/ui/RaraClip.h"

constexpr int kFrames = 100;
// The fire burns for at least 30 frames, even if the bar has a shorter way to go or none.
constexpr int kLeastFramesOfFire = 2 * 15;
// The client property in which a progress bar holds the object that moves it.
constexpr const char* kAdvancer = "$ProgressBarAdvancerUtil";

void ProgressBarAdvancerUtil::gotoPercentage(
    Ref<RaraClip> progressBar, double value, double target, bool animate, Ref<Signal<>> completeSignal)
{
    // Frames count from 0: 30 of 120 is 25 percent, which is frame 24. A value of 0 gives frame 0,
    // and values above the target give frame 99.
    int frame = std::clamp(toInt32(value / target * 100), 1, kFrames) - 1;
    gotoProgress(progressBar, frame, animate, completeSignal);
}

void ProgressBarAdvancerUtil::gotoProgress(
    Ref<RaraClip> progressBar, int targetFrame, bool animate, Ref<Signal<>> completeSignal)
{
    auto advancer = make<ProgressBarAdvancerUtil>(progressBar, targetFrame, completeSignal);
    if (animate)
        advancer->go();
    else
        advancer->jump();
}

void ProgressBarAdvancerUtil::gotoProgressWithBurning(Ref<RaraClip> progressBar, int targetFrame,
    Function<void()> startLoop, Function<void()> stopLoop, Ref<Signal<>> completeSignal)
{
    make<ProgressBarAdvancerUtil>(progressBar, targetFrame, completeSignal, startLoop, stopLoop)->go();
}

void ProgressBarAdvancerUtil::slideDown(Ref<RaraClip> progressBar, Text slideDownLabel, int percentCompleted,
    Function<void()> startLoop, Function<void()> stopLoop, Function<void()> extraFunction)
{
    // Detached before the slide, so that the former movement can't stop the clip while it plays
    // from the label.
    auto former = release(progressBar);
    auto slide = make<ProgressBarAdvancerUtil>(progressBar, percentCompleted, nullptr, startLoop, stopLoop);
    slide->startBurning();
    auto rise = [slide, extraFunction] {
        if (GameProperties::getPlatform()->isCanvasOrWindows())
            slide->go();
        else
            gotoProgress(slide->progressBar, slide->targetFrame);
        if (extraFunction)
            extraFunction();
    };
    ClipUtils::gotoAndPlay(progressBar, slideDownLabel, {slide, rise});
    if (former)
        former->complete();
}

ProgressBarAdvancerUtil::ProgressBarAdvancerUtil(Ref<RaraClip> progressBar, int targetFrame,
    Ref<Signal<>> completeSignal, Function<void()> startLoop, Function<void()> stopLoop)
    : progressBar(std::move(progressBar)), targetFrame(targetFrame), completeSignal(std::move(completeSignal)),
      startLoop(std::move(startLoop)), stopLoop(std::move(stopLoop))
{
}

Ref<ProgressBarAdvancerUtil> ProgressBarAdvancerUtil::release(const Ref<RaraClip>& progressBar)
{
    // Neither stops the clip nor dispatches the signal; both are left to the caller.
    auto advancer = progressBar->getClientProperty(kAdvancer).as<ProgressBarAdvancerUtil>();
    if (advancer) {
        progressBar->removeClientProperty(kAdvancer);
        progressBar->removeEventListener("enterFrame", {advancer, &ProgressBarAdvancerUtil::onEnterFrame});
    }
    return advancer;
}

void ProgressBarAdvancerUtil::go()
{
    startBurning();
    if (isBurning) {
        // From frame 10 to 70 the fire lasts 60 frames; from 10 to 20 it lasts 30 instead of 10.
        int frames = std::max(targetFrame - progressBar->currentFrame(), kLeastFramesOfFire);
        // A timer ends the fire, not the arrival of the bar, so it also goes out if another
        // movement takes over.
        TimeoutHelper::invokeLater(
            {this, &ProgressBarAdvancerUtil::stopBurning}, StageHelper::getMillisForFrames(frames));
    }
    // Playing only moves the bar forward. A target at or before the current frame is reached by a
    // jump.
    if (isThere()) {
        jump();
        return;
    }
    auto former = release(progressBar);
    progressBar->putClientProperty(kAdvancer, Ref(this));
    progressBar->addEventListener("enterFrame", {this, &ProgressBarAdvancerUtil::onEnterFrame});
    progressBar->play();
    // Comes last, so that a listener that moves the bar again replaces this movement, and isn't
    // replaced by it.
    if (former)
        former->complete();
}

void ProgressBarAdvancerUtil::jump()
{
    auto former = release(progressBar);
    progressBar->gotoAndStopFrame(targetFrame);
    if (former)
        former->complete();
    complete();
}

void ProgressBarAdvancerUtil::onEnterFrame()
{
    if (!isThere())
        return;
    // Released before the signal is dispatched. Otherwise a listener that starts a new movement
    // would find this object and complete it a second time.
    release(progressBar);
    progressBar->stop();
    complete();
}

bool ProgressBarAdvancerUtil::isThere() const
{
    // The target is limited to the last frame: in a clip of 100 frames, a target of 100 is reached
    // at frame 99. Without the limit, the movement would never end.
    return progressBar->currentFrame() >= std::min(targetFrame, progressBar->totalFrames() - 1);
}

void ProgressBarAdvancerUtil::complete()
{
    if (completeSignal)
        completeSignal->dispatch();
}

void ProgressBarAdvancerUtil::startBurning()
{
    // There is a fire only if it can be both started and stopped.
    if (!startLoop || !stopLoop)
        return;
    startLoop();
    isBurning = true;
}

void ProgressBarAdvancerUtil::stopBurning()
{
    // Keeps `stopLoop` from being called for a fire that is already out.
    if (!isBurning)
        return;
    isBurning = false;
    stopLoop();
}
