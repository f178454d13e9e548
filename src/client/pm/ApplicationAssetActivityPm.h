#pragma once

#include "runtime/Runtime.h"

class ApplicationAssetActivityLogRequest;
class ApplicationLoginResponseMessage;

// Reports to the server what the player does with dynamic assets, which are popups, banners and other content that the
// server has scheduled.
class ApplicationAssetActivityPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<ApplicationAssetActivityPm> instance;

    // The time of the first login of this run, by the server's clock. The ids of purchase sessions consist of this time
    // and a running number.
    PROPERTY double loginTime() const { return _loginTime; }
    int nextRunningNumber() { return ++_runningNumber; }

    void logActivity(Ref<ApplicationAssetActivityLogRequest> request);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    double _loginTime = NaN;
    int _runningNumber = 0;
};
