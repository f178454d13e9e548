#pragma once

#include "services/application/logger/LogRequest.h"

// Takes to the server how long a player had to wait.
class ServerLogger : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ServerLogger> instance;

    virtual void log(Ref<LogRequest> logRequest) { dispatchMessage(logRequest); }
    // Older scripts call it. Errors reach the server through ClientActivityPm.
    void logError(Text) {}

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    INJECT Function<void(Ref<Object>)> dispatchMessage;
};
