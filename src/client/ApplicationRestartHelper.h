#pragma once

#include "runtime/Runtime.h"

// Starts the application anew within the process, and tells those who hold something of the run before.
class ApplicationRestartHelper : public Object {
    CLASS()
public:
    // False from the first restart on.
    static inline bool isFirstLaunch = false;
    // With the reason. The shell alone listens, and calls restartApplication().
    PROPERTY_AS(__restartRequested) static Ref<Signal<Text>> restartRequested();

    // It has restarted when this returns. Whoever is called by something that the restart destroys, asks for it on the
    // native thread: 100 ms later.
    static void requestRestart(Text reason);
    static void requestRestartOnNativeThread(Text reason);
    // Tears down all that was built since the launch, then starts.
    static void restartApplication(Function<void()> start);
    // Leaves it torn down, 100 ms later.
    static void destroyApplicationOnNativeThread();

    static void onNextRestart(Function<void()> listener);
    static void onEveryRestart(Function<void()> listener);
    // A signal whose listeners are dropped at every restart.
    static Ref<Signal<>> createSignal();

    // How long the application may sleep, in milliseconds; the server says it.
    PROPERTY static double minimumTimeToRestart();
    // Whether it slept longer, given Clock::milliseconds() from when it fell asleep.
    static bool isRestartRequired(int deactivationTime);

private:
    static void destroyApplication();
};

// Tells of what happens once between two restarts.
class OnceSignalHelper : public Object {
    CLASS()
public:
    static void dispatchOnce(Ref<Signal<>> signal);

private:
    static void forget();
    static inline Ref<List<Ref<Signal<>>>> _dispatched;
};
