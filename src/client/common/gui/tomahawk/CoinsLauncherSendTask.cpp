/*
 * Sends each coin in the list from where it is to the middle of the target, one after the other
 * and on curved paths. The coins must already exist, since their positions are the starts of the
 * paths. All flights take equally long, so the last coin in the list is the one that completes the
 * task.
 */
#include "common/gui/tomahawk/CoinsLauncherSendTask.h"

#include "common/gui/GuiUtils.h"
#include "platform/tween/Tween.h"

CoinsLauncherSendTask::CoinsLauncherSendTask(
    Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins)
    : CoinsTask(target, configuration, coins)
{
}

void CoinsLauncherSendTask::executeImpl(Ref<ExecutionContext>)
{
    Point target = middle();
    for (int i = 0; i < _coins->size(); ++i)
        send(i, target);
}

void CoinsLauncherSendTask::send(int index, Point to)
{
    auto& launcher = *_configuration->launcher;
    auto coin = _coins[index];
    Point from = GuiUtils::location(coin);
    // Half of the coins fly in a curve to the left, the others in one to the right.
    double bend = index % 2 ? launcher.bend : -launcher.bend;
    // The middle of the straight path, moved at a right angle to it by `bend` times its length.
    // From (0, 0) to (100, 0) with a bend of 0.2, this is (50, -20).
    Point between{(from.x + to.x) / 2 + (to.y - from.y) * bend, (from.y + to.y) / 2 - (to.x - from.x) * bend};
    // With the default values, the coin at index 29 starts after 0.87 seconds and arrives after
    // 1.37.
    Tween::to(coin, launcher.duration,
        {{"x", to.x, {between.x}}, {"y", to.y, {between.y}}, {"scaleX", launcher.scale}, {"scaleY", launcher.scale}},
        {Easing::quadraticIn})
        ->delay(index * launcher.interval)
        ->completed->add(this, [this, index] { onArrived(index); });
}

void CoinsLauncherSendTask::onArrived(int index)
{
    // Read before the signal is dispatched, since _coins is null if a listener destroys the task.
    int total = _coins->size();
    auto coin = _coins[index];
    coin->removeFromParent();
    _coinArrivedToTarget->dispatch(coin, index, total);
    if (index == total - 1)
        dispatchComplete();
}
