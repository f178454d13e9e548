#pragma once

#include "runtime/Runtime.h"

class RaraPakInputStream;
class RaraPakTagId;

// What every record of an asset package can do. Records are made without arguments, then filled.
class IRaraPakSerializationObject : public Interface {
    INTERFACE()
    virtual Ref<RaraPakTagId> getPakTagId() = 0;
    // Reads the body. It may leave the end of it unread.
    virtual void readFromStream(Ref<RaraPakInputStream> stream) = 0;
};
