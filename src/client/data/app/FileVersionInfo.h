#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// One version of a file of the server's, for scripts.
class FileVersionInfo : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text filename;
    RECEIVED Text checksum;
    RECEIVED double size = 0;
};
