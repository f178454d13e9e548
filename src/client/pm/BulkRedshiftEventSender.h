#pragma once

#include "data/redshift/RedshiftEvent.h"

class RedshiftEventList : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT Ref<List<Ref<RedshiftEvent>>> events = make<List<Ref<RedshiftEvent>>>();
};

// For events that come many in a row, as touches do: they go to the analysts together, a few seconds later.
class BulkRedshiftEventSender : public Object {
    CLASS()
public:
    // Made when it is first asked for, and anew after a restart.
    PROPERTY static Ref<BulkRedshiftEventSender> instance();

    void logEvent(Ref<RedshiftEvent> event);
    void flush();

private:
    static inline Ref<BulkRedshiftEventSender> _instance;
    Ref<RedshiftEventList> _waiting;
    unsigned _timer = 0;
};
