#pragma once

#include "data/redshift/RedshiftEvent.h"

// Sends analytics events to the server. Errors are ignored.
class RedshiftEventPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<RedshiftEventPm> instance;

    // Sends the event. If it has no user id, the player's id is used.
    virtual void logEvent(Ref<RedshiftEvent> redshiftEvent);

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
