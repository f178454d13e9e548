#pragma once

#include "runtime/Runtime.h"

class DailyBonusClaimResponse;
class DailyBonusLogin;
class ITask;
class RaraClip;

// The bonus for the first login of a day.
class DailyBonusPm : public Object {
    CLASS()
public:
    static inline Ref<DailyBonusPm> instance;
    // Waits for the login, and registers the views of the bonus. Called at every start of the application.
    void init();

    // The bonus of the first login of this run, or null if there was none.
    PROPERTY Ref<DailyBonusLogin> dailyBonusLogin() const { return _login; }
    bool hasAppLoginDailyBonus() const { return bool(_login); }
    // Returns a task that shows the bonus in a popup, or a task that does nothing if there is no bonus.
    Ref<ITask> createAppLoginTask();
    // Returns the packages that the popup of the bonus needs. The list is empty if there is no bonus.
    Ref<List<Text>> createAppLoginPakUrls();

    // The answer to the claim of the bonus, which the calendar of bonus days shows.
    Ref<DailyBonusClaimResponse> claimResponse;

private:
    void onApplicationLoginResponse();
    void onCalendarRequest(Ref<RaraClip> clip);

    Ref<DailyBonusLogin> _login;
};
