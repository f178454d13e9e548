#pragma once

#include "services/ClientActivity.h"

// Reports to the server what the player does, and what goes wrong. These functions don't wait for an answer, and ignore
// errors. The static ones can be called at any time.
class ClientActivityPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<ClientActivityPm> instance;

    // Reports the activity together with the place where the player is and how long the application has been running.
    static void staticLogClientActivity(Ref<ClientActivity> clientActivity);
    static void staticLogClientError(Text message);
    static void writeToGameServerLogFile(Text message);

    void logClientActivity(Ref<ClientActivity> clientActivity) { staticLogClientActivity(clientActivity); }
    void logClientError(Text message) { staticLogClientError(message); }

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
