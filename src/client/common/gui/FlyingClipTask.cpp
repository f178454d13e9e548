/*
 * Creates copies of a clip, lifts them onto a layer above the popups and tweens them to one common
 * target with staggered starts, shrinking them on the way. The task's end doesn't depend on the
 * tweens: one timer, computed in advance from the number of copies, calls end(). Both end() and an
 * early cancel() go through the same cleanup.
 */
#include "common/gui/FlyingClipTask.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/tasks/ExecutionContext.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/tween/Easing.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

constexpr int kMostCopies = 20;
// The duration of each flight, and the time between two of them, in seconds.
constexpr double kFlightSeconds = 0.7, kIntervalSeconds = 0.15;

FlyingClipTask::FlyingClipTask(Ref<RaraClip> pattern, int count, Function<void(Ref<RaraClip>)> dress)
    : _pattern(pattern), _count(count), _dress(dress)
{
    pattern->setVisible(false);
}

Point FlyingClipTask::target() const
{
    auto name = _pattern->getClientProperty("target").to<Text>();
    if (auto object = name ? ContainerUtils::fish(StageHelper::virtualStage(), name) : nullptr)
        return StageHelper::localToVirtual(object, {});
    return {StageHelper::virtualStageWidth() / 2., 0};
}

void FlyingClipTask::executeImpl(Ref<ExecutionContext>)
{
    // A negative count becomes 0 and a count above 20 becomes 20. The timer below uses this
    // limited number too.
    int count = std::clamp(_count, 0, kMostCopies);
    Point to = target();
    for (int i = 0; i < count; ++i) {
        auto copy = _pattern->definition()->createRaraClip();
        if (_dress)
            _dress(copy);
        // The copy needs a parent first, because moveToStage() converts its place and scale from
        // there.
        GuiUtils::addChildAtLocation(_pattern->parent(), copy, GuiUtils::location(_pattern));
        DisplayObjectMover::moveToStage(copy, StageLayer::AbovePopup);
        copy->setTouchable(false);
        _copies.push_back(copy);
        // Read after moveToStage(), which may have changed the scale.
        double small = copy->scaleX() * 0.3;
        Tween::to(
            copy, kFlightSeconds, {{"x", to.x}, {"y", to.y}, {"scaleX", small}, {"scaleY", small}}, {Easing::backIn})
            ->delay(i * kIntervalSeconds)
            ->completed->add(GuiUtils::removeFromParentFunction(copy));
    }
    // Three copies take 0.7 + 2 * 0.15 = 1 second, so the timer runs for 1000 ms plus
    // preCompleteDelay.
    double seconds = count > 0 ? kFlightSeconds + (count - 1) * kIntervalSeconds : 0;
    TimeoutHelper::invokeLater({this, &FlyingClipTask::end}, seconds * 1000 + preCompleteDelay);
}

void FlyingClipTask::end()
{
    cancel();
    dispatchComplete();
}

void FlyingClipTask::cancel()
{
    endCallbacks(this);
    // The list is emptied before the copies are removed, so a second cancel() finds nothing left
    // to do.
    for (auto& copy : std::exchange(_copies, {}))
        GuiUtils::removeFromParent(copy);
}
