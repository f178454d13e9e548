#pragma once

#include "runtime/Runtime.h"

// A message in a push notification that the player has opened.
class PushNotificationMessage : public Object {
    CLASS()
public:
    PushNotificationMessage(Text type, Value jsonObject) : type(type), jsonObject(jsonObject) {}

    const Text type;
    const Value jsonObject;
};
