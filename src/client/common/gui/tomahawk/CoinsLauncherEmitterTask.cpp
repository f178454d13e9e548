#include "common/gui/tomahawk/CoinsLauncherEmitterTask.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "platform/clock/Clock.h"
#include "platform/loop/Loop.h"
#include "platform/tween/Tween.h"

#include <numbers>

CoinsLauncherEmitterTask::CoinsLauncherEmitterTask(
    Ref<DisplayObject> source, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins)
    : CoinsTask(source, configuration, coins)
{
}

void CoinsLauncherEmitterTask::executeImpl(Ref<ExecutionContext>)
{
    _emitted = 0;
    _from = middle();
    onEnterFrame();
    Loop::the().add(Loop::Frame, {this, &CoinsLauncherEmitterTask::onEnterFrame});
}

void CoinsLauncherEmitterTask::onEnterFrame()
{
    // The task may still be called in the frame in which it was destroyed.
    if (!_coins)
        return;
    if (_emitted == _coins->size())
        cancel();
    for (int i = 0; i < _configuration->emitter->objectsPerFrame && _emitted < _coins->size(); ++i)
        emit(_emitted++);
}

void CoinsLauncherEmitterTask::emit(int index)
{
    auto& emitter = *_configuration->emitter;
    auto coin = GuiUtils::createClip(emitter.coin);
    _coins[index] = coin;
    GuiUtils::setLocation(coin, _from);
    coin->setScaleX(0);
    coin->setScaleY(0);
    coin->setTouchable(false);
    // Start each coin at a random frame, so that they don't turn in step.
    coin->gotoAndPlayFrame(toInt32(Clock::the().random() * coin->totalFrames()));
    StageHelper::addChild(coin, StageLayer::AbovePopup);

    // Coins fly upwards, away from the amount that the player is reading, in evenly distributed directions.
    double direction = -(0.15 + 0.7 * Clock::the().random()) * std::numbers::pi;
    double distance = std::sqrt(Clock::the().random()) * emitter.radius;
    auto burst = Tween::to(coin, emitter.duration,
        {{"x", _from.x + std::cos(direction) * distance}, {"y", _from.y + std::sin(direction) * distance},
            {"scaleX", emitter.scale}, {"scaleY", emitter.scale}});
    if (index == _coins->size() - 1)
        burst->completed->add(this, &CoinsLauncherEmitterTask::dispatchComplete);
}

void CoinsLauncherEmitterTask::cancel()
{
    Loop::the().remove(Loop::Frame, {this, &CoinsLauncherEmitterTask::onEnterFrame});
}
