#pragma once

#include "data/redshift/RedshiftEvent.h"

// Sends events to the analysts. Errors are ignored.
class RedshiftEventPm : public Object {
    CLASS()
public:
    // Set while the application's context exists, otherwise null.
    static inline Ref<RedshiftEventPm> instance;

    // Sends the event. If it has no user id, the player's id is used.
    virtual void logEvent(Ref<RedshiftEvent> redshiftEvent);

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
