#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;

// When a slot room points the player to its tournaments button.
class TournamentsButtonPm : public Object {
    CLASS()
public:
    static constexpr const char* TOURNAMENT_HINT_DISPLAYED_TIME = "TournamentHintDisplayedTime";
    // Null outside the main context.
    static inline Ref<TournamentsButtonPm> instance;

    // After the room was entered; negative for never.
    int hintDisplayDelayInSecs = -1;
    int hintMinDisplayIntervalInMins = 0;
    // Outlasts the application. NaN for never.
    double lastDisplayedTime = NaN;

    // Raises `showHint`, unless the last hint was too recent.
    void showHintIfDue();
    PROPERTY Ref<Signal<>> showHint() const { return _showHint; }
    void onHintShown();

    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    const Ref<Signal<>> _showHint = make<Signal<>>();
};
