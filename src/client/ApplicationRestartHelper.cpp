/*
 * Tears down a run of the application and starts the next one in the same process. A request only
 * dispatches a signal; its listener calls restartApplication(), which destroys the old run before
 * it calls the start function. Late in the teardown, the restart signal tells the registered
 * listeners to drop what they keep. The signals from createSignal() and the list of
 * OnceSignalHelper are emptied this way.
 */
#include "ApplicationRestartHelper.h"

#include "OrvantaCommons.h"
#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ScriptingUtils.h"
#include "common/utils/TimeSpan.h"
#include "platform/clock/Clock.h"
#include "platform/clock/Timers.h"
#include "platform/log/Log.h"
#include "platform/sound/Sound.h"
#include "platform/tween/Playing.h"
#include "runtime/Context.h"
#include "runtime/Turn.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/TandivoGameController.h"

static constinit Log logger(ApplicationRestartHelper::record);

static constexpr double kLaterMs = 100;

Ref<Signal<Text>> ApplicationRestartHelper::restartRequested()
{
    static auto& signal = *new Ref(make<Signal<Text>>());
    return signal;
}

void ApplicationRestartHelper::requestRestart(Text reason) { restartRequested()->dispatch(reason); }

void ApplicationRestartHelper::requestRestartOnNativeThread(Text reason)
{
    Timers::the().setTimeout({restartRequested(), [reason] { requestRestart(reason); }}, kLaterMs);
}

void ApplicationRestartHelper::restartApplication(Function<void()> start)
{
    destroyApplication();
    // Set between the two steps, so that everything the start function runs sees that this isn't
    // the first launch.
    isFirstLaunch = false;
    start();
}

void ApplicationRestartHelper::destroyApplicationOnNativeThread()
{
    Timers::the().setTimeout(&ApplicationRestartHelper::destroyApplication, kLaterMs);
}

void ApplicationRestartHelper::destroyApplication()
{
    // Run each step as a turn of its own, so that an error doesn't prevent the others.
    turn([] {
        // If there is a game controller, it takes over this step. Otherwise, the tweens are
        // completed before the stage they may act on is destroyed.
        if (auto controller = TandivoGameController::instance) {
            controller->beforeApplicationRestart();
            return;
        }
        Playing::completeAll();
        StageHelper::destroy();
    });
    turn([] {
        if (auto context = OrvantaCommons::mainApplicationContext)
            context->destroy();
    });
    // Stop all sounds, because music of a popup or a mini-game would otherwise go on after the restart.
    if (SoundOutput::isThere())
        SoundOutput::the().stopAll();
    turn(&RaraPakLibrary::clearLibrary);
    turn(&RaraClipSharedSignal::reset);
    turn(&ScriptingUtils::restart);
    ApplicationRestartSignal::signal()->dispatchInTurns();
    // Clips and their controllers hold references to each other, and so do scripts and their native parts.
    Lives::collectSoon();
}

void ApplicationRestartHelper::onNextRestart(Function<void()> listener)
{
    ApplicationRestartSignal::signal()->addOnce(listener);
}

void ApplicationRestartHelper::onEveryRestart(Function<void()> listener)
{
    ApplicationRestartSignal::signal()->add(listener);
}

// Each call adds a listener that stays for good, so callers should create a signal once and keep
// it.
Ref<Signal<>> ApplicationRestartHelper::createSignal()
{
    auto signal = make<Signal<>>();
    onEveryRestart({signal, &SignalBase::removeAll});
    return signal;
}

double ApplicationRestartHelper::minimumTimeToRestart()
{
    auto model = ApplicationPm::instance;
    auto parameter = model ? model->getSystemParameter("client.restart.minimum_deactivation_minutes") : nullptr;
    double minutes = leadingNumber(parameter.orEmpty());
    // Without a usable number, the limit is the largest int. The time passed is an int too and
    // can't exceed it, so isRestartRequired() then returns false.
    if (std::isnan(minutes))
        return std::numeric_limits<int>::max();
    // In production, a setting of 3 minutes counts as 10, which gives 600,000 ms.
    if (OrvixEnvironment::isProduction())
        minutes = std::max(minutes, 10.0);
    return minutes * TimeSpan::MILLISECONDS_IN_MINUTE;
}

// Subtracts as double, which can't overflow, and wraps the result to 32 bits. From 2147483000 to
// -2147483296, the difference is -4294966296, which wraps to 1000 ms.
bool ApplicationRestartHelper::isRestartRequired(int deactivationTime)
{
    int now = Clock::the().milliseconds();
    double minimum = minimumTimeToRestart();
    logger.debug("deactivationTime={0} now={1}   minimumTimeToRestart={2}", deactivationTime, now, minimum);
    // This is right even if the clock has overflowed to negative numbers meanwhile.
    int passed = toInt32(double(now) - deactivationTime);
    logger.info(
        "Time passed since deactivation - {0}", TimeSpan::fromMilliseconds(passed)->toHourMinuteSecondsString());
    return passed > minimum;
}

void OnceSignalHelper::dispatchOnce(Ref<Signal<>> signal)
{
    // The list and its restart listener are created together, so the listener is registered only
    // once.
    if (!_dispatched) {
        _dispatched = make<List<Ref<Signal<>>>>();
        ApplicationRestartHelper::onEveryRestart(&OnceSignalHelper::forget);
    }
    if (_dispatched->contains(signal))
        return;
    signal->dispatchInTurns();
    _dispatched->push(signal);
}

// Empties the list but keeps it. If it were null again, dispatchOnce() would register another
// listener.
void OnceSignalHelper::forget() { _dispatched->clear(); }
