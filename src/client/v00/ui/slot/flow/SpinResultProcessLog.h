#pragma once

#include "runtime/Runtime.h"

// Records events while the result of the last regular spin is displayed, so that later steps know what earlier ones
// have done.
class SpinResultProcessLog : public Object {
    CLASS()
public:
    static constexpr const char* LEVEL_UP = "LEVEL_UP";
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SpinResultProcessLog> instance;

    ON_INIT void init()
    {
        clear();
        instance = this;
    }
    ON_DESTROY void destroy() { instance = nullptr; }

    void clear() { _events = make<Record>(); }
    void addEvent(Text eventName, Value data) { _events->set(eventName, data); }
    bool containsEvent(Text eventName) const { return _events && _events->has(eventName); }
    PROPERTY Ref<Record> events() const { return _events; }

private:
    Ref<Record> _events;
};
