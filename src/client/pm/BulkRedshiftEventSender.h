#pragma once

#include "data/redshift/RedshiftEvent.h"

class RedshiftEventList : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT Ref<List<Ref<RedshiftEvent>>> events = make<List<Ref<RedshiftEvent>>>();
};

// Sends frequent analytics events, such as touches, to the server. The events are collected for a few seconds and sent
// together.
class BulkRedshiftEventSender : public Object {
    CLASS()
public:
    // Returns the shared sender. It is created on first use, and again after a restart.
    PROPERTY static Ref<BulkRedshiftEventSender> instance();

    void logEvent(Ref<RedshiftEvent> event);
    void flush();

private:
    static inline Ref<BulkRedshiftEventSender> _instance;
    Ref<RedshiftEventList> _waiting;
    unsigned _timer = 0;
};
