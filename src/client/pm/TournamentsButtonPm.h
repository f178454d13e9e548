#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;

// Decides when a slot room shows a hint that points to its tournaments button.
class TournamentsButtonPm : public Object {
    CLASS()
public:
    static constexpr const char* TOURNAMENT_HINT_DISPLAYED_TIME = "TournamentHintDisplayedTime";
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<TournamentsButtonPm> instance;

    // How many seconds after the player has entered the room the hint to the tournaments button appears. If it is
    // negative, there is no hint.
    int hintDisplayDelayInSecs = -1;
    int hintMinDisplayIntervalInMins = 0;
    // The time at which the last hint was shown, or NaN if there was none. This is saved on the device.
    double lastDisplayedTime = NaN;

    // Dispatches `showHint`, unless the last hint was shown too recently.
    void showHintIfDue();
    PROPERTY Ref<Signal<>> showHint() const { return _showHint; }
    void onHintShown();

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    const Ref<Signal<>> _showHint = make<Signal<>>();
};
