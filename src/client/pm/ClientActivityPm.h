#pragma once

#include "services/ClientActivity.h"

class ClientActivityPm : public Object {
    CLASS()
public:
    // Tells the server. There is no way to it yet.
    static void staticLogClientActivity(Ref<ClientActivity>) {}
    static void staticLogClientError(Text) {}
};
