#pragma once

#include "runtime/Runtime.h"

class ApplicationAssetActivityLogRequest;
class ApplicationLoginResponseMessage;

// Hands on what the player does with scheduled content, to the module that reports it.
class ApplicationAssetActivityPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ApplicationAssetActivityPm> instance;

    // Of the run's first login, by the server's clock. With a running number it makes the id of a purchase session.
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
