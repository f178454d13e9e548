#pragma once

#include "services/application/logger/LogRequest.h"

// Takes to the server how long a player had to wait. There is no way to it yet.
class ServerLogger : public Object {
    CLASS()
public:
    // Null as long as there is none.
    static inline Ref<ServerLogger> instance;

    virtual void log(Ref<LogRequest>) {}
};
