#pragma once

#include "runtime/Runtime.h"

class ApplicationAssetActivityLogRequest;
class ApplicationLoginResponseMessage;

// Passes on what the player does with dynamic assets (content that the server has scheduled), to the module that
// reports it.
class ApplicationAssetActivityPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<ApplicationAssetActivityPm> instance;

    // The time of the first login of this run, by the server's clock. Together with a running number, it forms the id
    // of a purchase session.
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
