#include "common/gui/tomahawk/CoinsLauncher.h"

#include "common/ApplicationRestartSignal.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskSequence.h"
#include "platform/clock/Clock.h"
#include "platform/loop/Loop.h"
#include "platform/tween/Tween.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/sound/IRaraPakSound.h"

#include <numbers>

CoinsTask::CoinsTask(
    Ref<DisplayObject> place, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins)
    : _place(place), _configuration(configuration), _coins(coins)
{
}

Point CoinsTask::middle() const
{
    Rectangle bounds = _place->getBounds(_place);
    return GuiUtils::convertPoint(
        _place, StageHelper::virtualStage(), {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2});
}

void CoinsTask::destroy()
{
    if (!_coins)
        return;
    AbstractTask::destroy();
    for (auto coin : _coins)
        if (coin)
            Playing::killTweensOf(coin);
    _place = nullptr;
    _configuration = nullptr;
    _coins = nullptr;
}

// ---- The burst ----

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
    // It may hear of the frame in which it was destroyed.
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
    // Each turns in its own time.
    coin->gotoAndPlayFrame(toInt32(Clock::the().random() * coin->totalFrames()));
    StageHelper::addChild(coin, StageLayer::AbovePopup);

    // Upwards, away from the amount that the player reads meanwhile, and evenly over that part of the circle.
    double direction = -(0.15 + 0.7 * Clock::the().random()) * std::numbers::pi;
    double distance = std::sqrt(Clock::the().random()) * emitter.radius;
    auto burst = Tween::to(coin, emitter.duration,
        {{"x", _from.x + std::cos(direction) * distance}, {"y", _from.y + std::sin(direction) * distance},
            {"scaleX", emitter.scale}, {"scaleY", emitter.scale}});
    if (index == _coins->size() - 1)
        burst->completed->add({this, &CoinsLauncherEmitterTask::dispatchComplete});
}

void CoinsLauncherEmitterTask::cancel()
{
    Loop::the().remove(Loop::Frame, {this, &CoinsLauncherEmitterTask::onEnterFrame});
}

// ---- The flight ----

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
    // Half of them pass on either side.
    double bend = index % 2 ? launcher.bend : -launcher.bend;
    Point between{(from.x + to.x) / 2 + (to.y - from.y) * bend, (from.y + to.y) / 2 - (to.x - from.x) * bend};
    Tween::to(coin, launcher.duration,
        {{"x", to.x, {between.x}}, {"y", to.y, {between.y}}, {"scaleX", launcher.scale}, {"scaleY", launcher.scale}},
        {Easing::quadraticIn})
        ->delay(index * launcher.interval)
        ->completed->add({this, [this, index] { onArrived(index); }});
}

void CoinsLauncherSendTask::onArrived(int index)
{
    int total = _coins->size();
    auto coin = _coins[index];
    coin->removeFromParent();
    _coinArrivedToTarget->dispatch(coin, index, total);
    if (index == total - 1)
        dispatchComplete();
}

// ---- All of it ----

CoinsLauncher::CoinsLauncher(
    Ref<DisplayObject> source, Ref<DisplayObject> target, Ref<CoinsLauncherConfiguration> configuration)
    : _configuration(configuration),
      _coinsLauncherEmitterTask(make<CoinsLauncherEmitterTask>(source, configuration, _coins)),
      _coinsLauncherSendTask(make<CoinsLauncherSendTask>(target, configuration, _coins))
{
    _coins->resize(configuration->totalCoins());
}

void CoinsLauncher::executeImpl(Ref<ExecutionContext>)
{
    if (_coins->isEmpty() || !RaraPakLibrary::hasLinkage(_configuration->emitter->coin)) {
        dispatchComplete();
        return;
    }
    auto appendSound = [this](const Ref<IRaraPakSound>& sound) {
        if (sound)
            _flight->appendMethod({this, [sound] { sound->play(); }});
    };
    _flight = make<TaskSequence>();
    appendSound(_configuration->emitSound);
    _flight->appendTask(_coinsLauncherEmitterTask);
    _flight->appendFrameDelay(toInt32(_configuration->launcher->initialDelay * 1000));
    appendSound(_configuration->flySound);
    _flight->appendTask(_coinsLauncherSendTask);
    _flight->getCompleteSignal()->addOnce({this, &CoinsLauncher::onArrived});
    _flight->forwardErrorTo(this);
    ApplicationRestartSignal::signal()->addOnce({this, &CoinsLauncher::cancel});
    _flight->execute();
}

void CoinsLauncher::onArrived()
{
    ApplicationRestartSignal::signal()->remove({this, &CoinsLauncher::cancel});
    dispatchComplete();
}

void CoinsLauncher::cancel()
{
    ApplicationRestartSignal::signal()->remove({this, &CoinsLauncher::cancel});
    if (_flight)
        _flight->cancel();
    _configuration = nullptr;
    _coinsLauncherEmitterTask->destroy();
    _coinsLauncherSendTask->destroy();
    for (auto coin : _coins)
        GuiUtils::removeFromParent(coin);
}
