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
    // By the modules, in each run.
    void init();

    // Of the run's first login; null when that brought none.
    PROPERTY Ref<DailyBonusLogin> dailyBonusLogin() const { return _login; }
    bool hasAppLoginDailyBonus() const { return bool(_login); }
    // Without a bonus, a task that does nothing, and no packages.
    Ref<ITask> createAppLoginTask();
    Ref<List<Text>> createAppLoginPakUrls();

    // What the calendar shows.
    Ref<DailyBonusClaimResponse> claimResponse;

private:
    void onApplicationLoginResponse();
    void onCalendarRequest(Ref<RaraClip> clip);

    Ref<DailyBonusLogin> _login;
};
