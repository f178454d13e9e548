#pragma once

#include "runtime/Runtime.h"

// What has happened while the result of the last regular spin was shown. Its steps tell each other through this.
class SpinResultProcessLog : public Object {
    CLASS()
public:
    static constexpr const char* LEVEL_UP = "LEVEL_UP";
    // Null outside a slot room.
    static inline Ref<SpinResultProcessLog> instance;

    ON_INIT void init();
    ON_DESTROY void destroy();

    void clear() { _events = make<Record>(); }
    void addEvent(Text eventName, Value data) { _events->set(eventName, data); }
    bool containsEvent(Text eventName) const { return _events && _events->has(eventName); }
    PROPERTY Ref<Record> events() const { return _events; }

private:
    Ref<Record> _events;
};
