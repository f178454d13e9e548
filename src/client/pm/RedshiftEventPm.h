#pragma once

#include "data/redshift/RedshiftEvent.h"

// Sends events to the analysts. Errors are ignored.
class RedshiftEventPm : public Object {
    CLASS()
public:
    // Set while the application's context exists, otherwise null.
    static inline Ref<RedshiftEventPm> instance;

    // If the event has no user id, that of the player is used.
    virtual void logEvent(Ref<RedshiftEvent> redshiftEvent);

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
