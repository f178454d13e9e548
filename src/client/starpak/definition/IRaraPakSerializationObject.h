#pragma once

#include "runtime/Runtime.h"

class RaraPakInputStream;
class RaraPakTagId;

// A record of an asset package. It is created without arguments, and then filled from the package.
class IRaraPakSerializationObject : public Interface {
    INTERFACE()
    virtual Ref<RaraPakTagId> getPakTagId() = 0;
    // Reads the content of the record. Any bytes that it doesn't read are skipped.
    virtual void readFromStream(Ref<RaraPakInputStream> stream) = 0;
};
