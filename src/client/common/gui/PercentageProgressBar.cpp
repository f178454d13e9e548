/*
 * Shows a percentage as a frame of a clip, by mapping 0 to 100 onto the frames from empty to full.
 * Animated moves tween the property "percentage", so each step goes through setPercentage().
 */
#include "common/gui/PercentageProgressBar.h"

#include "common/tasks/MethodTask.h"
#include "common/utils/DestroyUtils.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"

constexpr double kUpdateSeconds = 0.15;

// Frames count from 0, so the last one is the total minus 1.
PercentageProgressBar::PercentageProgressBar(Ref<RaraClip> clip) : _clip(clip), _fullFrame(clip->totalFrames() - 1)
{
    if (clip->hasLabel("#Percent_0") && clip->hasLabel("#Percent_100")) {
        _emptyFrame = clip->getFrameNumber("#Percent_0");
        _fullFrame = clip->getFrameNumber("#Percent_100");
    }
    setPercentage(0);
}

void PercentageProgressBar::setPercentage(double percentage)
{
    // Written so that NaN becomes 0 as well.
    _percentage = percentage > 0 ? std::min(percentage, 100.) : 0;
    // With the labels at frames 10 and 60, 30 percent gives 10 + 50 * 30 / 100 = frame 25.
    _clip->gotoAndStopFrame(_emptyFrame + toInt32((_fullFrame - _emptyFrame) * _percentage / 100));
}

Ref<Tween> PercentageProgressBar::moveTo(double percentage, double seconds)
{
    destroy();
    return _move = Tween::to(this, seconds, {{"percentage", percentage}}, {Easing::linear});
}

Ref<ITask> PercentageProgressBar::createUpdateTask(int percentage)
{
    Function<void(Ref<Signal<>>)> move{
        this, [=, this](Ref<Signal<>> done) {
            // The task is done only when the tween has completed.
            moveTo(percentage, kUpdateSeconds)->completed->addOnce(done, [done] { done->dispatch(); });
        }};
    return MethodTask::createAsync(move, arrayOf());
}

void PercentageProgressBar::destroy() { _move = DestroyUtils::destroy(_move); }
