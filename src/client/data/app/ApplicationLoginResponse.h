#pragma once

#include "rpc/serialization/OrvixRPCObject.h"

class ApplicationLoginResponse : public Object {
    CLASS()
public:
    // The last answer to the application login, as read and as it came.
    static inline Ref<OrvixRPCObject> response;
    static inline Ref<JSONObject> responseJSON;
};
