#pragma once

#include "services/ClientActivity.h"

// Tells the server what the player did, and what went wrong. Nothing waits for an answer, and no failure is seen. The
// static operations need no context.
class ClientActivityPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<ClientActivityPm> instance;

    // With how long the application has run, and where the player is.
    static void staticLogClientActivity(Ref<ClientActivity> clientActivity);
    static void staticLogClientError(Text message);
    static void writeToGameServerLogFile(Text message);

    void logClientActivity(Ref<ClientActivity> clientActivity) { staticLogClientActivity(clientActivity); }
    void logClientError(Text message) { staticLogClientError(message); }

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
