#pragma once

#include "runtime/Runtime.h"

// Restarts the application within the process, and notifies objects that keep something from the previous run.
class ApplicationRestartHelper : public Object {
    CLASS()
public:
    // True from the launch until the first restart.
    static inline bool isFirstLaunch = false;
    // Dispatched to request a restart. Carries the reason. OrvantaApplicationBase listens and calls
    // restartApplication().
    PROPERTY_AS(__restartRequested) static Ref<Signal<Text>> restartRequested();

    // These functions request a restart of the application. requestRestart() returns after the restart. Code that runs
    // in an object which the restart destroys must use requestRestartOnNativeThread(), which restarts 100 ms later.
    static void requestRestart(Text reason);
    static void requestRestartOnNativeThread(Text reason);
    // Destroys everything that was built since the launch, then calls `start`.
    static void restartApplication(Function<void()> start);
    // Ends the current run of the application after 100 ms: destroys everything, without starting it again.
    static void destroyApplicationOnNativeThread();

    static void onNextRestart(Function<void()> listener);
    static void onEveryRestart(Function<void()> listener);
    // Creates a signal whose listeners are removed at every restart.
    static Ref<Signal<>> createSignal();

    // How long the application may be inactive without a restart, in milliseconds. Set by the server.
    PROPERTY static double minimumTimeToRestart();
    // Returns true if the application has been inactive for longer than minimumTimeToRestart(). `deactivationTime` is
    // the value of Clock::milliseconds() when it became inactive.
    static bool isRestartRequired(int deactivationTime);

private:
    static void destroyApplication();
};

// Dispatches signals that may only be dispatched once between two restarts.
class OnceSignalHelper : public Object {
    CLASS()
public:
    static void dispatchOnce(Ref<Signal<>> signal);

private:
    static void forget();
    static inline Ref<List<Ref<Signal<>>>> _dispatched;
};
