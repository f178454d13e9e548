#pragma once

#include "services/application/logger/LogRequest.h"

// Reports to the server how long a player had to wait.
class ServerLogger : public Object {
    CLASS()
public:
    // The only object of this class, which is created again at every start of the application. Null while the
    // application isn't running.
    static inline Ref<ServerLogger> instance;

    virtual void log(Ref<LogRequest> logRequest) { dispatchMessage(logRequest); }
    // Does nothing, but older scripts call it. ClientActivityPm reports errors to the server.
    void logError(Text) {}

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    INJECT Function<void(Ref<Object>)> dispatchMessage;
};
