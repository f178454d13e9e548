/*
 * Runs one launch of coins as a sequence: emitter task, delay, send task, with an optional sound
 * before each of the two tasks. Both tasks are given the same coin list, which this class also
 * keeps so that cancel() can take the coins off their parents. A launch ends in onArrived() or in
 * cancel(), which an application restart triggers too.
 */
#include "common/gui/tomahawk/CoinsLauncher.h"

#include "common/ApplicationRestartSignal.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/sound/IRaraPakSound.h"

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
    // Without coins to launch, the task still completes, so that whatever waits for it can go on.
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
    // The setting is multiplied by 1000, so 0.25 gives 250.
    _flight->appendFrameDelay(toInt32(_configuration->launcher->initialDelay * 1000));
    appendSound(_configuration->flySound);
    _flight->appendTask(_coinsLauncherSendTask);
    _flight->getCompleteSignal()->addOnce(this, &CoinsLauncher::onArrived);
    _flight->forwardErrorTo(this);
    ApplicationRestartSignal::signal()->addOnce(this, &CoinsLauncher::cancel);
    _flight->execute();
}

void CoinsLauncher::onArrived()
{
    // Otherwise a restart after the launch would still call cancel().
    ApplicationRestartSignal::signal()->remove(this, &CoinsLauncher::cancel);
    dispatchComplete();
}

void CoinsLauncher::cancel()
{
    ApplicationRestartSignal::signal()->remove(this, &CoinsLauncher::cancel);
    if (_flight)
        _flight->cancel();
    // From here on the task must not be executed again, because executeImpl() reads the
    // configuration.
    _configuration = nullptr;
    _coinsLauncherEmitterTask->destroy();
    _coinsLauncherSendTask->destroy();
    for (auto coin : _coins)
        GuiUtils::removeFromParent(coin);
}
